// What the commands of stages answer without a server: they take the fee, count the day's entries and the chapter's stars, and pay.
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "DB/StageAccRewardDB.h"
#include "DB/StageClearRewardDB.h"
#include "DB/StageDB.h"
#include "DB/StockItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IStageRewardManagers.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <utility>

namespace {
    // Lifts both the entrance fee and the daily limit. The tickets of a sweep are taken
    // regardless.
    bool IsFree() { return DeveloperConfig::Get().misc.dungeonFree; }    // for developers

    // A fee kind that StockItemDB knows is paid as an item, with a positive price; any other is
    // taken from stamina as a negative change. Five entries at 6 stamina each give
    // ModifyStamina(-30).
    void PayEntranceFee(UnifiedChanged& uc, const StageDef& stage, int entries)
    {
        if (IsFree())
            return;
        const int kind = stage.feeKind(), price = StageUtil::CalcRequiredStamina(stage) * entries;
        if (StockItemDB::Get().FindDef(kind))
            UnifiedChangedUtil::Pay(uc, kind, price);
        else
            UnifiedChangedUtil::ModifyStamina(uc, kind, -price);
    }

    // A negative limit means no limit. With a limit of 3 and 2 clears today, one more entry passes
    // (3 > 3 is false) and two are refused. Callers check before they take a fee, so a refused
    // request costs nothing.
    void CheckEntries(const StageDef& stage, int entries)
    {
        const int limit = StageUtil::GetDungeonEntranceDailyLimit(stage);
        if (!IsFree() && limit >= 0 && StageUtil::CalcTodayClearedCnt(stage) + entries > limit)
            Refuse(ErrorCode::ERROR_NOT_ENOUGH_ENERGY);
    }

    // Starts the answer from the stage as it stands, so fields that a command doesn't touch keep
    // their values. It has to come before any change to the result, which it would overwrite.
    void KeepState(StageResultBase& result, const Stage& stage)
    {
        result.clearCount = stage.clearCount;
        result.clearGrade = stage.clearGrade;
        result.clearPoint = stage.clearPoint;
        result.playCountForDailyLimit = stage.playCountForDailyLimit;
        result.lastClearTimeForDailyLimit = stage.lastClearTimeForDailyLimit;
        result.resetCount = stage.resetCount;
    }

    // Counts on from today's numbers as StageUtil works them out, not from the stored ones that
    // KeepState copied. Hence it runs after KeepState and replaces all three daily fields.
    void CountEntries(StageResultBase& result, const StageDef& stage, int entries)
    {
        const auto [cleared, reset] = StageUtil::CalcStageTodayPoints(stage);
        result.playCountForDailyLimit = cleared + entries;
        result.lastClearTimeForDailyLimit = ClockManager::serverTime();
        result.resetCount = reset;
    }

    // In percent of what a battle brings otherwise.
    int GetFestivalRate()
    {
        constexpr int bonus = 20;
        const int64_t now = ClockManager::serverTime();
        const auto& events = IPlayerManager::Get().GetPlayerData().eventListStatus;
        // The beginning belongs to the event, the end does not. Several events at once still give
        // a single bonus.
        const bool isOn = std::ranges::any_of(events, [now](const auto& event) {
            return event->eventType == int(CashEventType::BurningTime) && event->beginTime <= now && now < event->endTime;
        });
        return isOn ? 100 + bonus : 100;
    }
    // Multiplies before dividing, so that whole numbers lose less than one point: 55 at a rate of
    // 120 gives 66.
    int GetPlayerExp(const StageDef& stage) { return stage.rewPExp * GetFestivalRate() / 100; }

    // The guild's tower of fortune: now and then there is one more.
    int GetLuck()
    {
        // A tower of level 5 gives a chance of 10 percent.
        constexpr int percentForLevel = 2;
        return BattleRandom::ProbTestWithPercent(percentForLevel * GuildUtil::GetTowerLevel(GuildTowerType::Luck)) ? 1 : 0;
    }

    // The list is created with its first change, so a list that was never needed stays null.
    void Change(UnifiedChanged::QuestList& list, QuestChange change)
    {
        if (!list)
            list = std::make_shared<UnifiedChanged_Quest>();
        list->changed.push_back(std::move(change));
    }

    // Records the new total of the first goal, not the steps, and leaves the quest itself as it
    // is. At 28 of 30, three steps give 31 and RESOLVED; the surplus isn't cut off. Quests that
    // are already resolved or done get no further change.
    void Advance(UnifiedChanged::QuestList& list, const Quest& quest, int steps)
    {
        if (quest.state != QuestState::GOING || quest.goals.empty() || steps <= 0)
            return;
        const int done = quest.goals[0].done + steps;
        const int state = done < quest.goals[0].cnt ? QuestState::GOING : QuestState::RESOLVED;
        Change(list, {.sheetId = quest.sheetId, .state = IntChange{state}, .dones = {{0, done}}});
    }

    // The easy stages of a chapter earn its rewards.
    void AdvanceChapter(UnifiedChanged& uc, const StageDef& stage, int newStars)
    {
        const StageId stageId = stage.id;
        if (stage.type != StageType::Normal || stageId.GetDifficulty() != StageDifficultyType::Easy)
            return;
        // These count stars, so a win that brings no new ones passes 0 and Advance ignores it.
        for (const auto& quest : IStageAccDataManager::Get().GetChapterAccRewardsList(stageId.GetChapterNo()))
            Advance(uc.stageAccRewards, *quest, newStars);
        // This one counts wins. The division drops the last two digits of the stage's id: 10203
        // leads to quest 102.
        if (const auto quest = IStageClearDataManager::Get().GetClearStageQuest(stageId / 100))
            Advance(uc.stageClearRewards, *quest, 1);
    }

    // Pays only for a RESOLVED quest and marks it DONE in the same answer, so a later claim finds
    // nothing to pay. Unknown or unfinished quests are passed over without an error, and the
    // others in the request still get theirs.
    template<class DB> void Claim(UnifiedChanged& uc, UnifiedChanged::QuestList& list, const std::shared_ptr<Quest>& quest)
    {
        if (!quest || quest->state != QuestState::RESOLVED)
            return;
        UnifiedChangedUtil::CreateRewards(uc, DB::Inst().GetDef(quest->sheetId).rewards());
        Change(list, {.sheetId = quest->sheetId, .state = IntChange{QuestState::DONE}});
    }

    void RewardHeroes(ExitStageResult& result, int exp)
    {
        std::vector<int64_t> heroes;
        // An empty place in the party holds 0 and takes no share.
        for (int64_t charNo : IPartyManager::Get().GetCurrParty().charNos)
            if (charNo != 0)
                heroes.push_back(charNo);
        // Equal shares, rounded down: 100 among three heroes is 33 each, and the rest is lost.
        // With no heroes the loop doesn't run, so there is no division by zero.
        for (int64_t charNo : heroes) {
            Reward& reward = result.defaultRewards.emplace_back(RewardType::CharExp, exp / int(heroes.size()));
            reward.targetCharNo = charNo;
            UnifiedChangedUtil::AddCharacterExp(*result.changed, charNo, reward.quantity);
        }
    }

    // Each new level brings stamina along.
    void RefreshForLevels(UnifiedChanged& uc)
    {
        // Needs the experience to be booked already, because it reads the level change from there.
        if (!uc.lv)
            return;
        int gift = 0;
        // Visits each level gained: now 12 with a delta of 2 gives 11 and 12. A level without a
        // row in the table adds nothing.
        for (int level = uc.lv->now - uc.lv->delta + 1; level <= uc.lv->now; level++)
            if (const PlayerLevelDef* def = PlayerLevelDB::Get().FindDef(level + 1))
                gift += def->StaminaUp;
        UnifiedChangedUtil::ModifyStamina(uc, EntranceFeeType::Food, gift);
    }

    // What lies there: gold, a little more with an inn, and one of each thing. Common materials come in handfuls where the day's
    // entries are counted.
    std::vector<Reward> GetLoot(const StageDef& stage)
    {
        constexpr int handful = 3, common = 1;
        std::vector<Reward> loot;
        // Both bonuses multiply, each rounded down: 1000 gold with an inn bonus of 10 and a rate
        // of 120 becomes 1100, then 1320.
        if (stage.rewGold > 0)
            loot.emplace_back(RewardType::General,
                stage.rewGold * (100 + BuildingUtil::GetStageGoldBonus()) / 100 * GetFestivalRate() / 100,
                PredefinedItemId::Gold);
        for (int itemId : stage.rewItemID) {
            const ItemDef& item = ItemDB::Get().GetDef(itemId);
            // All four conditions must hold for a handful. Luck is drawn for each item on its own,
            // so a handful is 3 or 4 and anything else 1 or 2.
            const bool isPlenty = stage.dailyLimit > 0 && item.type == ItemType::Material && item.rarity <= common
                && stage.type != StageType::Normal;
            loot.emplace_back(ItemUtil::GetRewardType(itemId), (isPlenty ? handful : 1) + GetLuck(), itemId);
        }
        return loot;
    }
}

// The fee is taken here and not given back after a defeat, while the day's entry is counted only
// with a victory, in StageExit::AnswerOffline.
void NetEnterBattle::DoRequestOffline()
{
    const StageDef& stage = StageDB::Get().GetDef(param.sheetId);
    CheckEntries(stage, 1);
    PayEntranceFee(*result.changed, stage, 1);
    OfflineBook::Get().enteredStage = stage.id;
    // Only announces boxes; the loot itself is granted at the exit. Rarity 1 gives box 0, 2 gives
    // 1, and 3 or more gives 2.
    for (const int itemId : stage.rewItemID)    // whoever carries them
        result.dropItems.push_back({.boxType = std::clamp(ItemDB::Get().GetDef(itemId).rarity - 1, 0, 2)});
}

void StageExit::AnswerOffline(const ExitStageParam& param, StageId stageId, ExitStageResult& result)
{
    const auto before = IWorldManager::Get().GetStage(stageId);
    OfflineBook::Get().enteredStage = 0;
    KeepState(result, *before);
    // Without a victory the answer is the unchanged state.
    if (param.clearPoint == -1 || stageId == StageId::Invalid)
        return;
    result.clearCount++;
    // clearPoint is one above the stars, so 4 means three stars. The best grade so far is kept:
    // two stars after three leave clearGrade at 3.
    result.nowClearGrade = param.clearPoint - 1;
    result.clearGrade = std::max(result.nowClearGrade, before->clearGrade);
    const StageDef& stage = StageDB::Get().GetDef(stageId);
    // The entry in defaultRewards is for show and AddPlayerExp does the booking. Only the loot
    // goes through CreateRewards below, so experience isn't granted twice.
    result.defaultRewards.emplace_back(RewardType::PlayerExp, GetPlayerExp(stage));
    UnifiedChangedUtil::AddPlayerExp(*result.changed, GetPlayerExp(stage));
    RefreshForLevels(*result.changed);
    CountEntries(result, stage, 1);
    // Passes only the stars gained over the best result: from one star to three makes 2, a repeat
    // at the same grade 0.
    AdvanceChapter(*result.changed, stage, result.clearGrade - before->clearGrade);
    if (stage.rewExp > 0)
        RewardHeroes(result, stage.rewExp * GetFestivalRate() / 100);
    std::ranges::copy(
        UnifiedChangedUtil::CreateRewards(*result.changed, GetLoot(stage)), std::back_inserter(result.defaultRewards));
}

void NetBattleSweep::DoRequestOffline()
{
    constexpr int chestId = 600050;    // a little gold for each battle
    const StageDef& stage = StageDB::Get().GetDef(param.sheetId);
    CheckEntries(stage, param.num);
    if (param.itemNo != 0)
        UnifiedChangedUtil::RemoveItem(*result.changed, param.itemNo, param.num);
    PayEntranceFee(*result.changed, stage, param.num);

    // Loot is drawn once and copied, so luck is the same for every battle of a sweep.
    std::vector<Reward> ofOneBattle = {Reward(RewardType::PlayerExp, GetPlayerExp(stage))};
    std::ranges::copy(GetLoot(stage), std::back_inserter(ofOneBattle));
    // One list for each battle, the form in which HandleResult joins and merges them.
    result.defaultRewards.assign(size_t(param.num), ofOneBattle);
    result.extRewards.assign(size_t(param.num * _rewardCntForOfflineTest), Reward(RewardType::General, 1, chestId));
    // Books the rewards of each battle and keeps what CreateRewards returns as the list to show.
    for (std::vector<Reward>& rewards : result.defaultRewards)
        rewards = UnifiedChangedUtil::CreateRewards(*result.changed, rewards);
    UnifiedChangedUtil::CreateRewards(*result.changed, result.extRewards);
    // Player experience is among the rewards above, so new levels can be known only now.
    RefreshForLevels(*result.changed);

    KeepState(result, *IWorldManager::Get().GetStage(param.sheetId));
    result.clearCount += param.num;
    CountEntries(result, stage, param.num);
}

void NetStageResetDailyLimit::DoRequestOffline()
{
    const StageDef& stage = StageDB::Get().GetDef(param.stageId);
    // With two resets allowed, the third of a day is refused, before any gems are taken.
    if (StageUtil::CalcTodayResetCnt(stage) >= MiscDB::Get().GetInitialiationCnt(stage.id))
        Refuse(ErrorCode::OverResetCount);
    UnifiedChangedUtil::ModifyGem(*result.changed, -StageUtil::GetResetPrice(stage));
    // playCountForDailyLimit stays at its default of 0, which gives back the whole day's entries.
    // HandleResult adds the fields that are missing here.
    result.lastClearTimeForDailyLimit = ClockManager::serverTime();
    result.resetCount = StageUtil::CalcTodayResetCnt(stage) + 1;
}

void NetCompleteStageAccReward::DoRequestOffline()
{
    for (int id : param.sheetId)
        Claim<StageAccRewardDB>(
            *result.changed, result.changed->stageAccRewards, IStageAccDataManager::Get().GetCurrentStageQuest(id));
}

void NetCompleteStageClearReward::DoRequestOffline()
{
    for (int id : param.sheetId)
        Claim<StageClearRewardDB>(
            *result.changed, result.changed->stageClearRewards, IStageClearDataManager::Get().GetClearStageQuest(id));
}
