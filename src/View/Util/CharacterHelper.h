#pragma once
#include "Engine/Draw/Renderer.h"

#include <functional>

// Writes to the materials of a model's renderers; places without a renderer are passed over. An editing preview changes the
// shared materials, the game the renderers' own.
namespace CharacterHelper {
    using Renderers = std::vector<Ref<Renderer>>;

    void ApplyHemisphereLightColorsToMaterial(
        const Renderers& renderers, Color skyColor, Color groundColor, float power, bool editing = false);
    void ApplyRimColorToMaterial(const Renderers& renderers, Color rimColor, bool editing = false);
    void ApplyVectorToMaterial(const Renderers& renderers, std::string_view property, Vec4 vector);
    void ApplyShaderToMaterial(const Renderers& renderers, const std::function<const Shader*(const Material&)>& onApplier);
    void ChangeLayerOfRenderer(const Renderers& renderers, int layer);    // and without light probes from then on

    inline const Shader* GetShader(std::string_view name) { return shaders::Find(name); }
    const Shader* GetHidingShader();    // of hidden characters

    std::vector<Ref<MeshRenderer>> FindAllSkinnedMeshRenderer(const Renderers& renderers);
    std::vector<Ref<MeshRenderer>> FindAllMeshRenderer(const Renderers& renderers);
}
