#pragma once
#include "Logic/Battle/BattleRules.h"
#include "Logic/StageId.h"

#include <string>
#include <string_view>
#include <vector>

struct ChapterDef;
struct SkillDef;
struct StageDef;
enum class DungeonConditionFlags : int;

// The rules of stages, chapters and dungeons.
namespace StageUtil {
    // ---- Kinds and numbers ----

    constexpr bool IsMainStoryDungeon(StageType type) { return type == StageType::Normal; }
    constexpr bool IsWorldDungeon(StageType type) { return type == StageType::Normal || type == StageType::Boss; }
    constexpr bool IsSpecialTypeLike(StageType type) { return type == StageType::Special || type == StageType::Weekly; }
    constexpr int ToSmallStageNo(int stageNo) { return stageNo % 100; }
    constexpr int StageIdToSpecialLobbyId(int stageId) { return stageId % 100000 / 100; }
    bool IsLastStageOfChapter(StageId stageId);

    // ---- Chapters that the player may enter ----

    bool IsChapterLocked(int chapterNo, StageDifficultyType difficulty);
    bool IsAllowedNextChapter(StageDifficultyType difficulty);    // the last stage that he cleared ends its chapter

    // ---- Names ----

    enum class StageCaptionType { StageIdOnly, StageNameOnly, StageIdAndName };
    std::string MakeStageCaption(const StageDef& stageDef, StageCaptionType captionType);    // "[2-5] Skull Ford"
    std::string BuildChapterName(const ChapterDef& chapterDef, bool useChapterNoPrefix);
    std::string BuildChapterName(const StageDef& stageDef, bool useChapterNoPrefix);    // or that of its dungeon
    std::string BuildChapterName(StageId stageId, bool useChapterNoPrefix);
    std::string_view GetDungeonName(const StageDef& stageDef);    // the key of a text, or none

    // ---- What it costs to enter ----

    int GetCurrStamina(const StageDef& stageDef);    // of the kind that the stage takes
    int GetBossTicketCnt();
    int CalcRequiredStamina(const StageDef& stageDef);    // less in some hot times
    std::string_view GetEntranceFeeSpriteName(int feeType);

    // ---- How often a day. Stages with the same key share their entries; the key stage's record counts them. ----

    struct TodayCounts {
        int cleared = 0, reset = 0;
    };
    TodayCounts CalcStageTodayPoints(const StageDef& stageDef);
    inline int CalcTodayClearedCnt(const StageDef& stageDef) { return CalcStageTodayPoints(stageDef).cleared; }
    int CountEntriesLeft(const StageDef& stageDef);    // today, with those of a subscription; 0 for a stage without a limit
    inline int CalcTodayResetCnt(const StageDef& stageDef) { return CalcStageTodayPoints(stageDef).reset; }
    int GetDungeonEntranceDailyLimit(const StageDef& stageDef);    // -1: as often as he likes
    int GetResetPrice(const StageDef& stageDef);                   // in gems; it rises with each reset of a day
    void CheckResetCountDungeon(const StageDef& stageDef);         // offers today's entries anew, for gems

    // ---- Skills that are stronger in some dungeons ----

    DungeonConditionFlags GetDungeonConditionFlagForStage(int stageId);
    // Without a stage the party tells where it fights.
    DungeonConditionFlags GetDungeonConditionFlagForStage(int stageId, int partyType);
    bool HasDungeonSpecificAddSkill(const SkillDef& skillDef, DungeonConditionFlags flags);

    // ---- The rewards for a chapter's stars ----

    struct ChapterAccRewardValues {
        int currStarCnt = 0, maxStarCnt = 0;
        std::vector<int> questIds, questStates;
        int requestPhase = 0;    // the first reward that is not taken yet
    };
    ChapterAccRewardValues GetChapterAccRewardValues(int chapterNo);
}
