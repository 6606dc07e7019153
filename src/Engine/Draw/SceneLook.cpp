#include "Engine/Draw/SceneLook.h"

#include <vector>

COMPONENT(SceneLook)

static std::vector<const SceneLook*> active;    // the newest last
static SceneLight before;                       // the light without any of them

void SceneLook::Apply() const
{
    sceneLight.ambient = tint;
    sceneLight.sun = sun;
    sceneLight.hasFog = fog.has_value();
    if (fog)
        sceneLight.fogColor = *fog;
    sceneLight.fogStart = fogRange.x;
    sceneLight.fogEnd = fogRange.y;
}

void SceneLook::ApplyNewest()
{
    if (!active.empty())
        active.back()->Apply();
}

void SceneLook::OnEnabled()
{
    if (active.empty())
        before = sceneLight;
    active.push_back(this);
    Apply();
}

// A map that goes when the next one stands already must not take the new light with it.
void SceneLook::OnDisabled()
{
    const bool wasNewest = !active.empty() && active.back() == this;
    std::erase(active, this);
    if (active.empty())
        sceneLight = before;
    else if (wasNewest)
        ApplyNewest();
}
