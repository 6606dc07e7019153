/*
 * Puts another surface on a body's renderers and takes it off again. Change looks up a row in a
 * table and remembers in _own the materials it replaces; Restore hands them back before the next
 * look begins. SetHiding works apart from this: it swaps the shader inside the materials and keeps
 * the former ones in _unhidden, which is also its record of whether the body is hidden.
 */
#include "View/Model/BodyLook.h"

#include "Engine/Draw/Particles.h"
#include "Framework/Log/QvDebug.h"
#include "View/Model/CCShaderPool.h"
#include "View/Util/CharacterHelper.h"

const Shader* CCShaderPool::GetObj(SEShaderFxType type)
{
    switch (type) {
    case SEShaderFxType::None: return shaders::Find("QV Model/CH_MatCap_Diffuse_Rim");
    case SEShaderFxType::Petrified:
    case SEShaderFxType::Sandified: return shaders::Find("QV Model/QV Model - CH_Petrification");
    default: return nullptr;
    }
}

// How a look comes about: the whole surface, or the model's own with another shader or other values.
struct LookRow {
    SEShaderFxType type;
    std::string_view material;
    bool replacesAll, replacesShader;
    std::vector<std::string_view> values;
};
// None has no row, and the null returned for it is what makes Change stop after Restore.
static const LookRow* FindLook(SEShaderFxType type)
{
    static const LookRow rows[] = {{SEShaderFxType::Petrified, "Shaders/Materials/CH_PetrifiedFx", true, false, {}},
        {SEShaderFxType::Sandified, "Shaders/Materials/CH_SandifiedFx", false, true, {"_EmissionColor"}},
        {SEShaderFxType::Hidding, "Shaders/Materials/CH_HiddingFx", false, true, {"_EmissionColor"}},
        {SEShaderFxType::Golden, "Shaders/Materials/CH_GoldenFx", false, false,
            {"_RimColor", "_RimMaskBlendFactor", "_RimPower", "_RimTex"}}};
    const auto found = std::ranges::find(rows, type, &LookRow::type);
    return found == std::end(rows) ? nullptr : &*found;
}

// A property that the look lacks, or that the row does not name, keeps the value of the model's
// own material.
static MaterialRef Changed(const Material& own, const Material& look, const LookRow& row)
{
    const auto changed = std::make_shared<Material>(own);
    if (row.replacesShader)
        changed->shader = look.shader;
    for (const std::string_view name : row.values) {
        const PropertyId property = PropertyOf(name);
        if (const TextureRef texture = look.GetTexture(property))
            changed->SetTexture(property, texture);
        else if (look.Has(property))
            changed->SetVector(property, look.GetVector(property));
    }
    return changed;
}

void BodyLook::Change(const Renderers& renderers, SEShaderFxType type)
{
    const LookRow* row = FindLook(type);
    // Loaded before anything is undone, so a failed load leaves the present look in place.
    const MaterialRef look = row ? materials::Load(row->material) : nullptr;
    if (row && !look)
        return QvDebug::Error("ChangeBuffShader Error: no material " + std::string(row->material));
    // Must come before GetMaterial below, or the material of the last look would be kept as the
    // model's own.
    Restore();
    if (!row)
        return;
    for (const Ref<Renderer>& renderer : renderers) {
        const MaterialRef own = renderer && !dynamic_cast<Particles*>(renderer.Get()) ? renderer->GetMaterial() : nullptr;
        if (!own)
            continue;
        _own.emplace_back(renderer, own);
        // A look that replaces all is one material shared by the renderers; otherwise each gets a
        // changed copy.
        renderer->SetMaterial(row->replacesAll ? look : Changed(*own, *look, *row));
    }
}

void BodyLook::Restore()
{
    for (const auto& [renderer, own] : _own)
        if (renderer)
            renderer->SetMaterial(own);
    _own.clear();
}

void BodyLook::SetHiding(const Renderers& renderers, bool doHide)
{
    // Hiding a hidden body again would record the hiding shader as the one to return to.
    if (doHide == !_unhidden.empty())
        return;
    for (const auto& [material, shader] : _unhidden)
        material->shader = shader;
    _unhidden.clear();
    if (!doHide)
        return;
    for (const Ref<Renderer>& renderer : renderers)
        for (size_t i = 0; renderer && i < renderer->GetMaterialCount(); i++)
            if (const MaterialRef material = renderer->GetMaterial(i)) {
                _unhidden.emplace_back(material, material->shader);
                material->shader = CharacterHelper::GetHidingShader();
            }
}
