#pragma once
#include "Engine/Base/TextMap.h"
#include "Framework/Settings/SettingsObject.h"

// The names under which the portal and the phone's games service know what happens in the game.
struct PortalSettings : SettingsObject<PortalSettings> {
    std::string achievement1, achievement2, achievement3, achievement4, achievement5, achievement6, achievement7, achievement8,
        achievement9, achievement10, achievement11;
    TextMap<std::vector<std::string>> trackingCodes;    // by event: for the usual stores, and for the alternative one
    FIELDS(PortalSettings, achievement1, achievement2, achievement3, achievement4, achievement5, achievement6, achievement7,
        achievement8, achievement9, achievement10, achievement11, trackingCodes)
};
