/*
 * Copies the material at a path and hands the copy to the particles of the same object.
 */
#include "View/Effect/ParticleScaling.h"

#include "Engine/Draw/Particles.h"

COMPONENT(ParticleScaling)

void ParticleScaling::SetMaterial(std::string path)
{
    _material = std::move(path);
    CreateMtrlInstance();
}

void ParticleScaling::CreateMtrlInstance()
{
    const MaterialRef source = materials::Load(_material);
    const Ref<Particles> particles = GetObject().Get<Particles>();
    if (!source || !particles)
        return;
    // A copy, so that the render queue set below does not change the material for others who use
    // it.
    _mtrlInst = std::make_shared<Material>(*source);
    _mtrlInst->name = source->name + "(Instance)";
    particles->SetMaterial(_mtrlInst);
    // A fresh copy has its source's queue, so the wanted one is set again.
    SetRenderQueue(_renderQueue);
}

void ParticleScaling::SetRenderQueue(int renderQueue)
{
    _renderQueue = renderQueue;
    if (_mtrlInst && renderQueue > 0)
        _mtrlInst->renderQueue = renderQueue;
}
