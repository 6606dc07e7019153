#pragma once
#include "DB/BuildingDB.h"
#include "Engine/Scene/Object.h"

class BuildingLabelUi;

// One building of the home realm, as the lobby's layout has it.
struct HomeBuildingAttrib {
    std::string nameKey;
    BuildingType type{};
    std::string resNamePrefix;    // of its models and pictures, and the name of its place in the scene
    Ref<BuildingLabelUi> buildingLabelUiCtrl;
    Ref<Object> bulidingColliderGo;    // what takes the taps
    Ref<Object> buildingPivot, buildingInstance;
    FIELDS(HomeBuildingAttrib, nameKey, type, resNamePrefix, buildingLabelUiCtrl, bulidingColliderGo)
};
