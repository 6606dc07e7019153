#pragma once
#include "DB/BuildingDB.h"
#include "Ports/UiParam.h"

// What the popups about the realm's buildings are told. Levels count from 0.

struct EstateBuildingUiParam : UiParam {
    static constexpr UiId screen = UiId::HomeBuilding;
    BuildingType type{};
    std::string name;    // a text key
    std::string imagePrefix;
    int lv = 0;
    std::optional<Reward> reward;    // the castle's free one
    std::vector<Reward> others;      // that come with it
    BuildingEffectType buffT{};
    int buffV = 0;
    int max = 0, cnt = 0;    // free rewards of a day, and those taken today
};

struct EstateBuildingLvUpUiParam : UiParam {
    static constexpr UiId screen = UiId::HomeBuildingResult;
    BuildingType bt{};
    std::string imagePrefix;
    int currLv = 0, nextLv = 0;
};

struct HomeBuildingLockUiParam : UiParam {
    static constexpr UiId screen = UiId::HomeBuildingLockUi;
    std::string name, desc;    // translated
};

// Where buildings are raised: this one first.
struct EstateBuildingUpUiParam : UiParam {
    static constexpr UiId screen = UiId::EstateBuildingUpUi;
    BuildingType type = BuildingType::LordCastle;
};

// What each level of a building brings.
struct EstateBuildingUpEffectUiParam : UiParam {
    static constexpr UiId screen = UiId::EstateBuildingUpEffectUi;
    BuildingType type = BuildingType::LordCastle;
};

struct EstateBuildingUpRewardUiParam : UiParam {
    static constexpr UiId screen = UiId::EstateBuildingUpRewardUi;
    std::vector<Reward> rewards;
};
