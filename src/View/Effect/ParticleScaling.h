#pragma once
#include "Engine/Draw/Renderer.h"

// Gives the particles of its object a copy of a material of their own, at their own place in the order of drawing.
class ParticleScaling : public Component {
public:
    MaterialRef GetMaterial() const { return _mtrlInst; }
    void SetMaterial(std::string path);
    void SetRenderQueue(int renderQueue);

    void OnFirstFrame() override { CreateMtrlInstance(); }

private:
    void CreateMtrlInstance();

    std::string _material;
    int _renderQueue = 3000;    // 0 and below: the material's
    MaterialRef _mtrlInst;
    FIELDS_ON(ParticleScaling, Component, _material, _renderQueue)
};
