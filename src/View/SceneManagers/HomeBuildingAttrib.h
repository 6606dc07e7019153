#pragma once
#include "DB/BuildingDB.h"
#include "Engine/Scene/Object.h"

// One building of the home scene, as the scene has it.
struct HomeBuildingAttrib {
    std::string nameKey;
    BuildingType type{};
    Ref<Component> buildingLabelUiCtrl;
    Ref<Object> buildingPivot;
    std::string resNamePrefix;    // of its models
    Ref<Object> bulidingColliderGo, buildingInstance;
    FIELDS(HomeBuildingAttrib, nameKey, type, resNamePrefix, buildingPivot)
    MAYBE(HomeBuildingAttrib, buildingLabelUiCtrl, bulidingColliderGo, buildingInstance)
};
