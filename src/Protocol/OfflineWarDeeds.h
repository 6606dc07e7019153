#pragma once
#include "Entity/UnifiedChanged.h"

#include <initializer_list>

struct GuildwarStatusChange;

// Without a server: what the player does in the war counts for the day's missions, and for what the nations ask of the guilds.
namespace OfflineWarDeeds {
    enum class Mission { TakeSpot = 1001, TakeSpots, Fight, PlaceHeroes };
    enum class Wish {
        Win = 1,
        TakeSprings,
        SetUpWeapons,
        TakePastures,
        WinCastle,
        UseTech,
        TakeLibrary,
        PlaceHeroes,
        BeatLair,
        TakeRuins,
        BuildWalls,
        March
    };

    void Count(UnifiedChanged& uc, std::initializer_list<Mission> missions);
    void Count(GuildwarStatusChange& war, Wish wish, int times = 1);
    void CountFight(UnifiedChanged& uc, GuildwarStatusChange& war, int spotId, bool isWin, bool isTaken);
    void FillBoxes(UnifiedChanged& uc);    // of the day and the week, by the missions that are completed
}
