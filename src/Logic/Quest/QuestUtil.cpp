/*
 * Helpers for quest lists that the caller owns; they keep no state of their own. Quests are
 * matched by sheetId and held through pointers, so a filtered copy still shares them, and a state
 * or sortingOrder written through one list shows in the other. ModifyQuestList brings a reply's
 * changes in, the checks for waiting rewards may also weigh the time of day, and the rest sorts
 * lists or joins quests of the home with their definitions.
 */
#include "Logic/Quest/QuestUtil.h"

#include "DB/BuildingQuestDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/ShortcutDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Quest/MissionTimes.h"
#include "Ports/ITerritoryQuestsManager.h"

#include <algorithm>
#include <cmath>
#include <tuple>

static auto Find(const Quests& quests, int sheetId) { return std::ranges::find(quests, sheetId, &Quest::sheetId); }

// ---- Changes ----

static bool AddQuests(Quests& quests, const Quests& added)
{
    const size_t before = quests.size();
    // A quest already held stays as it is. The list grows during the loop, so a duplicate within
    // added is dropped too.
    for (const auto& quest : added)
        if (Find(quests, quest->sheetId) == quests.end())
            quests.push_back(quest);
    return quests.size() != before;
}

static bool RemoveQuests(Quests& quests, const Quests& removed)
{
    const size_t before = quests.size();
    for (const auto& quest : removed)
        if (const auto held = Find(quests, quest->sheetId); held != quests.end())
            quests.erase(held);
    return quests.size() != before;
}

static bool ChangeQuests(Quests& quests, const std::vector<QuestChange>& changes)
{
    bool isAnyThere = false;
    for (const QuestChange& change : changes) {
        const auto held = Find(quests, change.sheetId);
        if (held == quests.end())
            continue;
        // Being in the list is enough for a true result, even if the change brings the value the
        // quest already has.
        isAnyThere = true;
        Quest& quest = **held;
        if (change.state)
            quest.state = change.state->now;
        if (quest.goals.empty())
            continue;
        // Progress takes the last entry, the target below takes the first: dones of 3, 4, 5 leave
        // done at 5.
        if (!change.dones.empty())
            quest.goals[0].done = change.dones.back().now;
        if (!change.cnts.empty())
            quest.goals[0].cnt = change.cnts.front().now;
    }
    return isAnyThere;
}

bool QuestUtil::ModifyQuestList(Quests& quests, const UnifiedChanged_Quest& changed)
{
    // All three run before their results are combined, since || would skip the later ones. The
    // order lets one reply change a quest that it has just added.
    const bool hasAdded = AddQuests(quests, changed.add), hasRemoved = RemoveQuests(quests, changed.remove),
               hasChanged = ChangeQuests(quests, changed.changed);
    return hasAdded || hasRemoved || hasChanged;
}

Quests QuestUtil::FilterOutSuspendQuests(const Quests& quests)
{
    Quests others = quests;
    std::erase_if(others, [](const auto& quest) { return quest->state == QuestState::SUSPEND; });
    return others;
}

// ---- Rewards that wait ----

bool QuestUtil::ContainsResolvedQuests(const Quests& quests, bool checkTimeRange, int type0, int type1)
{
    return std::ranges::any_of(quests, [&](const auto& quest) {
        return quest->state == QuestState::RESOLVED && (!checkTimeRange || IsValidQuest(*quest, type0, type1));
    });
}

TimeSpan QuestUtil::GetTimeOfMissions()
{
    const int64_t now = ClockManager::serverTime();
    const DateTime there =
        FrontInfo::_offlineTest() ? DateUtil::TimestampToLocalDateTimeForOffline(now) : DateUtil::TimestampToServerDateTime(now);
    return there.GetTimeOfDay();
}

bool QuestUtil::IsValidQuest(const Quest& mission, int type0, int type1)
{
    const DailyMissionDef* const known = DailyMissionDB::Get().FindDef(mission.sheetId);
    if (!known)
        return false;    // a newer server's
    const DailyMissionDef& def = *known;
    // The types filter only when both are given; a single 0 lets missions of any type through.
    if (type0 != 0 && type1 != 0 && def.type != type0 && def.type != type1)
        return false;
    if (def.beginTimeOfDay() == -1)
        return true;
    const int64_t timeOfDay = GetTimeOfMissions().GetTotalMilliseconds();
    // The end is exclusive: a window from 43,200,000 to 50,400,000 ms takes in 12:00 sharp but not
    // 14:00 sharp.
    return timeOfDay >= def.beginTimeOfDay() && timeOfDay < def.endTimeOfDay();
}

// ---- Orders ----

QuestUtil::QuestSortingOrder QuestUtil::QuestState2SortingOrder(int state)
{
    // Indexed by the state's number, so the entries must keep the order of those numbers: state 3
    // gives OESO_Resolved, state 5 gives OESO_Unknown.
    static constexpr QuestSortingOrder orders[] = {OESO_New, OESO_Going, OESO_Suspend, OESO_Resolved, OESO_Done};
    return state >= 0 && state < int(std::size(orders)) ? orders[state] : OESO_Unknown;
}

void QuestUtil::Sort(Quests& quests)
{
    // Negating turns the highest rank into the smallest key: Resolved (-5) comes first, Done (-1)
    // after the other known states, Unknown (+1) last.
    std::ranges::stable_sort(
        quests, {}, [](const auto& quest) { return std::pair(-QuestState2SortingOrder(quest->state), quest->sheetId); });
}

void QuestUtil::SortBy_MissionDone_And_SeqNo(Quests& quests)
{
    const auto rank = [](const Quest& quest) {
        const QuestGoal goal = quest.goals.empty() ? QuestGoal() : quest.goals[0];
        return quest.state == QuestState::DONE ? 0 : goal.cnt == goal.done ? 2 : 1;
    };
    // Relies on the sortingOrder the quests already carry, which SortBy_MissionDone_SheedID
    // overwrites.
    std::ranges::stable_sort(quests, {}, [&](const auto& quest) { return std::pair(-rank(*quest), quest->sortingOrder); });
}

void QuestUtil::SortBy_MissionDone_SheedID(Quests& quests, bool isAscending)
{
    for (const auto& quest : quests) {
        // The bases lie 100 million apart, so ids below that never mix the groups. The sort is
        // descending: ascending, resolved ids 1200 and 1300 get 899,998,800 and 899,998,700, which
        // puts 1200 first.
        const int base = quest->state == QuestState::RESOLVED ? 900'000'000
            : quest->state == QuestState::GOING               ? 800'000'000
                                                              : 700'000'000;
        quest->sortingOrder = isAscending ? base - quest->sheetId : base + quest->sheetId;
    }
    std::ranges::stable_sort(quests, std::greater(), [](const auto& quest) { return quest->sortingOrder; });
}

std::string QuestUtil::FormatQuestTextWithGoalArgs(std::string source, const Quest& quest)
{
    static constexpr std::string_view place = "【a】";
    if (quest.goals.empty())
        return source;
    const std::string cnt = std::to_string(quest.goals[0].cnt);
    // The search goes on behind the inserted number, so text already replaced is not scanned
    // again.
    for (size_t at = 0; (at = source.find(place, at)) != std::string::npos; at += cnt.size())
        source.replace(at, place.size(), cnt);
    return source;
}

// ---- Quests of the home ----

static bool LeadsToBattle(int shortCut)
{
    using namespace ShortcutIndexer;
    static constexpr std::pair<int, int> ranges[] = {{worldMap, bossDungeon}, {CHALLENGE_DUNGEON_FIRST, CHALLENGE_DUNGEON_LAST},
        {DAILY_DUNGEON_FIRST, DAILY_DUNGEON_LAST}, {chapter1, maxEnterableStage}};
    // Both ends of a range belong to it. A shortcut without a definition counts as battle as well.
    return std::ranges::any_of(ranges, [&](auto range) { return shortCut >= range.first && shortCut <= range.second; })
        || !ShortcutDB::Get().FindDef(shortCut);
}

std::optional<QuestUtil::TerritoryQuest> QuestUtil::FindTerritoryQuestForBattle()
{
    const auto quest = ITerritoryQuestsManager::Get().FindQuest([](const Quest& quest) { return quest.state >= 0; });
    const BuildingQuestDef* def = quest ? BuildingQuestDB::Get().FindDef(quest->sheetId) : nullptr;
    if (!def || !LeadsToBattle(def->shortCut))
        return {};
    return TerritoryQuest{quest, def};
}

std::optional<TerritoryQuestPopUpUiParam> QuestUtil::GetTerritoryQuestPopUpUiParam()
{
    const auto quest = ITerritoryQuestsManager::Get().GetTopQuest();
    if (!quest)
        return {};
    TerritoryQuestPopUpUiParam param;
    param.sheetId = quest->sheetId;
    param.questState = quest->state;
    if (!quest->goals.empty()) {
        param.done = quest->goals[0].done;
        param.cnt = quest->goals[0].cnt;
    }
    // Without a definition the caller still gets the state and progress, with texts, shortcut and
    // rewards at their defaults.
    if (const BuildingQuestDef* def = BuildingQuestDB::Get().FindDef(quest->sheetId)) {
        param.shortCut = def->shortCut;
        param.title = def->title;
        param.subtitle = def->subtitle;
        param.description = def->desc;
        param.rewards = def->rewards();
    }
    return param;
}

// Each whole step towards the goal takes off its share of the price.
int QuestUtil::GetResolveCost(const BuildingQuestDef& def, const QuestGoal& goal)
{
    const std::vector<int> price = def.resolveCash.value_or(std::vector<int>());
    // Both values are divisors below: price[1] is the number of steps, and a goal of 0 would make
    // the step size 0. The fallback is the full price.
    if (price.size() < 2 || price[1] < 1 || goal.cnt < 1) {
        QvDebug::Error(Format("The quest {0} has no steps for its price: {1} to do.", def.id, goal.cnt));
        return price.empty() ? 0 : price[0];
    }
    // With a price of 100 in 4 steps and 6 of 10 done, a step is 2.5 long, 2 whole steps are
    // behind the player and the cost is 100 - 50 = 50.
    const float stepSize = float(goal.cnt) / float(price[1]), steps = std::floor(float(goal.done) / stepSize);
    const int cost = price[0] - int(std::floor(float(price[0]) * steps / float(price[1])));
    if (cost < 0)
        QvDebug::Error(Format("The quest {0} would cost {1}.", def.id, cost));
    return std::max(cost, 0);
}

std::shared_ptr<Quest> QuestUtil::MakeTerritoryQuestAfter(int sheetId)
{
    const BuildingQuestDef* next = nullptr;
    // Looks through all definitions for the smallest id above sheetId, so neither their order nor
    // gaps matter: of 1, 2 and 5, the one after 2 is 5.
    for (const BuildingQuestDef* def : BuildingQuestDB::Get().GetAllDefs())
        if (def->id > sheetId && (!next || def->id < next->id))
            next = def;
    return next ? std::make_shared<Quest>(next->id, QuestState::NEW, next->min, 0) : nullptr;
}
