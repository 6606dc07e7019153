/*
 * Turns a shortcut's index into a short text: finished daily missions, entries left, or the
 * current floor. GetCountText tests the index ranges of the special and weekly dungeons first,
 * whose stages are picked from StageDB by the lobby number in their id, and then single shortcuts.
 * Nothing is kept here, so a text is as old as its call.
 */
#include "View/GUI/GuideUi/ContentCounts.h"

#include "DB/DailyMissionDB.h"
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Entity/LostTower.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Quest/QuestUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IWorldManager.h"
#include "Ports/IWorldRaidManager.h"

#include <algorithm>

static std::string CountMissions()
{
    constexpr int daily = 1;
    int all = 0, done = 0;
    for (const auto& quest : IMissionManager::Get().GetQuests()) {
        // A quest without a def is left out, as is one of another type or outside its time range.
        // If four of five quests pass and two of those are DONE, the text gets 2/4.
        const DailyMissionDef* def = DailyMissionDB::Get().FindDef(quest->sheetId);
        if (!def || def->type != daily || !QuestUtil::IsValidTimeRange(*quest))
            continue;
        all++;
        done += quest->state == QuestState::DONE;
    }
    return Tr("{0}/{1}_달성", done, all);
}

static std::vector<const StageDef*> FindStages(StageType type, int lobbyId)
{
    std::vector<const StageDef*> stages;
    // The lobby is the thousands and hundreds digits of the id: 50312 / 100 is 503, and 503 % 100
    // is lobby 3. The table's order is kept, and the callers rely on it when they take the first
    // or last match.
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if (stage->type == type && int(stage->id) / 100 % 100 == lobbyId)
            stages.push_back(stage);
    return stages;
}

static std::string CountRuns(const StageDef& stage) { return Tr("{0}회_가능", StageUtil::CountEntriesLeft(stage)); }

// The hardest level that the player has mastered.
static std::string CountSpecialDungeon(int lobbyId)
{
    const std::vector<const StageDef*> stages = FindStages(StageType::Special, lobbyId);
    if (stages.empty())
        return {};
    // Searches from the back, so the last cleared stage in table order wins. With none cleared the
    // result is rend, which must not be dereferenced, and the first stage is counted instead.
    const auto mastered = std::find_if(stages.rbegin(), stages.rend(),
        [](const StageDef* stage) { return IWorldManager::Get().IsClearedStage(StageId(stage->id)); });
    return CountRuns(mastered == stages.rend() ? *stages.front() : **mastered);
}

static std::string CountWeeklyDungeon()
{
    const int tab = QvUtil::GetWeeklyDungeonTabIdxForDay(QvUtil::DetermineWeeklyDungeonDayOfWeek());
    // Tabs count from 0 and lobbies from 1: tab 2 looks for lobby 3.
    const std::vector<const StageDef*> stages = FindStages(StageType::Weekly, tab + 1);
    if (!stages.empty())
        return CountRuns(*stages.front());
    QvDebug::Error("_InitializeWeeklyDungeon() - Logic Error.");
    return {};
}

std::string contentGuide::GetCountText(int shortcutIndex)
{
    using namespace ShortcutIndexer;
    // The lobby is the distance from challengeTower, so the shortcuts in this range must stay in
    // the order of the special lobbies.
    if (shortcutIndex >= treasureHunt && shortcutIndex <= siegeWarfare)
        return CountSpecialDungeon(shortcutIndex - challengeTower);
    if (shortcutIndex >= DAILY_DUNGEON_FIRST && shortcutIndex <= DAILY_DUNGEON_LAST)
        return CountWeeklyDungeon();
    switch (shortcutIndex) {
    case dailyMission: return CountMissions();
    case bossDungeon: return Tr("{0}회_가능", StageUtil::GetBossTicketCnt());
    case battleField: return Tr("{0}회_가능", IArenaDataManager::Get().GetEnterActiveCount());
    case raid: return Tr("{0}회_가능", IWorldRaidManager::Get().GetEnterActiveCount());
    // curFloor counts from 0: a 4 shows as B5F.
    case lostInAbyss: return Format("B{0}F", ILostTowerManager::Get().GetLostTowerStatus()->curFloor + 1);
    default: return {};
    }
}
