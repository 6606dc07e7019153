/*
 * Gives a component its own copy of a material and animates it. MakeCopy copies the loaded
 * template, so that changes here don't reach it; OnFrame then writes scrolled offsets and colours
 * into the copy through OnUpdate. Execute makes a new copy and calls onReplaced, because whoever
 * holds the old one would otherwise keep it.
 */
#include "View/Util/DynamicMaterial.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Object.h"
#include "Engine/Ui/UIPanel.h"

COMPONENT(DynamicMaterial)

void DynamicMaterial::OnCreated() { MakeCopy(); }

void DynamicMaterial::MakeCopy()
{
    const MaterialRef original = materials::Load(_material);
    if (!original)
        return;
    _mtrlInst = std::make_shared<Material>(*original);
    _mtrlInst->name = original->name + "[By DyamicMaterial]";
    if (_renderQueue != -1)
        _mtrlInst->renderQueue = _renderQueue;
}

void DynamicMaterial::Execute()
{
    MakeCopy();
    onReplaced();
}

void DynamicMaterial::OnFrame()
{
    // The panel's alpha is taken over after this call, so it reaches the material with the next
    // one.
    OnUpdate(_useUnscaledTime ? clocks.RealSinceStart() : clocks.game);
    if (!_inheritPanelAlpha)
        return;
    if (!_parentPanel)
        _parentPanel = GetObject().FindUp<UIPanel>();
    if (_parentPanel)
        for (ColorProperty& entry : _color)
            entry.color.a = _parentPanel->GetAlpha();
}

static void SetTextureOffset(Material& material, const std::string& property, Vec2 offset)
{
    const PropertyId place = PropertyOf(property + "_ST");
    if (property == "_MainTex") {
        material.textureOffset = offset;
        return;
    }
    // x and y are the tiling, z and w the offset. The tiling is kept, or set to 1 where the
    // material has no such vector.
    const Vec4 before = material.Has(place) ? material.GetVector(place) : Vec4{1, 1, 0, 0};
    material.SetVector(place, {before.x, before.y, offset.x, offset.y});
}

static Vec2 OffsetAt(Vec2 speed, double t) { return {float(std::fmod(speed.x * t, 1)), float(std::fmod(speed.y * t, 1))}; }

void DynamicMaterial::OnUpdate(double t)
{
    if (!_mtrlInst)
        return;
    for (const UVAnimDef& anim : _uvAnims)
        for (const std::string& property : anim.properties)
            SetTextureOffset(*_mtrlInst, property, OffsetAt(anim.speed, t));
    for (const UVAnim2Property& anim : _uvAnims2) {
        const Vec2 offset = OffsetAt(anim.speed, t);
        for (const std::string& property : anim.properties)
            _mtrlInst->SetVector(PropertyOf(property), {anim.tiling.x, anim.tiling.y, offset.x, offset.y});
    }
    for (const ColorProperty& entry : _color)
        for (const std::string& property : entry.properties)
            _mtrlInst->SetColor(PropertyOf(property), entry.color);
}
