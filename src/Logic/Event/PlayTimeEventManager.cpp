/*
 * Measures play time during a reward event, in milliseconds, as a stored base plus the active time
 * since that base was set. A player status picks the event and asks the server for its play-time
 * status. OnPlayTimeStatus then sets a new base, and the one-second tick writes a backup in whole
 * seconds and reports the total at intervals. Claims are found by comparing the same total with
 * the rewards' times.
 */
#include "Logic/Event/PlayTimeEventManager.h"

#include "Engine/Data/Preferences.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Event/OfflineEvents.h"
#include "Net/NetManager.h"
#include "Net/Networks.h"
#include "Ports/ICacheDataManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/EventCommands.h"

#include <algorithm>

DATA_MANAGER(PlayTimeEventManager)

static constexpr int secondsBetweenSaves = 60, secondsBetweenReports = 300, notTaken = -1;

static int64_t GetActiveTime() { return ClockManager::Instance ? ClockManager::Get().activatingTime() : 0; }

void PlayTimeEventManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    const std::shared_ptr<TimedEvent> before = _event;
    const auto event = std::ranges::find(status->eventListStatus, int(CashEventType::PlayTimeReward), &TimedEvent::eventType);
    _event = event == status->eventListStatus.end() ? nullptr : *event;
    // The begin time tells events apart, so a repeated player status for the running event keeps
    // the count.
    if (!_event || !before || _event->beginTime != before->beginTime) {    // another event: nothing was played yet
        _status = nullptr;
        _lastAccumPlayTime = 0;
        _countedSince = GetActiveTime();
    }
    if (!IsEventActive())
        return;
    _rewardInfos =
        FrontInfo::_offlineTest() ? DemoEvents::Get().playTimeRewards : ICacheDataManager::Get().playTimeEventRewardDB();
    NetSend(NetGetPlayTimeStatus());
}

bool PlayTimeEventManager::IsEventActive() const
{
    const int64_t now = ClockManager::serverTime();
    return _event && _event->beginTime <= now && now <= _event->endTime;
}

int64_t PlayTimeEventManager::GetPlayTime() const
{
    return _lastAccumPlayTime + std::max<int64_t>(0, GetActiveTime() - _countedSince);
}

std::string PlayTimeEventManager::GetBackupKey() const
{
    // Account, server and begin time are all in the key, so the backup of another account or an
    // earlier event is not picked up.
    return Format(
        "{0}.{1}.PlayTimeEvent{2}", FrontInfo::accountName(), FrontInfo::activeServerLoc(), _event ? _event->beginTime : 0);
}

// What was played never gets less, whoever remembers it.
void PlayTimeEventManager::OnPlayTimeStatus(std::shared_ptr<PlayTimeStatus> status)
{
    if (!status)
        return;
    // The present total must be read before the base changes below.
    const int64_t present = GetPlayTime(), backup = int64_t(preferences::GetInt(GetBackupKey())) * 1000;
    // The largest of the three wins: a status of 600000, a backup of 640 s and a local 645200 give
    // 645200.
    _lastAccumPlayTime = std::max({status->accPlayTime, backup, present});
    // This moves together with the base, or the time since the old start would be counted twice.
    _countedSince = GetActiveTime();
    _status = std::move(status);
    QvDebug::Log(Format("[PlayTimeEvent] OnPlayTimeStatus - key:{0} local:{1} Backup:{2} status:{3} final:{4}", GetBackupKey(),
        present, backup / 1000, _status->accPlayTime / 1000, _lastAccumPlayTime / 1000));
}

void PlayTimeEventManager::OnEverySeconds()
{
    if (!IsEventActive())
        return;
    // Without a status no backup is written, so a count that has just begun at zero cannot replace
    // a larger saved one.
    if (_status) {
        if (std::ranges::find(_status->rewardCheck, notTaken) == _status->rewardCheck.end())
            return;    // nothing is left to play for
        preferences::SetInt(GetBackupKey(), int(GetPlayTime() / 1000));
    }
    _playTimeSendTimer++;
    if (_playTimeSendTimer % secondsBetweenSaves == 0)
        preferences::Save();
    // In a battle the timer runs on past 300, and the report goes out with the first tick after
    // it.
    if (_playTimeSendTimer < secondsBetweenReports || ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::BattleScene)
        return;
    _playTimeSendTimer = 0;
    Report();
}

void PlayTimeEventManager::Report() const
{
    const NetManager* queue = Networks::netManagers[int(NetworkIndex::Main)];
    if (!_status)
        NetSend(NetGetPlayTimeStatus());
    else if (!queue || queue->IsIdle())
        NetSend(NetPlayTimeCheck(GetPlayTime()));
}

bool PlayTimeEventManager::HasRewardsToClaim() const
{
    if (!IsEventActive() || !_status)
        return false;
    // The two lists may differ in length, so the shorter one sets the limit.
    const size_t count = std::min(_rewardInfos.size(), _status->rewardCheck.size());
    for (size_t i = 0; i < count; i++)
        if (_status->rewardCheck[i] == notTaken && GetPlayTime() >= _rewardInfos[i].playTime * TimeStampConst::Minute)
            return true;
    return false;
}
