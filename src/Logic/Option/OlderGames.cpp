/*
 * Brings a saved offline game with older content up to the present one, in place. Stages are
 * renamed first, because the rewards are then counted by the new chapter numbers; quests, openings
 * and item options follow. The content number is stamped last, so a game saved afterwards skips
 * these steps.
 */
#include "Logic/Option/OlderGames.h"

#include "DB/GearItemDB.h"
#include "DB/StageAccRewardDB.h"
#include "DB/StageClearRewardDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Quest/QuestUtil.h"
#include "Logic/StageId.h"

#include <algorithm>

// The harder rounds of the first two chapters are chapters of their own now.
static int Rename(StageId stage)
{
    constexpr int chapters = 2, stagesOfTheStory = 10;
    const bool isHarder = stage.GetChapterNo() >= 1 && stage.GetChapterNo() <= chapters && stage.GetStageNo() <= stagesOfTheStory
        && stage.GetRoundNo() > 1;
    // Chapter 2, stage 7, round 3 becomes chapter 2 + 2 * (3 - 1) = 6, stage 7, round 1. Since the
    // result is in round 1, renaming it again changes nothing.
    return isHarder ? StageId(stage.GetChapterNo() + chapters * (stage.GetRoundNo() - 1), stage.GetStageNo(), 1) : stage;
}

static void AddReward(std::shared_ptr<QuestListStatus>& list, int id, int wanted, int done)
{
    // A quest that is already listed keeps its state, and nothing is added for a chapter without
    // any progress.
    if (!list || done == 0 || std::ranges::count(list->quests, id, &Quest::sheetId) > 0)
        return;
    // With 30 wanted, 12 done gives GOING and 30 or more gives RESOLVED.
    list->quests.push_back(std::make_shared<Quest>(id, done < wanted ? QuestState::GOING : QuestState::RESOLVED, wanted, done));
}

// What was won there counts for the new chapters' rewards.
static void AddRewards(PlayerStatus& player, int chapterNo)
{
    int stars = 0;
    for (const auto& record : player.stageListStatus->stages) {
        const StageId stage = record->sheetId;
        if (stage.GetChapterNo() != chapterNo || record->clearCount == 0)
            continue;
        stars += record->clearGrade;
        // Ids that differ only in their last two digits share one reward; AddReward lets it in
        // once.
        const int rewardId = stage / 100;
        if (StageClearRewardDB::Get().FindDef(rewardId))
            AddReward(player.stageClearRewardListStatus, rewardId, 1, 1);
    }
    // Needs the whole sum, so it can't move into the loop above. The reward's type is compared as
    // a chapter number here.
    for (const StageAccRewardDef* reward : StageAccRewardDB::Get().GetAllDefs())
        if (reward->type == chapterNo)
            AddReward(player.stageAccRewardListStatus, reward->id, reward->completePnt, stars);
}

// Six chapters in place of three rounds of two, more quests of the realm, and places that open later than they did.
static void ToSixChapters(GameStatusData& data)
{
    PlayerStatus& player = *data.player;
    data.book.enteredStage = Rename(data.book.enteredStage);
    if (player.stageListStatus) {
        player.stageListStatus->lastEnteredSheetId = Rename(player.stageListStatus->lastEnteredSheetId);
        for (const auto& record : player.stageListStatus->stages)
            record->sheetId = Rename(record->sheetId);
        // The new chapters have records only once the loop above has renamed them.
        for (int chapterNo = 3; chapterNo <= 6; chapterNo++)
            AddRewards(player, chapterNo);
    }

    constexpr int lastQuestOfBefore = 810003, lastOpening = 21;
    // Only an empty list is given the next quest; one that still holds a quest is left alone.
    if (player.buildingQuestListStatus && player.buildingQuestListStatus->quests.empty())
        player.buildingQuestListStatus->quests.push_back(QuestUtil::MakeTerritoryQuestAfter(lastQuestOfBefore));
    data.book.openUntilLv = lastOpening;
}

// A new player's finer pieces came without their options.
static void RollMissingOptions(const GameStatusData& data)
{
    for (const auto& list : data.itemLists)
        for (const auto& item : list) {
            const GearItemDef* gear = GearItemDB::Get().FindDef(item->itemId);
            // One option that isn't 0 is enough to leave a piece alone, so what was rolled before
            // is never replaced. An empty list of types counts as missing, too.
            if (gear && gear->subOptNum > 0 && std::ranges::all_of(item->optTypes, [](int type) { return type == 0; }))
                ItemUtil::RollSubOptions(*item);
        }
}

void older_games::BringUpToDate(GameStatusData& data)
{
    // Rolling gives new results each time, so it must stay behind this check.
    if (data.contentNo < 1) {
        ToSixChapters(data);
        RollMissingOptions(data);
    }
    data.contentNo = GameStatusData::CURRENT_CONTENT;
}
