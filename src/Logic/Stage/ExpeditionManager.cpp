/*
 * Turns expeditions as they are reported into entries with an end time, a state and the
 * requirements from the tables. The player's status, later changes and the offline start all feed
 * `UpdateExpedition`, which finds or adds the entry and derives its state. `UpdateState` moves an
 * entry on to its reward when the time is up. Both change the state through `SetState`, which
 * calls the listener.
 */
#include "Logic/Stage/ExpeditionManager.h"

#include "DB/ExpeditionDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

DATA_MANAGER(ExpeditionManager)

static int64_t GetEndTime(int type, int64_t beginTime)
{
    // `UpdateExpedition` reads an end time of 0 as waiting.
    if (type == ExpeditionType::EXPEDITION_TYPE_NONE)
        return 0;
    // Types other than the ten-hour one last two hours.
    return beginTime + (type == ExpeditionType::EXPEDITION_TYPE_10_HOUR ? 10 : 2) * TimeStampConst::Hour;
}

void ExpeditionManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (status->expeditionListStatus)
        UpdateExpedition(status->expeditionListStatus->expeditions);
}

void ExpeditionManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.expedition)
        return;
    UpdateExpedition(*changed.expedition);
    // The player's data holds a list of its own, so changed entries are replaced there too; ids it
    // does not hold are not added. Without that list the loop runs over an empty vector.
    const auto& kept = IPlayerManager::Get().GetPlayerData().expeditionListStatus;
    for (const auto& expedition : kept ? *changed.expedition : std::vector<std::shared_ptr<Expedition>>())
        for (auto& before : kept->expeditions)
            if (before->sheetId == expedition->sheetId)
                before = expedition;
}

// ---- Without a server the player's status keeps them ----

static std::shared_ptr<ExpeditionListStatus> MakeWaitingList()
{
    auto list = std::make_shared<ExpeditionListStatus>();
    for (const ExpeditionDef* def : ExpeditionDB::Get().GetAllDefs())
        list->expeditions.push_back(std::make_shared<Expedition>(Expedition{.sheetId = def->id}));
    return list;
}

void ExpeditionManager::InitForOffline()
{
    // Taken by reference, so that a list made here is kept in the player's data.
    auto& list = IPlayerManager::Get().GetPlayerData().expeditionListStatus;
    if (!list)
        list = MakeWaitingList();
    UpdateExpedition(list->expeditions);
}

std::shared_ptr<ExpeditionData> ExpeditionManager::FindExpeditionData(int sheetId) const
{
    const auto found = std::ranges::find(_data, sheetId, &ExpeditionData::sheetId);
    return found == _data.end() ? nullptr : *found;
}

// None when the tables do not know the place.
std::shared_ptr<ExpeditionData> ExpeditionManager::FindOrAdd(int sheetId)
{
    if (const auto data = FindExpeditionData(sheetId))
        return data;
    const ExpeditionDef* def = ExpeditionDB::Get().FindDef(sheetId);
    if (!def) {
        QvDebug::Error(Format("No expedition has the id {0}.", sheetId));
        return nullptr;
    }
    const auto data = std::make_shared<ExpeditionData>(ExpeditionData{.sheetId = sheetId,
        .starPoint = def->reqStar,
        .heroReqMin = def->reqCharMin,
        .heroReqMax = def->reqCharMax,
        .heroReqLevel = def->reqLvMax,
        .rewardIds = def->Rewards()});
    // Inserting by id keeps the entries sorted, in whatever order they arrive.
    _data.insert(std::ranges::upper_bound(_data, sheetId, {}, &ExpeditionData::sheetId), data);
    return data;
}

IExpeditionManager::Data ExpeditionManager::UpdateExpedition(const std::vector<std::shared_ptr<Expedition>>& expeditions)
{
    for (const auto& expedition : expeditions) {
        const auto data = FindOrAdd(expedition->sheetId);
        if (!data)
            continue;
        // Heroes and end time are set before the state, so that a listener that looks the entry up
        // finds them new. An end equal to the server's time counts as over, as in `UpdateState`.
        data->characterNos = expedition->characterNos;
        data->endTime = GetEndTime(expedition->type, ToPast(expedition->beginTime));
        SetState(*data,
            data->endTime <= 0                               ? ExpeditionState::Wait
                : data->endTime > ClockManager::serverTime() ? ExpeditionState::Playing
                                                             : ExpeditionState::Reward);
    }
    return _data;
}

bool ExpeditionManager::UpdateState(int sheetId, int64_t serverTime)
{
    const auto data = FindExpeditionData(sheetId);
    if (!data || serverTime < data->endTime)
        return false;
    SetState(*data, ExpeditionState::Reward);
    return true;
}

// Star points equal to the requirement unlock. The listener is not told, and entries added later
// are not covered until the next call.
void ExpeditionManager::UpdateLock(int starPoint)
{
    for (const auto& data : _data)
        data->onLock = starPoint < data->starPoint;
}

void ExpeditionManager::SetState(ExpeditionData& data, ExpeditionState state)
{
    // An unchanged state is not announced, even when the heroes or the end time are new.
    if (data.state == state)
        return;
    data.state = state;
    if (_onChanged)
        _onChanged(data.sheetId, state);
}
