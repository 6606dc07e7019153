/*
 * Plays the server's part for quest, attendance and new-day requests. The handlers read the
 * player's state from the managers, check the request, and write what changes into result.changed,
 * for quests as entries with a new state and count. In the quest handlers CompleteQuests comes
 * before the helpers for boxes and final rewards, because these work from the entries it has left
 * in changed. A quest is GOING until its goal is met, RESOLVED while its reward waits, and DONE
 * after that. The checks rely on Refuse leaving the handler at once.
 */
#include "DB/AchievementDB.h"
#include "DB/CharAchievementDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/GwarDailyQuestDB.h"
#include "DB/LostTowerAchievementDB.h"
#include "DB/MiscDB.h"
#include "DB/OpenQuestDB.h"
#include "DB/TowerQuestDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Event/EventQuestLists.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IOpenEventsManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/OfflineAttendance.h"
#include "Protocol/OfflineLadder.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineRush.h"
#include "Protocol/QuestCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

using UnifiedChangedUtil::CompleteQuests;

// ---- Quests ----

// What the completed quests of a type bring.
template<class DB> static int CountPoints(const UnifiedChanged_Quest& changes, int type)
{
    // Entries of other types are passed over, so box entries that an earlier step has added to the
    // same list bring no points.
    int points = 0;
    for (const QuestChange& completed : changes.changed)
        if (const auto& def = DB::Inst().GetDef(completed.sheetId); def.type == type)
            points += def.clearPnt;
    return points;
}

// Looks only at the first goal. With a goal of 100, a count of 99 gives GOING and 100 gives
// RESOLVED. The count itself is not capped here; a caller that wants a limit sets it before the
// call.
static QuestChange MakeProgress(const Quest& quest, int done)
{
    return {.sheetId = quest.sheetId,
        .state = IntChange{done >= quest.goals.at(0).cnt ? QuestState::RESOLVED : QuestState::GOING},
        .dones = {{.now = done}}};
}

// Of whatever paid event the quests are.
static std::vector<Reward> CompleteEventQuests(UnifiedChanged& uc, const std::vector<int>& ids)
{
    std::vector<Reward> given;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // Each event names, by member pointers, its list in PlayerStatus and its own record in the
    // changes. An event whose list is null or holds none of the ids is skipped, so its record is
    // not touched.
    eventQuests::ForEach([&](const auto& event) {
        const auto& list = player.*event.list;
        const auto isAsked = [&](const auto& quest) { return std::ranges::count(ids, quest->sheetId) > 0; };
        if (!list || std::ranges::none_of(list->quests, isAsked))
            return;
        given = CompleteQuests(uc, uc.*event.changes, list->quests, ids, [&](int sheetId) {
            const auto info = std::ranges::find(list->questInfo, sheetId, &QuestInfo::_id);
            // A quest without an entry in questInfo is completed all the same, but gives nothing.
            return info == list->questInfo.end() ? std::vector<Reward>() : info->rewards;
        });
    });
    return given;
}

void NetCrystalUseReward::DoRequestOffline() { result.basicRewards = CompleteEventQuests(*result.changed, param.sheetId); }

// Who has not bought them may look at them.
static bool IsBought(const std::vector<int>& questIds)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // An event stands in the way only if its list exists, has not been bought and holds one of the
    // ids. Ids that belong to no level event pass this test.
    return std::ranges::all_of(eventQuests::levelEvents, [&](const auto& event) {
        const auto& list = player.*event.list;
        return !list || list->buyWhether || std::ranges::none_of(list->quests, [&](const auto& quest) {
            return std::ranges::count(questIds, quest->sheetId) > 0;
        });
    });
}

void NetCompleteLevelInvestReward::DoRequestOffline()
{
    if (!IsBought(param.sheetId))
        Refuse(ErrorCode::InvalidRequest);
    CompleteEventQuests(*result.changed, param.sheetId);
}

// An exchange that was made already costs nothing more, and gives nothing.
static bool IsOpen(const std::shared_ptr<ItemExchangeQuestListStatus>& list, int sheetId)
{
    return list && std::ranges::any_of(list->quests, [=](const auto& quest) {
        return quest->sheetId == sheetId && quest->state == QuestState::RESOLVED;
    });
}

void NetExchangeItem::DoRequestOffline()
{
    // IsOpen needs the state from before the completion, so the costs are taken first. An id costs
    // something only in an event that has both its info and an open quest for it.
    for (const auto& event : eventQuests::exchangeEvents)
        for (int sheetId : param.sheetId) {
            const ExchangeQuestInfo* info = IChargingEventsManager::Get().GetItemExchangeEventInfoById(event.type, sheetId);
            if (info && IsOpen(IPlayerManager::Get().GetPlayerData().*event.list, sheetId))
                for (const Reward& cost : info->goalItems)
                    UnifiedChangedUtil::Pay(*result.changed, cost);
        }
    result.basicRewards = CompleteEventQuests(*result.changed, param.sheetId);
}

// Each box of the day or week waits for a number of points.
static void FillMissionBoxes(UnifiedChanged_Quest& changes, const Quests& quests, int missionType, int boxType)
{
    // The points are summed before the loop adds to the same list. A box at 80 of 100 that gains
    // 30 is written as 100 and RESOLVED, and the 10 left over are dropped. Boxes that are not
    // GOING stay as they are.
    const int points = CountPoints<DailyMissionDB>(changes, missionType);
    for (const auto& box : quests)
        if (points > 0 && box->state == QuestState::GOING && DailyMissionDB::Get().GetDef(box->sheetId).type == boxType)
            changes.changed.push_back(MakeProgress(*box, std::min(box->goals.at(0).done + points, box->goals.at(0).cnt)));
}

void NetMissionReward::DoRequestOffline()
{
    Quests quests = IMissionManager::Get().GetQuests();
    // The list is local, so a mission dropped here is hidden from this request only. A box dropped
    // here gains no points below.
    std::erase_if(quests, [](const auto& quest) { return !QuestUtil::IsValidQuest(*quest, 0, 0); });    // not at this hour
    result.basicRewards = CompleteQuests(*result.changed, result.changed->dailyQuests, quests, param.sheetId,
        [](int sheetId) { return FetchRewards(DailyMissionDB::Get().GetDef(sheetId).reward); });
    // Missions of type 1 fill the boxes of the day, type 102, and missions of type 2 those of the
    // week, type 103.
    FillMissionBoxes(*result.changed->dailyQuests, quests, 1, 102);
    FillMissionBoxes(*result.changed->dailyQuests, quests, 2, 103);
}

// Behind a range of points comes the next one, of the same length.
static void BeginNextRange(UnifiedChanged_Quest& changes, const Quest& completed, int points)
{
    // A range from 100 to 200 is followed by one that ends at 200 + 200 - 100 = 300. With 230
    // points the new box starts at 230 of 300 and GOING; with 320 it is RESOLVED from the start.
    const int from = AchievementDB::Get().GetDef(completed.sheetId).min, to = completed.goals.at(0).cnt, end = to + to - from;
    // The next range must have the next id. If that row is missing or is no box, the chain ends
    // here.
    const AchievementDef* next = AchievementDB::Get().FindDef(completed.sheetId + 1);
    if (next && next->type == AchievementDef::box)
        changes.add.push_back(
            std::make_shared<Quest>(next->id, points >= end ? QuestState::RESOLVED : QuestState::GOING, end, points));
}

// There is one box at a time. What is more than it waits for counts for the next.
static void FillAchievementBox(UnifiedChanged_Quest& changes, const Quests& quests)
{
    const int points = CountPoints<AchievementDB>(changes, AchievementDef::achievement);
    for (const auto& box : quests) {
        // The list can still hold boxes that are DONE; these must not gain points again.
        if (box->state == QuestState::DONE || AchievementDB::Get().GetDef(box->sheetId).type != AchievementDef::box)
            continue;
        // The new points are added before the two cases part, so a box opened in this request
        // hands on its old count and the new points together. Any other box just moves forward,
        // and may pass its goal.
        const int sum = box->goals.at(0).done + points;
        if (std::ranges::find(changes.changed, box->sheetId, &QuestChange::sheetId) != changes.changed.end())
            BeginNextRange(changes, *box, sum);
        else if (points > 0)
            changes.changed.push_back(MakeProgress(*box, sum));
    }
}

// The treasure box of the guild's towers fills again at once. Gifts that it had no room for are in the next one.
static std::vector<Reward> OpenTowerTreasure(UnifiedChanged& uc, const std::vector<int>& ids)
{
    const Quests boxes = IGuildManager::Get().GetGuildTowerAchievementInfo();
    std::vector<Reward> rewards = CompleteQuests(uc, uc.guildTowerAchievements, boxes, ids,
        [](int sheetId) { return TowerQuestDB::Get().GetDef(sheetId).questRewards(); });
    // Without a change record no box was opened, and there is nothing to fill again.
    if (uc.guildTowerAchievements)
        for (QuestChange& box : uc.guildTowerAchievements->changed) {
            // Each changed id must come from boxes, because the result of the search is used
            // directly.
            const Quest& opened = **std::ranges::find(boxes, box.sheetId, &Quest::sheetId);
            const QuestGoal& goal = opened.goals.at(0);
            // Replaces the entry that CompleteQuests has made. A box opened at 130 of 100 begins
            // again at 30 and GOING; one opened at 250 keeps 150 and is RESOLVED again at once.
            box = MakeProgress(opened, std::max(0, goal.done - goal.cnt));
        }
    return rewards;
}

void NetAchievementReward::DoRequestOffline()
{
    const Quests quests = IAchievementManager::Get().GetQuests();
    result.basicRewards = CompleteQuests(*result.changed, result.changed->achievements, quests, param.sheetId,
        [](int sheetId) { return FetchRewards(AchievementDB::Get().GetDef(sheetId).reward); });
    std::ranges::copy(OpenTowerTreasure(*result.changed, param.sheetId), std::back_inserter(result.basicRewards));
    FillAchievementBox(*result.changed->achievements, quests);
}

void NetCharAchievementReward::DoRequestOffline()
{
    result.basicRewards =
        CompleteQuests(*result.changed, result.changed->characterAchievements, IAchievementManager::Get().GetHeroQuests(),
            param.sheetId, [](int sheetId) { return FetchRewards(CharAchievementDB::Get().GetDef(sheetId).reward); });
}

void NetLostTowerCompleteAchievement::DoRequestOffline()
{
    CompleteQuests(*result.changed, result.changed->lostTowerAchievements, ILostTowerManager::Get().GetQuestList(), param.sheetId,
        [](int sheetId) { return LostTowerAchievementDB::Get().GetDef(sheetId).rewards(); });
}

// Finished missions bring points for the treasure boxes, and count for the final rewards.
static void CountOpenMissions(UnifiedChanged_Quest& changes, const Quests& quests)
{
    constexpr int pointsOfMission = 10;
    const auto typeOf = [](int sheetId) { return OpenQuestDB::Get().GetDef(sheetId).type; };
    const auto isMission = [&](int sheetId) {
        return typeOf(sheetId) != OETreasureBox::treasureBoxType && typeOf(sheetId) != OEFinalReward::finalRewardType;
    };
    // Counted before the loop adds its own entries. A treasure box or final reward taken in the
    // same request brings no points.
    const int completed = int(std::ranges::count_if(changes.changed, isMission, &QuestChange::sheetId));
    for (const auto& quest : quests)
        if (typeOf(quest->sheetId) == OETreasureBox::treasureBoxType && completed > 0) {
            const QuestGoal& goal = quest->goals.at(0);
            // Two missions add 20, so a box at 40 of 60 reaches its goal and becomes RESOLVED. The
            // count may run past the goal, unlike that of the daily boxes.
            const int done = goal.done + completed * pointsOfMission;
            // A box that is not GOING keeps the state it has in quests; only its count grows.
            const bool isReady = quest->state == QuestState::GOING && done >= goal.cnt;
            changes.changed.push_back({.sheetId = quest->sheetId,
                .state = IntChange{isReady ? int(QuestState::RESOLVED) : quest->state},
                .dones = {{.now = done}}});
        }
}

// There is one final reward: whoever has taken his gets no other.
static void CloseFinalRewards(UnifiedChanged_Quest& changes, const Quests& quests)
{
    const auto isFinal = [](int sheetId) { return OpenQuestDB::Get().GetDef(sheetId).type == OEFinalReward::finalRewardType; };
    // Nothing is closed unless this very request has taken a final reward.
    if (std::ranges::none_of(changes.changed, isFinal, &QuestChange::sheetId))
        return;
    for (const auto& quest : quests)
        if (isFinal(quest->sheetId) && quest->state != QuestState::DONE)
            changes.changed.push_back({.sheetId = quest->sheetId, .state = IntChange{QuestState::DONE}});
}

void NetCompleteOpenEvent::DoRequestOffline()
{
    const auto& status = IPlayerManager::Get().GetPlayerData().openQuestListStatus;
    // A validTime of 0 means no limit. Otherwise the event is over from the second that the server
    // time reaches it.
    if (status && status->validTime != 0 && status->validTime <= ClockManager::serverTime())
        Refuse(ErrorCode::TimeLimit);
    Quests quests = status ? status->quests : Quests();
    for (auto& quest : quests)    // the final reward is there for whoever has reached its share
        if (OpenQuestDB::Get().GetDef(quest->sheetId).type == OEFinalReward::finalRewardType && quest->state == QuestState::GOING
            && IOpenEventsManager::Get().GetFinalRewardPercent() >= OpenQuestDB::Get().GetDef(quest->sheetId).min) {
            // The list shares its quests with the player's record. A copy is changed instead, so
            // that the record stays as it is and CompleteQuests still sees the reward as RESOLVED.
            quest = std::make_shared<Quest>(*quest);
            quest->state = QuestState::RESOLVED;
        }
    CompleteQuests(*result.changed, result.changed->openQuests, quests, param.sheetId,
        [](int sheetId) { return OpenQuestDB::Get().GetDef(sheetId).rewards(); });
    CountOpenMissions(*result.changed->openQuests, quests);
    CloseFinalRewards(*result.changed->openQuests, quests);
}

// ---- Attendance ----

std::vector<AttentionRewardInfo> OfflineAttendance::MakeDays()
{
    // Day 3 gets the id 1003 and 3000 gold; day 7 gets the id 1007 and 50 gems, and so does every
    // seventh day after it with its own id.
    constexpr int firstId = 1001, daysOfWeek = 7;
    std::vector<AttentionRewardInfo> days(GameConst::attentionMaxCnt);
    for (int day = 1; AttentionRewardInfo & row : days) {
        const bool isLast = day % daysOfWeek == 0;
        row._id = firstId + day - 1;
        row.rewards = {isLast ? Reward(RewardType::General, 50, PredefinedItemId::Gem)
                              : Reward(RewardType::General, 1000 * day, PredefinedItemId::Gold)};
        day++;
    }
    return days;
}

std::vector<AttentionAccRewardInfo> OfflineAttendance::MakeSums()
{
    std::vector<AttentionAccRewardInfo> sums;
    // The ids run from 1001 to 1004 and the gems are 70, 140, 210 and 280. The ids must follow
    // each other without gaps, since NetAttentionCheckAcc adds 1 to reach the next sum.
    for (int id = 1000; const int days : {7, 14, 21, 28})
        sums.push_back({++id, days, {Reward(RewardType::General, 10 * days, PredefinedItemId::Gem)}});
    return sums;
}

std::vector<AttentionRewardBaseInfo> OfflineAttendance::MakeWelcome()
{
    constexpr int hero = 130030;
    std::vector<AttentionRewardBaseInfo> days;
    // The id is the day counted from 1, which TickBoard compares with its index + 1.
    for (int day = 1; day <= daysOfWelcome; day++)
        days.push_back({day, {Reward(RewardType::General, 30, PredefinedItemId::Gem)}});
    // On the last day the hero is put in front of the gems.
    days.back().rewards.insert(days.back().rewards.begin(), Reward(RewardType::Character, 1, hero));
    return days;
}

void NetAttentionCheck::DoRequestOffline()
{
    const IAttentionDataManager& book = IAttentionDataManager::Get();
    if (!book.IsDailyPoint())
        Refuse(ErrorCode::ERROR_ALREADY_CHECKED_DAY);
    const auto& days = book.GetDailyAttentionRewardList();
    // The number of days ticked so far is also the index of today's rewards: with 0 ticks it is
    // days[0]. Behind the end of the list the day still counts, but gives nothing.
    const int cnt = book.GetAttentionCount();
    AttentionChange& attention = result.changed->attention.emplace();
    attention.cnt = IntChange{cnt + 1};
    attention.accCnt = IntChange{book.GetAccAttentionCount() + 1};
    attention.lastCheckTime = LongChange{ClockManager::serverTime()};
    if (cnt < int(days.size()))
        result.basicRewards = UnifiedChangedUtil::CreateRewards(*result.changed, days[size_t(cnt)].rewards);
}

void NetAttentionCheckAcc::DoRequestOffline()
{
    const IAttentionDataManager& book = IAttentionDataManager::Get();
    // The done id is that of the sum to be taken next, not of the last one taken. Sums therefore
    // go strictly in order: after 1002 is taken it becomes 1003.
    if (!book.IsAccActive() || book.GetAccAttentionDoneId() != param.sheetId)
        Refuse(ErrorCode::ERROR_ALREADY_CHECKED_DAY);
    result.changed->attention.emplace().doneAcc = IntChange{param.sheetId + 1};    // behind the last one nothing is left
    for (const AttentionAccRewardInfo& reward : IAttentionDataManager::Get().GetAccmulateAttentionRewardList())
        if (reward._id == param.sheetId)
            UnifiedChangedUtil::CreateRewards(*result.changed, reward.rewards);
}

static void TickBoard(UnifiedChanged& uc, std::optional<NewUserAttentionChange>& change, NewUserAttention* board,
    const std::vector<AttentionRewardBaseInfo>& days, int index)
{
    // A negative index becomes a huge size_t, so this test covers both ends. It must come first,
    // as the lines below use board without asking again.
    if (!board || size_t(index) >= board->attentionCheck.size())
        Refuse(ErrorCode::InvalidIndex);
    // -1 marks a day that is not ticked, and cnt is the number of days open so far: with a cnt of
    // 3, the indexes 0 to 2 can be ticked.
    if (board->attentionCheck[size_t(index)] != -1 || index >= board->cnt)
        Refuse(ErrorCode::ERROR_ALREADY_CHECKED_DAY);
    board->attentionCheck[size_t(index)] = 1;    // nobody else keeps the player's record
    change.emplace().attentionCheck = IntChangeIndexed{.idx = index, .now = 1};
    for (const AttentionRewardBaseInfo& day : days)
        if (day._id == index + 1)
            UnifiedChangedUtil::CreateRewards(uc, day.rewards);
}

void NetCheckNewAttention::DoRequestOffline()
{
    TickBoard(*result.changed, result.changed->newUserAttention, IPlayerManager::Get().GetPlayerData().newUserAttention.get(),
        IAttentionDataManager::Get().GetNewUsrAttentionRewardList(), param.index);
}

void NetCheckComebackAttention::DoRequestOffline()
{
    TickBoard(*result.changed, result.changed->comebackAttention, IPlayerManager::Get().GetPlayerData().comebackAttention.get(),
        IAttentionDataManager::Get().GetComebackUsrAttentionRewardList(), param.index);
}

// ---- New days ----

static bool IsWeekly(int missionId)
{
    const int type = DailyMissionDB::Get().GetDef(missionId).type;
    return type == 2 || type == 103;
}

// Weeks begin on Monday; day 0 was a Thursday.
static int GetWeekNo(int dayNo) { return (dayNo + 3) / 7; }

// Missions of this type need no progress: BeginMissions makes them RESOLVED right away.
static constexpr int subscriptionType = 3;

static void BeginMissions(UnifiedChanged& uc, int oldDayNo, int dayNo)
{
    uc.dailyQuestDayNo = IntChange{dayNo};
    // A new record takes the place of any earlier one, so this has to run before other steps that
    // add to uc.dailyQuests.
    uc.dailyQuests = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& mission : IMissionManager::Get().GetQuests()) {
        // Day 3, a Sunday, has week number 0 and day 4, a Monday, has 1, so a reset between them
        // begins the weekly missions too. Within a week they get no entry and keep their progress.
        if (IsWeekly(mission->sheetId) && GetWeekNo(oldDayNo) == GetWeekNo(dayNo))
            continue;
        const DailyMissionDef& def = DailyMissionDB::Get().GetDef(mission->sheetId);
        const bool onlyWaits = def.beginTimeOfDay() != -1 || def.type == subscriptionType;    // for its hour, or to be paid out
        // A mission that only waits also gets its full count, so that state and progress agree.
        uc.dailyQuests->changed.push_back({.sheetId = mission->sheetId,
            .state = IntChange{onlyWaits ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.now = onlyWaits ? mission->goals.at(0).cnt : 0}}});
    }
}

static void BeginWarMissions(UnifiedChanged& uc, int dayNo)
{
    constexpr int boxOfWeek = 103;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    uc.gwarDailyQuestDayNo = IntChange{dayNo};
    uc.gwarDailyQuests = std::make_shared<UnifiedChanged_Quest>();
    // The old day is taken from the player's data, as uc already holds the new one.
    const bool isNewWeek = GetWeekNo(player.gwarDailyQuestDayNo) != GetWeekNo(dayNo);
    // Boxes of the week are left out until the week number changes; the other war missions begin
    // again at each reset.
    for (const auto& mission : IGuildwarSeasonManager::Get().GetGwarMissonQuests())
        if (isNewWeek || GwarDailyQuestDB::Get().GetDef(mission->sheetId).type != boxOfWeek)
            uc.gwarDailyQuests->changed.push_back(
                {.sheetId = mission->sheetId, .state = IntChange{QuestState::GOING}, .dones = {{.now = 0}}});
}

// What the player has earned with his last book and not taken.
static void SendSumsOfAttendance()
{
    const IAttentionDataManager& book = IAttentionDataManager::Get();
    std::vector<std::vector<Reward>> left;
    // Picks the sums from the next one due onward whose days are reached. With the sums of
    // MakeSums, a done id of 1002 and 21 days counted, those for 14 and 21 days are sent: the
    // first is taken already, and 28 days are not reached.
    for (const AttentionAccRewardInfo& sum : book.GetAccmulateAttentionRewardList())
        if (sum._id >= book.GetAccAttentionDoneId() && sum.cnt <= book.GetAccAttentionCount())
            left.push_back(sum.rewards);
    // All that is left goes into one mail, and no mail is sent when there is nothing.
    if (!left.empty())
        OfflineMails::Send("견본우편_출석부", RewardUtil::MergeRewards(left));
}

void NetDailyReset::DoRequestOffline()
{
    const ClockManager& clock = ClockManager::Get();
    const MiscDB& misc = MiscDB::Get();
    UnifiedChanged& uc = *result.changed;
    if (protocolId == RestUri2::DailyResetDailyQuest) {
        BeginMissions(uc, IPlayerManager::Get().GetPlayerData().dailyQuestDayNo, clock.GetDayNo(misc.resetDailyLimitHour()));
        OfflineEvents::EndSubscriptions(uc);
        OfflineRush::EndDay();
        OfflineLadder::EndDay();
    } else if (protocolId == RestUri2::DailyResetGwarDailyQuest) {
        // The war's day comes from another clock method and hour than the missions' day, so the
        // two need not change together.
        BeginWarMissions(uc, clock.GetDayNo_WithKor(misc.resetGwarDailyQuestHour()));
    } else if (protocolId == RestUri2::DailyResetArena) {
        uc.entranceFeeDayNo = IntChange{clock.GetDayNo(misc.resetArenaHour())};
        // Arena energy starts full, counted from the present server time.
        uc.entranceFeeStorage =
            EntranceFeeStorageStatus(EntranceFeeType::Arena, {misc.maxArenaEnergy(), ClockManager::serverTime()});
        uc.arenaChargeCnt = uc.raidChargeCnt = IntTimed{0, ClockManager::serverTime()};
        uc.arenaDailyQuests = std::make_shared<UnifiedChanged_Quest>();
        for (const auto& quest : IArenaDataManager::Get().GetJoinRewards())
            uc.arenaDailyQuests->changed.push_back(
                {.sheetId = quest->sheetId, .state = IntChange{QuestState::GOING}, .dones = {{.idx = 0, .now = 0}}});
    } else if (protocolId == RestUri2::DailyResetGuild) {    // this one begins a new attendance book
        // The mail is made from the counts of the old book, so it must be sent while the book
        // still has them.
        SendSumsOfAttendance();
        AttentionChange& attention = uc.attention.emplace();
        attention.cnt = attention.accCnt = IntChange{0};
        const auto& rewards = IAttentionDataManager::Get().GetAccmulateAttentionRewardList();
        // The next sum due is the first of the list again, or 0 if the list is empty.
        attention.doneAcc = IntChange{rewards.empty() ? 0 : rewards[0]._id};
    }
}
