/*
 * Copies six values of the global sceneLight into an AmbientSetting and writes them back, so that
 * a caller can save the light and restore it later.
 */
#pragma once
#include "Engine/Draw/SceneLight.h"
#include "Framework/Math/SmallTypes.h"

// Takes the present light of the scene, and gives it back.
namespace AmbientSettingUtil {
    inline AmbientSetting CopyFromRenderSettings()
    {
        // Filled by position, so the order must stay that of AmbientSetting's members.
        return {sceneLight.ambientMode, sceneLight.ambient, sceneLight.equator, sceneLight.ground, sceneLight.ambientIntensity,
            sceneLight.hasFog};
    }
    inline void PasteToRenderSettings(const AmbientSetting& setting)
    {
        sceneLight.ambientMode = setting.ambientMode;
        sceneLight.ambient = setting.ambientLight;
        sceneLight.equator = setting.ambientEquatorColor;
        sceneLight.ground = setting.ambientGroundColor;
        sceneLight.ambientIntensity = setting.ambientIntensity;
        sceneLight.hasFog = setting.fog;
    }
}
