#pragma once
#include "Engine/Draw/Material.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Scene/Scenes.h"

// Old names for single calls of the engine.
namespace ObsoleteUtil {
    inline void ParticleSystemSetEmitRate(Particles& ps, float rate) { ps.rate = rate; }    // particles a second
    inline float ParticleSystemGetEmitRate(const Ref<Particles>& ps) { return ps ? ps->rate : 0; }
    inline const std::string& GetLoadedLevelName() { return scenes::Current(); }
    inline void Application_LoadLevel(std::string_view name) { scenes::Load(name); }
    inline std::shared_ptr<AsyncOp> Application_LoadLevelAsync(std::string_view name) { return scenes::LoadAsync(name); }
    inline std::shared_ptr<AsyncOp> FinalizeLevelAsync(std::string_view /*name*/) { return scenes::UnloadUnused(); }
    // Scenes by their place in the list of all.
    int Application_GetLoadedLevel();    // -1 before the first
    void Application_LoadLevel(int idx);
    // Of a shader that stands in no file. The text is like an entry of content/Shaders/Shaders.json.
    MaterialRef CreateMaterialByShaderText(std::string_view text);
}
