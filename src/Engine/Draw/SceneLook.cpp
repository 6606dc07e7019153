#include "Engine/Draw/SceneLook.h"

COMPONENT(SceneLook)

void SceneLook::OnEnabled()
{
    _before = sceneLight;
    sceneLight.ambient = tint;
    sceneLight.sun = sun;
    sceneLight.hasFog = fog.has_value();
    if (fog)
        sceneLight.fogColor = *fog;
    sceneLight.fogStart = fogRange.x;
    sceneLight.fogEnd = fogRange.y;
}

void SceneLook::OnDisabled() { sceneLight = _before; }
