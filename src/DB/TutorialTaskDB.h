/*
 * Describes the tutorials as plain data: the prefab of each, the conditions for its start, and the
 * trick that it plays on the game meanwhile. Nothing is checked here; whoever starts a tutorial
 * has to compare the conditions with the state of the player.
 */
#pragma once
#include "DB/DBBase.h"

// None comes first and so is zero, in all three enums: a field left at its braces asks for
// nothing.
ENUM(TutorialCustomConditionType, int, None, GuildLobbyEnter, LostTowerBattleFloorEnter, LostTowerBuffFloorEnter,
    LostTowerTreasureFloorEnter, BuildingCanLevelUp, GuildCraftEnter, GuildLentEnter, GuildInfoEnter, GuildTrainingEnter,
    GuildShopEnter, GuildTowerEnter, NpcQuestResolved, PartySettingUiEnter, NeedNewChapterIntro)
ENUM(TutorialCustomCondParamType, int, None, CurrNpcQuestId)
// What a tutorial does to the game while it runs.
ENUM(TutorialTrickType, int, None, ShowSummonBt, FakeGacha, FindItemMaxLv, ShowSummonBt_FixChar)

// A tutorial and what must be so before it starts.
struct TutorialTaskDef {
    int id = 0;
    std::string prefabName;
    int reqTutorialId = 0;
    int reqPlayerLv1B = 0;    // counted from 1
    int reqContentUnlockId = 0, reqStageId = 0, reqGuild = 0;
    TutorialCustomConditionType reqCustomCond{};
    TutorialCustomCondParamType customCondParamType{};
    // Goes with customCondParamType, so read the two together.
    int customCondParamvalue = 0;
    TutorialTrickType trick{};
    FIELDS(TutorialTaskDef, id, prefabName, reqTutorialId, reqPlayerLv1B, reqContentUnlockId, reqStageId, reqGuild, reqCustomCond,
        customCondParamType, customCondParamvalue, trick)
};

class TutorialTaskDB : public DictionaryDB<TutorialTaskDB, TutorialTaskDef> {};
