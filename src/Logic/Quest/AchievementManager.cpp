/*
 * Keeps two lists of quests, general achievements and those of heroes, and refreshes a red mark
 * for each when it changes. A player status brings the lists; without a server they are first
 * brought in line with the tables. Later changes are written into the same lists, which belong to
 * the player's record, so the record and this manager see the same progress. Callers get filtered
 * lists, not the held ones.
 */
#include "Logic/Quest/AchievementManager.h"

#include "DB/AchievementDB.h"
#include "DB/CharAchievementDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IRedMarkManagers.h"

#include <algorithm>

DATA_MANAGER(AchievementManager)

// ---- Without a server ----

// A saved game may be older than the table, or than what its row asks for now.
static void TakeOver(QuestListStatus& status, int id, int goal)
{
    const auto held = std::ranges::find(status.quests, id, &Quest::sheetId);
    // A quest at 8 of 10 whose row now asks for 5 becomes 4 of 5: it stays GOING, and one more
    // step resolves it. Quests that are no longer GOING keep their old goal.
    if (held == status.quests.end())
        status.quests.push_back(std::make_shared<Quest>(id, QuestState::GOING, goal, 0));
    else if ((*held)->state == QuestState::GOING && (*held)->goals.at(0).cnt != goal)
        (*held)->goals = {{goal, std::min((*held)->goals[0].done, goal - 1)}};    // the last step is counted anew
}

// The boxes come one after the other.
static void BeginFirstBox(QuestListStatus& status)
{
    constexpr int pointsOfABox = 100;
    const auto isBox = [](int id) {
        const AchievementDef* def = AchievementDB::Get().FindDef(id);
        return def && def->type == AchievementDef::box;
    };
    // A box in any state counts, so a finished one does not bring the first box back.
    if (std::ranges::any_of(status.quests, isBox, &Quest::sheetId))
        return;
    // The first box is the one whose row starts at 0 points.
    for (const AchievementDef* def : AchievementDB::Get().GetAllDefs())
        if (def->type == AchievementDef::box && def->min == 0)
            status.quests.push_back(std::make_shared<Quest>(def->id, QuestState::GOING, pointsOfABox, 0));
}

static void TakeOverTables(PlayerStatus& player)
{
    if (!player.achievementListStatus)
        player.achievementListStatus = std::make_shared<QuestListStatus>();
    for (const AchievementDef* def : AchievementDB::Get().GetAllDefs())
        if (def->type == AchievementDef::achievement)
            TakeOver(*player.achievementListStatus, def->id, def->min);
    BeginFirstBox(*player.achievementListStatus);
    if (!player.characterAchievementListStatus)
        player.characterAchievementListStatus = std::make_shared<QuestListStatus>();
    for (const CharAchievementDef* def : CharAchievementDB::Get().GetAllDefs())
        TakeOver(*player.characterAchievementListStatus, def->id, def->min);
}

// ---- What the player has ----

void AchievementManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // Must run before the lists are adopted below, since it may create them.
    if (FrontInfo::_offlineTest())
        TakeOverTables(*status);
    if (status->achievementListStatus) {
        // Shares the list instead of copying it, so changes applied later also stand in the
        // player's record. A status without the list leaves the held one in place.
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
    // The mark depends on the items too, so new items refresh it even when no hero quest changed.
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
