#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

struct BuildingStatus;
struct HomeBuildingAttrib;
enum class BuildingType : int;

// What the lobby knows of the realm's buildings.
namespace home {
    int GetLevel(BuildingType type);    // from 0

    // The free rewards of the lord's castle. Their day begins at an hour of its own.
    struct FreeRewards {
        int got = 0, max = 0;         // today
        int64_t remainingTime = 0;    // milliseconds until the next one; 0: now, or none is left
        bool IsReady() const { return got < max && remainingTime == 0; }
        bool operator==(const FreeRewards&) const = default;
    };
    FreeRewards CheckBuildingFreeReward(const BuildingStatus* status);

    // The model of that level. Levels without one of their own look like the one below. Empty when there is none at all.
    std::string FindModel(std::string_view name, int lv0);

    // Puts up the building of that level in place of the present one.
    void LoadBuildingModel(HomeBuildingAttrib& attrib, int lv0);

    // Raises a building by a level and shows what that brings. Who has too little gold is offered some.
    void TryLevelUp(BuildingType type, std::function<void()> then = {});
}
