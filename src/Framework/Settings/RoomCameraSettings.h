#pragma once
#include "Engine/Base/Vec.h"
#include "Framework/Settings/SettingsObject.h"

// One view of a battle room.
struct RoomCameraView {
    std::string name;
    Vec3 positionOfs;                   // added to the point that the camera looks at
    float headingOfs = 0, pitch = 0;    // degrees; the heading is added to the room's
    float distance = 0;
    float zoomLow = 0, zoomHigh = 0;    // limits of the automatic pull-back
    float uiScale = 0;                  // of nameplates
    bool canControl = false, forTactic = false;
    FIELDS(RoomCameraView, name, positionOfs, headingOfs, pitch, distance, zoomLow, zoomHigh, uiScale, canControl, forTactic)
};

// How a kind of room is seen, and how large it is in world units: battles take their area and path grid from it.
struct RoomCameraConfig {
    std::string name;
    float roomWidth = 0, roomHeight = 0;
    Color helperColor = noColor;
    std::vector<RoomCameraView> views;
    FIELDS(RoomCameraConfig, name, roomWidth, roomHeight, helperColor, views)
};

struct RoomCameraSettings : SettingsObject<RoomCameraSettings> {
    std::vector<RoomCameraConfig> cameraConfigs;
    FIELDS(RoomCameraSettings, cameraConfigs)

    const RoomCameraConfig* FindCameraConfig(std::string_view camName) const;    // none when there is no such layout
    const RoomCameraConfig& GetCameraConfig(std::string_view camName) const;     // throws instead
    // Views that a layout leaves out are those of "Normal". None for an unknown layout, a stand-in for an unknown view.
    const RoomCameraView* GetView(std::string_view cameraName, std::string_view viewName) const;
};
