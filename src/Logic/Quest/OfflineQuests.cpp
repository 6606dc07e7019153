/*
 * Moves quests forward in a game without a server. Every second it compares running totals, such
 * as clears or paid gold, with those of the second before, and Advance adds the growth to the
 * quests that belong to that counter. Quests that ask for a state, such as level or stars, are
 * instead set to the present total by the LookAt methods. Both ways gather changes in an
 * UnifiedChanged and send them through NetLogic as a default result, so the lists are not written
 * here directly.
 */
#include "Logic/Quest/OfflineQuests.h"

#include "DB/AchievementDB.h"
#include "DB/CharAchievementDB.h"
#include "DB/CharacterDB.h"
#include "DB/OpenQuestDB.h"
#include "DB/ShortcutDB.h"
#include "DB/TutorialRewardsDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Event/EventQuestLists.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITerritoryQuestsManager.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>
#include <utility>

DATA_MANAGER(OfflineQuests)

namespace {
    // What a quest asks for shows in what the player has. These count it.

    int64_t CountClears()
    {
        const auto& status = IPlayerManager::Get().GetPlayerData().stageListStatus;
        int clears = 0;
        if (status)
            for (const auto& stage : status->stages)
                clears += stage->clearCount;
        return clears;
    }
    int64_t CountHeroes() { return ICharacterManager::Get().GetCharacterCnt(); }
    // A tutorial shows the first summon with a hero of its own.
    bool HasGivenHero(const std::string& savedTutorial)
    {
        // Skips the leading letter, so "E107" looks up row 107. A number without a row counts as
        // no hero.
        const TutorialRewardsDef* gift = TutorialRewardsDB::Get().FindDef(std::atoi(savedTutorial.c_str() + 1));    // "E107"
        return gift && std::ranges::count(gift->rewards(), int(RewardType::Character), &Reward::type) > 0;
    }
    int64_t CountSummons()
    {
        // Each saved tutorial adds at most one summon, even if its row gives several heroes.
        return OfflineBook::Get().deeds.summons
            + std::ranges::count_if(IPlayerManager::Get().GetPlayerData().savedTutorials, HasGivenHero);
    }
    int64_t CountPaidCrystals() { return OfflineBook::Get().deeds.paidCrystals; }
    int64_t CountPaidGold() { return OfflineBook::Get().deeds.paidGold; }
    int64_t CountSkillLevels()
    {
        int levels = 0;
        for (const auto& hero : ICharacterManager::Get().GetCharacterList())
            levels = std::accumulate(hero->skillLvs.begin(), hero->skillLvs.end(), levels);
        return levels;
    }
    int64_t CountGearLevels()
    {
        int levels = 0;
        for (const auto& gear : IItemManager::Get().GetItems(ItemType::Gear))
            levels += gear->lv;
        return levels;
    }
}

OfflineQuests::OfflineQuests()
{
    constexpr int gearLevelsType = 5;    // of OpenQuestDB
    using enum CashEventType;
    const std::vector festivals{AttainmentReward0, AttainmentReward1, AttainmentReward5, AttainmentReward6, AttainmentReward7,
        AttainmentReward8, AttainmentReward9, AttainmentReward10};
    // Each row names the function that counts, the daily and weekly missions, the events, the
    // place that achievements lead to, and the type of opening quest. The position of a row is
    // also its index in deeds.counted, so a row put in between would be compared with another
    // counter's total; new ones belong at the end.
    _counters = {
        {&CountClears, {201000, 202010, 203000}, festivals, ShortcutIndexer::worldMap},
        {&CountSummons, {203010}, {ItemAcquisition}, ShortcutIndexer::summonTab},
        {&CountPaidCrystals, {}, {CrystalUsed}},
        {&CountPaidGold, {}, {ItemUsed}},
        {&CountSkillLevels, {202020}, {}, ShortcutIndexer::skill},
        {&CountGearLevels, {201010}, {}, ShortcutIndexer::reinforcement, gearLevelsType},
    };
}

void OfflineQuests::OnEverySeconds()
{
    if (!FrontInfo::_offlineTest())
        return;
    ContentResetUtil::CheckDailyMissionReset([](bool) {});    // what he does from now on counts for the new day
    ContentResetUtil::CheckGwarDailyMissionReset([](bool) {});
    ContentResetUtil::CheckDailyAttentionBookReset([](bool) {});
    constexpr int64_t notCounted = -1;
    std::vector<int64_t>& counted = OfflineBook::Get().deeds.counted;
    // Counters without an earlier total get -1. Their first total is only noted, so what the
    // player had before does not count as progress.
    counted.resize(_counters.size(), notCounted);
    for (size_t i = 0; i < _counters.size(); i++) {
        // The new total is noted even when it fell. Totals of 12, 14, 10 and 11 advance by 2, then
        // not at all, then by 1.
        const int64_t count = _counters[i].count(), before = std::exchange(counted[i], count);
        if (before != notCounted && count > before)
            Advance(_counters[i], int(count - before));
    }
    LookAtLevel();
    LookAtHeroes();
    LookAtOpenEvent();
}

static void AddProgress(UnifiedChanged_Quest& changes, const Quest& quest, int count)
{
    const QuestGoal& goal = quest.goals.at(0);
    // Anything beyond the goal is cut off: with a goal of 5 and 3 done, a count of 7 gives 5 done
    // and RESOLVED.
    const int done = std::min(count, goal.cnt);
    // An unchanged count adds nothing. The LookAt methods rely on this, as they pass the same
    // totals every second.
    if (done != goal.done)
        changes.changed.push_back({.sheetId = quest.sheetId,
            .state = IntChange{done == goal.cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.now = done}}});
}

using ChangedQuests = std::shared_ptr<UnifiedChanged_Quest>;
// The member pointer chooses which list of UnifiedChanged is filled, so one function serves all
// kinds of quests.
static void Apply(ChangedQuests UnifiedChanged::*list, ChangedQuests changes)
{
    // Without this, a result would be processed every second for nothing.
    if (changes->changed.empty())
        return;
    DefaultResult result;
    result.changed = std::make_shared<UnifiedChanged>();
    result.changed.get()->*list = std::move(changes);
    NetLogic::DoProcessDefaultResult({}, result);
}

static std::shared_ptr<UnifiedChanged_Quest> MakeChanges(const Quests& quests, int times)
{
    auto changes = std::make_shared<UnifiedChanged_Quest>();
    // Resolved quests and those in other states gain no more progress.
    for (const auto& quest : quests)
        if (quest->state == QuestState::GOING)
            AddProgress(*changes, *quest, quest->goals.at(0).done + times);
    return changes;
}

// Where an achievement sends the player. 0: nowhere.
static int GetPlace(const Quest& achievement)
{
    const AchievementDef* def = AchievementDB::Get().FindDef(achievement.sheetId);
    const ShortcutDef* way = def ? ShortcutDB::Get().FindDef(def->shortCut) : nullptr;
    return way ? way->shortcutId : 0;
}

static int GetOpenType(const Quest& quest)
{
    const OpenEventDef* def = OpenQuestDB::Get().FindDef(quest.sheetId);
    return def ? def->type : 0;
}

void OfflineQuests::Advance(const Counter& counter, int times)
{
    // Both getters return lists of their own, so the erasing below leaves the managers' lists
    // whole.
    Quests missions = IMissionManager::Get().GetQuests(), achievements = IAchievementManager::Get().GetQuests();
    std::erase_if(missions, [&](const auto& quest) { return std::ranges::count(counter.missions, quest->sheetId) == 0; });
    // Place 0 must be ruled out first: GetPlace also gives 0 for an achievement that leads
    // nowhere, and a counter without a place would match all of those.
    std::erase_if(achievements, [&](const auto& quest) { return counter.place == 0 || GetPlace(*quest) != counter.place; });
    Apply(&UnifiedChanged::dailyQuests, MakeChanges(missions, times));
    Apply(&UnifiedChanged::achievements, MakeChanges(achievements, times));
    if (const auto& welcome = IPlayerManager::Get().GetPlayerData().openQuestListStatus; welcome && counter.openType != 0) {
        // A copy, since erasing from the player's own list would lose his other quests.
        Quests asking = welcome->quests;
        std::erase_if(asking, [&](const auto& quest) { return GetOpenType(*quest) != counter.openType; });
        Apply(&UnifiedChanged::openQuests, MakeChanges(asking, times));
    }
    // Of the territory's quests only the top one moves, and only by clears of stages.
    if (const auto quest = ITerritoryQuestsManager::Get().GetTopQuest(); quest && counter.count == &CountClears)
        Apply(&UnifiedChanged::buildingQuests, MakeChanges({quest}, times));
    // An event moves if its list is there and the counter names its type. Its own member of
    // UnifiedChanged takes the changes.
    eventQuests::ForEach([&](const auto& event) {
        const auto& list = IPlayerManager::Get().GetPlayerData().*event.list;
        if (list && std::ranges::count(counter.events, event.type) > 0)
            Apply(event.changes, MakeChanges(list->quests, times));
    });
    GameStatusData::Save();
}

// Rewards for levels ask for the player's own.
void OfflineQuests::LookAtLevel()
{
    for (const auto& event : eventQuests::levelEvents) {
        const auto& list = IPlayerManager::Get().GetPlayerData().*event.list;
        auto changes = std::make_shared<UnifiedChanged_Quest>();
        // An event without a list is treated as an empty one, which ends in Apply doing nothing.
        for (const auto& quest : list ? list->quests : Quests())
            if (quest->state == QuestState::GOING)
                AddProgress(*changes, *quest, IPlayerManager::Get().GetPlayerData().lv + 1);
        Apply(event.changes, changes);
    }
}

// A hero's missions ask for its stars.
void OfflineQuests::LookAtHeroes()
{
    auto changes = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IAchievementManager::Get().GetHeroQuests()) {
        const CharAchievementDef* def = CharAchievementDB::Get().FindDef(quest->sheetId);
        // The search ignores rarity, so a hero is still found after its rarity has changed.
        const auto hero = def ? ICharacterManager::Get().FindCharacterRegardlessRarity(def->charId) : nullptr;
        if (hero && quest->state == QuestState::GOING)
            AddProgress(*changes, *quest, CharacterDB::Get().GetDef(hero->charId).rarity + 1);
    }
    Apply(&UnifiedChanged::characterAchievements, changes);
}

// Most missions of the opening event ask for totals: one function for each type of mission.
void OfflineQuests::LookAtOpenEvent()
{
    // The position decides: type 1 asks for the level, 2 for clears, 3 for heroes, 4 for the
    // grades of all heroes added up. The order must not change.
    static constexpr int64_t (*counts[])() = {[] { return int64_t(IPlayerManager::Get().GetPlayerData().lv + 1); }, &CountClears,
        &CountHeroes,
        [] {
            int64_t promotions = 0;
            for (const auto& hero : ICharacterManager::Get().GetCharacterList())
                promotions += hero->grade;
            return promotions;
        }};
    const auto& event = IPlayerManager::Get().GetPlayerData().openQuestListStatus;
    auto changes = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : event ? event->quests : Quests()) {
        const int type = GetOpenType(*quest);
        // Type 0, a quest without a row, has no function here. Nor has type 5, the levels of gear,
        // which Advance moves by growth instead; a fifth entry in the array would make both ways
        // act on it.
        if (quest->state == QuestState::GOING && type >= 1 && type <= int(std::size(counts)))
            AddProgress(*changes, *quest, int(counts[type - 1]()));
    }
    Apply(&UnifiedChanged::openQuests, changes);
}
