#include "Logic/Quest/AchievementManager.h"

#include "DB/CharAchievementDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IRedMarkManagers.h"

DATA_MANAGER(AchievementManager)

// The achievements of a new player without a server.
static std::shared_ptr<QuestListStatus> MakeSampleAchievements()
{
    using namespace QuestState;
    static const Quest samples[] = {{100100, DONE, 1, 1}, {100200, GOING, 2, 1}, {100300, RESOLVED, 3, 3},
        {100400, RESOLVED, 4, 4}, {100500, RESOLVED, 5, 5}, {100600, GOING, 6, 3}, {100700, GOING, 7, 1}, {100800, GOING, 8, 3},
        {100900, GOING, 9, 3}, {199000, GOING, 100, 20}};
    auto status = std::make_shared<QuestListStatus>();
    for (const Quest& sample : samples)
        status->quests.push_back(std::make_shared<Quest>(sample));
    return status;
}

static std::shared_ptr<QuestListStatus> MakeHeroAchievements()
{
    auto status = std::make_shared<QuestListStatus>();
    for (const CharAchievementDef* def : CharAchievementDB::Get().GetAllDefs())
        status->quests.push_back(std::make_shared<Quest>(def->id, QuestState::GOING, def->min, 0));
    return status;
}

// A saved game may be older than what the missions ask for now.
static void RenewGoals(const QuestListStatus& heroStatus)
{
    for (const auto& quest : heroStatus.quests) {
        const CharAchievementDef* def = CharAchievementDB::Get().FindDef(quest->sheetId);
        if (def && quest->state == QuestState::GOING && quest->goals.at(0).cnt != def->min)
            quest->goals = {{def->min, 0}};
    }
}

void AchievementManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (!status->achievementListStatus && FrontInfo::_offlineTest())
        status->achievementListStatus = MakeSampleAchievements();
    if (!status->characterAchievementListStatus && FrontInfo::_offlineTest())
        status->characterAchievementListStatus = MakeHeroAchievements();
    if (FrontInfo::_offlineTest())
        RenewGoals(*status->characterAchievementListStatus);
    if (status->achievementListStatus) {
        _status = status->achievementListStatus;
        UpdateRedMark();
    }
    if (status->characterAchievementListStatus) {
        _heroStatus = status->characterAchievementListStatus;
        UpdateHeroRedMark();
    }
}

static void Apply(Quests& quests, const UnifiedChanged_Quest& changed)
{
    QuestUtil::ModifyQuestList(quests, changed);
    LogicEvents::onQuestModified();
}

void AchievementManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (changed.achievements) {
        Apply(_status->quests, *changed.achievements);
        UpdateRedMark();
    }
    if (changed.characterAchievements)
        Apply(_heroStatus->quests, *changed.characterAchievements);
    if (changed.characterAchievements || changed.addItems)    // new soulstones may summon the hero of one
        UpdateHeroRedMark();
}

Quests AchievementManager::GetQuests() const { return QuestUtil::FilterOutSuspendQuests(_status->quests); }
Quests AchievementManager::GetHeroQuests() const { return QuestUtil::FilterOutSuspendQuests(_heroStatus->quests); }

void AchievementManager::UpdateRedMark() const
{
    IQuestRedMarkManager::Get().UpdateRedmark(RedMarkIndex::quest_achievement, _status->quests);
}

void AchievementManager::UpdateHeroRedMark() const
{
    IQuestRedMarkManager::Get().UpdateRedmark(RedMarkIndex::quest_charAchievement, _heroStatus->quests);
}
