/*
 * Works out the replies of the home commands without a server. Buildings, quests and items are
 * looked up, checked, and then described as changes in result.changed. A building without a
 * fitting definition ends the method with no change, while broken rules go through Refuse, which
 * must not return, since the lines after it use what was checked. Quests pass from NEW to GOING to
 * RESOLVED; a completed one is removed and its successor added.
 */
#include "Protocol/HomeCommands.h"

#include "DB/BuildingDB.h"
#include "DB/BuildingQuestDB.h"
#include "DB/MiscDB.h"
#include "DB/StatueItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <iterator>

void NetBuildingActivate::DoRequestOffline()
{
    const auto type = BuildingType(param.buildingType);
    const BuildingStatus* building = BuildingUtil::FindBuildingStatus(type);
    const BuildingDef* def = building ? BuildingDB::Get().FindDefByTypeAndLv(type, building->level) : nullptr;
    if (!def)
        return;
    // Numbers the days by the reset time from MiscDB, so two times with the same number share one
    // day's count.
    const auto day = [](int64_t time) {
        return DateUtil::GetDaySequenceForRenewTime(time, MiscDB::Get().resetBuildingActivateTime(), 0);
    };
    const int64_t now = ClockManager::serverTime();
    // A count from an earlier day no longer holds and starts at 0 again.
    const int today = day(building->lastActivatedTime) == day(now) ? building->activatedCount : 0;
    // Minutes to milliseconds: 30 become 1,800,000.
    const int64_t wait = MiscDB::Get().buildingActivateLimitMinites() * DateUtil::MinuteInMillisec;
    // The wait applies between collections of one day, not before the first. With rewardCount 3
    // and two collected, the third is allowed once the wait has passed, and a fourth is refused
    // until the next day.
    if (today >= def->rewardCount || (today > 0 && building->lastActivatedTime + wait > now))
        Refuse(ErrorCode::AlreadyAccepted);
    result.basicRewards = UnifiedChangedUtil::CreateRewards(*result.changed, def->activeRewards());
    // The status found is const, so a copy takes the new count and time and goes into the reply.
    BuildingStatus emptied = *building;
    emptied.activatedCount = today + 1;
    emptied.lastActivatedTime = now;
    result.changed->buildings = {emptied};
}

void NetBuildingLvUp::DoRequestOffline()
{
    const BuildingStatus* building = BuildingUtil::FindBuildingStatus(BuildingType(param.buildingType));
    // Level 1 for a building not yet there, otherwise the one after the present. If that level has
    // no definition, the method ends before anything is charged.
    const int next = building ? building->level + 1 : 1;
    const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(BuildingType(param.buildingType), next);
    if (!def)
        return;
    UnifiedChangedUtil::ModifyGold(*result.changed, -def->upgradeCost);
    UnifiedChangedUtil::ModifyBuildingLv(*result.changed, param.buildingType, next);
}

// ---- Quests of the home ----

static UnifiedChanged_Quest& ChangeQuests(UnifiedChanged& uc)
{
    // Replaces quest changes already in the reply, so call it once, before entries are made.
    uc.buildingQuests = std::make_shared<UnifiedChanged_Quest>();
    return *uc.buildingQuests;
}

void NetBuildingQuestAcceptor::DoRequestOffline()
{
    const auto quest = ITerritoryQuestsManager::Get().FindQuest(param.sheetId);
    if (!quest || quest->state != QuestState::NEW)
        Refuse(ErrorCode::AlreadyProcess);
    ChangeQuests(*result.changed).changed = {{.sheetId = param.sheetId, .state = IntChange{QuestState::GOING}}};
}

void NetBuildingQuestCompleter::DoRequestOffline()
{
    UnifiedChanged_Quest& changes = ChangeQuests(*result.changed);
    for (const int id : param.sheetId) {
        const auto quest = ITerritoryQuestsManager::Get().FindQuest(id);
        // Skipped, not refused: the rest of the list still gets its rewards.
        if (!quest || quest->state != QuestState::RESOLVED)
            continue;
        // CreateRewards is given the change record and returns the rewards as a list; the lists of
        // the finished quests are joined in basicRewards.
        std::ranges::copy(UnifiedChangedUtil::CreateRewards(*result.changed, BuildingQuestDB::Get().GetDef(id).rewards()),
            std::back_inserter(result.basicRewards));
        changes.remove.push_back(quest);
        // Null when no quest follows.
        if (const auto next = QuestUtil::MakeTerritoryQuestAfter(id))
            changes.add.push_back(next);
    }
}

void NetBuildingQuestResolve::DoRequestOffline()
{
    UnifiedChanged_Quest& changes = ChangeQuests(*result.changed);
    for (const int id : param.sheetId) {
        const auto quest = ITerritoryQuestsManager::Get().FindQuest(id);
        // The test for empty goals guards goals[0] below, the one goal that is priced and filled.
        if (!quest || quest->goals.empty() || quest->state != QuestState::GOING)
            Refuse(ErrorCode::AlreadyProcess);
        const QuestGoal& goal = quest->goals[0];
        const int cost = QuestUtil::GetResolveCost(BuildingQuestDB::Get().GetDef(id), goal);
        UnifiedChangedUtil::ModifyGem(*result.changed, -cost);
        // Setting now to goal.cnt shows the goal as fully done, to match the RESOLVED state.
        changes.changed.push_back({.sheetId = id, .state = IntChange{QuestState::RESOLVED}, .dones = {{.now = goal.cnt}}});
    }
}

void NetStatueEquip::DoRequestOffline()
{
    const auto statue = IItemManager::Get().FindItem(param.itemNo);
    if (!statue)
        Refuse(ErrorCode::InvalidID);
    const StatueItemDef& def = StatueItemDB::Get().GetDef(statue->itemId);
    UnifiedChangedUtil::RemoveItem(*result.changed, param.itemNo, 1);
    // Costs and resource items are matched by position, and the shorter list ends the loop, so
    // neither is read past its end. An equipCost of {10, 5} takes 10 of the first resource and 5
    // of the second.
    for (size_t i = 0; i < std::min(def.equipCost.size(), std::size(BuildingResItemIds::values)); i++)
        UnifiedChangedUtil::Pay(*result.changed, BuildingResItemIds::values[i], def.equipCost[i]);
    UnifiedChangedUtil::ModifiyStatue(*result.changed, param.slotType, param.idx, def.id);
}
