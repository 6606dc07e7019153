#pragma once
#include "Logic/StageId.h"

// Fixed numbers of the game.
namespace GameConst {
    // Counts and limits
    constexpr int MaxSkillCnt = 6, PartySize = 4, InvenSize = 100, MaxItemLv = 5, ActorSelAll = 0, RecipeCnt = 5, ItemOptCnt = 4,
                  EquipSlotSize = 16, MaxRarity = 5, MaxMP = 1000, MpPerBall = 200, EnhanceMaxMtrlCnt = 10, MaxEnergy = 15,
                  OfflineMyGuildId = 1, SpotwarMaxScore = 10000, StatueSlotCnt = 19, StatueSmallSlotCntPerColor = 5,
                  StatueLocked = -2, AllyTeamActiveSkillCnt = 1, GuardianSkillMaxPnt = 1000, MaxSweepRepeatCnt = 10,
                  MaxGuildMemberCnt = 50, MaxW99ChapterId = 9901, EliteDungeonClearLimit = 3, MaxNameBytes = 30,
                  GWarGuildCount = 8, RewardItemShowCount = 10, GrowthPointPerRarity = 6, GrowthPointPerLevel = 40,
                  HomeBuildingCnt = 5, GuardianActionBarIdx = 4, MaxLotteryCount = 10, MaxTrialDungeonResurrection = 1,
                  PopUpNewUserAttendanceBookDays_AfterCreateAccount = 7, CostumeSlotIdx = 7, MaxSpotStability = 30,
                  MaxTowerConstructionLevel = 10, MaxSynergyBuffCount = 3, attentionMaxCnt = 28, SpecialLobbyBeginIdx = 1,
                  SpecialLobbyBossBeginIdx = 111, ColleageAddSkillBeginIdx = 1, ColleagueUsableRarity = 1, NumOfCraftMtrlSlot = 4,
                  NumOfAlchemyMtrlSlot = 5, CharPointPerLevel = 30, CharPointPerGrade = 10, CharPointPerRarity = 50,
                  CharPointPerBirthGradeHigh = 100, CharPointPerBirthGradeHero = 1000, DailyMissionRewardCount = 5,
                  WeeklyMissionRewardCount = 3;

    // Milliseconds in which a point comes back
    constexpr int EnergyStepTime = 60000, Stamina1StepTime = 360000, Stamina2StepTime = 180000, Stamina3StepTime = 180000;

    // Stats and rates are whole numbers in ten-thousandths.
    constexpr int StatPrecision = 10000, StatPrecision100 = 100;
    constexpr float InvStatPrecision = 0.0001f, InvStatPrecision100 = 0.01f, StatPrecisionPer = 100;

    // Ids
    constexpr int ItemTypeDivider = 100000;    // an item's id divided by it is its type
    constexpr int GardianIdForTutorial = 610005, SiegeSheetID_Catapult = 801001, SiegeSheetID_Wall = 802001, GwarTechID_1 = 1,
                  hiddenNpcId = 5054010, BattleSweepItemId = 610000, BuildingQuestId_PopUpNewUserAttendanceBook = 810000,
                  BossTicketItemId = 600001, ArenaStageID = 1000100, MonsterRushStageID = 500401,
                  TutorialIdForChapterIntro = 1000;
    inline constexpr StageId TutorialFirstStageId = 101;

    // Texts
    constexpr char GuildJoinLimitMsg[] = "{0}_후에_왕국에_가입가능", GuildCreateLimitMsg[] = "{0}_후에_왕국에_창설가능";
    constexpr char KorCurrency[] = "KRW", CatapultIcon[] = "Icon_SiegeWeapon", WallIcon[] = "Icon_Wall";
    constexpr char RESOURCE_ROOT_DIR[] = "Assets/MyResources/", SCENE_ROOT_DIR[] = "Assets/_Scenes/";
    constexpr const char* StageSpecNames[] = {"", "EXP", "GEAR", "GOLD", "HERO"};

    constexpr float ActorToActorStoppingSpace = 0.5f, AdvancedSummonBonusUiLiftLengthY = 130;
    // From the tables
    int StaminaMax(int playerLv0b);    // of a player at this level, counted from 0
    int TierMaxValue();                // the highest tier of the league

    inline bool WorldRaidForceOffline = false, raidResetTemp = true;
}

// What stands for no value. No namespace: `using enum` may bring another Invalid beside it.
struct Invalid {
    static constexpr int id = -1, idx = -1, version = -1, rank = -1, stageId = -1, type = -1, seconds = -1, serverLoc = 0;
    static constexpr int64_t no = 0;
    static constexpr float distance = -1, heading = -1;
};

// What a home building is made of.
namespace BuildingResItemIds {
    constexpr int Wood = 700001, Stone = 700002, Iron = 700003, Gold = 700004, Silver = 700005, Crystal = 700006;
    constexpr int values[] = {Wood, Stone, Iron, Silver, Gold, Crystal};
}

namespace Flags32 {
    constexpr int All = -1;
}
namespace CastFlowFlags {
    constexpr int Precast = 1, Cast = 2, CastLoop = 4;
}
namespace PackageResetType {
    constexpr int InvisibleInBought = 1;
}    // a paid package goes once it is bought
