#pragma once
#include "Framework/Settings/SettingsObject.h"

// The shapes of screens that the interface is made for; SR_185_9 is 18.5:9.
ENUM(ScreenRatioType, int, SR_16_9, SR_16_10, SR_3_2, SR_4_3, SR_185_9, SR_18_9, _NumOfTypes)

// No adaptation, always 16:9, or the closest to the screen.
ENUM(ResolutionOpType, int, None, FixTo_16_9, Dynamic)

// The interface's size and the cameras' fields of view, in degrees, for one shape.
struct ResolutionDef {
    ScreenRatioType ratioType = ScreenRatioType::SR_16_9;
    bool enabled = false;
    int width = 0, height = 0;
    float fovLobby = 0, fovBattle = 0, fovPartySettingBackdrop = 0, fovArenaInfoBackDrop = 0;
    float cameraSkewOnBattleVictoryUi = 0;
    FIELDS(ResolutionDef, ratioType, enabled, width, height, fovLobby, fovBattle, fovPartySettingBackdrop, fovArenaInfoBackDrop,
        cameraSkewOnBattleVictoryUi)
};

struct ResolutionSettings : SettingsObject<ResolutionSettings> {
    ResolutionOpType opType = ResolutionOpType::None;
    std::vector<ResolutionDef> resolutions;
    FIELDS(ResolutionSettings, opType, resolutions)
};
