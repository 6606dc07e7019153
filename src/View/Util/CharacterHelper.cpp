/*
 * Changes the materials, layer and light probe use of a list of renderers, and picks meshes out of
 * such a list. The material setters go through ForEachMaterial, which hands the materials one by
 * one to a small lambda. With editing set it takes the shared materials, otherwise those of
 * GetMaterial. The two mesh searches share FindMeshes and differ only in the isSkinned flag they
 * ask for.
 */
#include "View/Util/CharacterHelper.h"

using CharacterHelper::Renderers;

static void ForEachMaterial(const Renderers& renderers, bool isShared, const std::function<void(Material&)>& change)
{
    // The inner loop's condition tests the renderer, so an empty place ends that loop at once and
    // the outer one goes on. A null material is skipped too.
    for (const Ref<Renderer>& renderer : renderers)
        for (size_t i = 0; renderer && i < renderer->GetMaterialCount(); i++)
            if (const MaterialRef material = isShared ? renderer->GetSharedMaterial(i) : renderer->GetMaterial(i))
                change(*material);
}

void CharacterHelper::ApplyHemisphereLightColorsToMaterial(
    const Renderers& renderers, Color skyColor, Color groundColor, float power, bool editing)
{
    static const PropertyId sky = PropertyOf("_SkyColor"), ground = PropertyOf("_GroundColor"),
                            strength = PropertyOf("_HemisphereColorPower");
    ForEachMaterial(renderers, editing, [&](Material& material) {
        material.SetColor(sky, skyColor);
        material.SetColor(ground, groundColor);
        material.SetFloat(strength, power);
    });
}

void CharacterHelper::ApplyRimColorToMaterial(const Renderers& renderers, Color rimColor, bool editing)
{
    static const PropertyId rim = PropertyOf("_RimColor");
    ForEachMaterial(renderers, editing, [&](Material& material) { material.SetColor(rim, rimColor); });
}

void CharacterHelper::ApplyVectorToMaterial(const Renderers& renderers, std::string_view property, Vec4 vector)
{
    // Not static like the ids above, since the property differs from call to call.
    const PropertyId id = PropertyOf(property);
    ForEachMaterial(renderers, false, [&](Material& material) { material.SetVector(id, vector); });
}

void CharacterHelper::ApplyShaderToMaterial(
    const Renderers& renderers, const std::function<const Shader*(const Material&)>& onApplier)
{
    // onApplier sees the material while it still has its old shader, and so can choose by it.
    ForEachMaterial(renderers, false, [&](Material& material) { material.shader = onApplier(material); });
}

void CharacterHelper::ChangeLayerOfRenderer(const Renderers& renderers, int layer)
{
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer) {
            renderer->GetObject().layer = layer;
            renderer->usesLightProbes = false;
        }
}

const Shader* CharacterHelper::GetHidingShader()
{
    static const Shader* const hiding = shaders::Find("QV Model/CH_Mat_F_Hiding");
    return hiding;
}

static std::vector<Ref<MeshRenderer>> FindMeshes(const Renderers& renderers, bool isSkinned)
{
    // dynamic_cast gives null for an empty place as well as for other kinds of renderer, so both
    // are left out.
    std::vector<Ref<MeshRenderer>> found;
    for (const Ref<Renderer>& renderer : renderers)
        if (auto* mesh = dynamic_cast<MeshRenderer*>(renderer.Get()); mesh && mesh->isSkinned == isSkinned)
            found.push_back(mesh);
    return found;
}
std::vector<Ref<MeshRenderer>> CharacterHelper::FindAllSkinnedMeshRenderer(const Renderers& renderers)
{
    return FindMeshes(renderers, true);
}
std::vector<Ref<MeshRenderer>> CharacterHelper::FindAllMeshRenderer(const Renderers& renderers)
{
    return FindMeshes(renderers, false);
}
