#pragma once

enum class BuildingType : int;
struct BuildingStatus;

namespace BuildingUtil {
    BuildingStatus* FindBuildingStatus(BuildingType type);    // the player's, or none
    int GetStageGoldBonus();                                  // percent, from the inn
}
