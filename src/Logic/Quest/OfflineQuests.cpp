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
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"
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

    int CountClears()
    {
        const auto& status = IPlayerManager::Get().GetPlayerData().stageListStatus;
        int clears = 0;
        if (status)
            for (const auto& stage : status->stages)
                clears += stage->clearCount;
        return clears;
    }
    int CountHeroes() { return ICharacterManager::Get().GetCharacterCnt(); }
    // A tutorial shows the first summon with a hero of its own.
    bool HasGivenHero(const std::string& savedTutorial)
    {
        const TutorialRewardsDef* gift = TutorialRewardsDB::Get().FindDef(std::atoi(savedTutorial.c_str() + 1));    // "E107"
        return gift && std::ranges::count(gift->rewards(), int(RewardType::Character), &Reward::type) > 0;
    }
    int CountSummons()
    {
        int summons = int(std::ranges::count_if(IPlayerManager::Get().GetPlayerData().savedTutorials, HasGivenHero));
        for (const auto& status : IPlayerManager::Get().GetPlayerData().productStatusesInSummonShop)
            summons += status->boughtCountTotal * (std::ranges::count(ILotteryManager::_tenthList, status->productId) ? 10 : 1);
        return summons;
    }
    int CountLevels() { return IPlayerManager::Get().GetPlayerData().lv; }
    constexpr int plenty = 1'000'000'000;    // what is spent shows in what is left
    int CountSpentCrystals() { return plenty - IPlayerManager::Get().GetPlayerData().ruby; }
    int CountSpentGold() { return plenty - IPlayerManager::Get().GetPlayerData().gold; }
    int CountSkillLevels()
    {
        int levels = 0;
        for (const auto& hero : ICharacterManager::Get().GetCharacterList())
            levels = std::accumulate(hero->skillLvs.begin(), hero->skillLvs.end(), levels);
        return levels;
    }
    int CountGearLevels()
    {
        int levels = 0;
        for (const auto& gear : IItemManager::Get().GetItems(ItemType::Gear))
            levels += gear->lv;
        return levels;
    }
}

OfflineQuests::OfflineQuests()
{
    using enum CashEventType;
    const std::vector festivals{AttainmentReward0, AttainmentReward1, AttainmentReward5, AttainmentReward6, AttainmentReward7,
        AttainmentReward8, AttainmentReward9, AttainmentReward10};
    _counters = {
        {&CountClears, {201000, 202010, 203000}, festivals, ShortcutIndexer::worldMap},
        {&CountSummons, {203010}, {ItemAcquisition}, ShortcutIndexer::summonTab},
        {&CountLevels, {}, {LevelInvest}},
        {&CountSpentCrystals, {}, {CrystalUsed}},
        {&CountSpentGold, {}, {ItemUsed}},
        {&CountSkillLevels, {202020}, {}, ShortcutIndexer::skill},
        {&CountGearLevels, {201010}, {}, ShortcutIndexer::reinforcement},
    };
}

void OfflineQuests::OnEverySeconds()
{
    if (!FrontInfo::_offlineTest())
        return;
    ContentResetUtil::CheckDailyMissionReset([](bool) {});    // what he does from now on counts for the new day
    ContentResetUtil::CheckGwarDailyMissionReset([](bool) {});
    ContentResetUtil::CheckDailyAttentionBookReset([](bool) {});
    for (Counter& counter : _counters) {
        const int count = counter.count(), before = std::exchange(counter.last, count);
        if (before >= 0 && count > before)
            Advance(counter, count - before);
    }
    LookAtHeroes();
    LookAtOpenEvent();
}

static void AddProgress(UnifiedChanged_Quest& changes, const Quest& quest, int count)
{
    const QuestGoal& goal = quest.goals.at(0);
    const int done = std::min(count, goal.cnt);
    if (done != goal.done)
        changes.changed.push_back({.sheetId = quest.sheetId,
            .state = IntChange{done == goal.cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.now = done}}});
}

using ChangedQuests = std::shared_ptr<UnifiedChanged_Quest>;
static void Apply(ChangedQuests UnifiedChanged::*list, ChangedQuests changes)
{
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

void OfflineQuests::Advance(const Counter& counter, int times)
{
    Quests missions = IMissionManager::Get().GetQuests(), achievements = IAchievementManager::Get().GetQuests();
    std::erase_if(missions, [&](const auto& quest) { return std::ranges::count(counter.missions, quest->sheetId) == 0; });
    std::erase_if(achievements, [&](const auto& quest) { return counter.place == 0 || GetPlace(*quest) != counter.place; });
    Apply(&UnifiedChanged::dailyQuests, MakeChanges(missions, times));
    Apply(&UnifiedChanged::achievements, MakeChanges(achievements, times));
    if (const auto quest = ITerritoryQuestsManager::Get().GetTopQuest(); quest && counter.count == &CountClears)
        Apply(&UnifiedChanged::buildingQuests, MakeChanges({quest}, times));
    eventQuests::ForEach([&](const auto& event) {
        const auto& list = IPlayerManager::Get().GetPlayerData().*event.list;
        if (list && std::ranges::count(counter.events, event.type) > 0)
            Apply(event.changes, MakeChanges(list->quests, times));
    });
    GameStatusData::Save();
}

// A hero's missions ask for its stars.
void OfflineQuests::LookAtHeroes()
{
    auto changes = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IAchievementManager::Get().GetHeroQuests()) {
        const CharAchievementDef* def = CharAchievementDB::Get().FindDef(quest->sheetId);
        const auto hero = def ? ICharacterManager::Get().FindCharacterRegardlessRarity(def->charId) : nullptr;
        if (hero && quest->state == QuestState::GOING)
            AddProgress(*changes, *quest, CharacterDB::Get().GetDef(hero->charId).rarity + 1);
    }
    Apply(&UnifiedChanged::characterAchievements, changes);
}

// The missions of the opening event ask for totals: one function for each type of mission.
void OfflineQuests::LookAtOpenEvent()
{
    static constexpr int (*counts[])() = {[] { return IPlayerManager::Get().GetPlayerData().lv + 1; }, &CountClears, &CountHeroes,
        [] {
            int promotions = 0;
            for (const auto& hero : ICharacterManager::Get().GetCharacterList())
                promotions += hero->grade;
            return promotions;
        },
        &CountGearLevels};
    const auto& event = IPlayerManager::Get().GetPlayerData().openQuestListStatus;
    auto changes = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : event ? event->quests : Quests()) {
        const OpenEventDef* def = OpenQuestDB::Get().FindDef(quest->sheetId);
        if (def && quest->state == QuestState::GOING && def->type >= 1 && def->type <= int(std::size(counts)))
            AddProgress(*changes, *quest, counts[def->type - 1]());
    }
    Apply(&UnifiedChanged::openQuests, changes);
}
