/*
 * Tracks timed events from two sources, the player's status and the server's "hotTime" pushes, and
 * tells listeners when the set of running ones changes. Both sources write to _announced and then
 * call Update, which also runs every second, so a begin or an end is noticed without any message.
 */
#include "Logic/Event/HotTimeEventManager.h"

#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Net/NetEventBroker.h"
#include "Net/NetLog.h"
#include "Net/NetResponseData.h"

DATA_MANAGER(HotTimeEventManager)

struct HotTimeEventProtocol {
    std::string state;    // what happened
    std::shared_ptr<HotTimeEvent> hotTimeEvent;
    FIELDS(HotTimeEventProtocol, state, hotTimeEvent)
};

HotTimeEventManager::HotTimeEventManager() : EntityDataManager(DataKeeper::HotTimeEventManager)
{
    NetEventBroker::Add("hotTime", IResponseProcess::Bind<&HotTimeEventManager::OnHotTimeEvent>(this));
}

HotTimeEventManager::~HotTimeEventManager()
{
    // The broker's entry is bound to this object, so it must go before the object does.
    NetEventBroker::Remove("hotTime", IResponseProcess::Bind<&HotTimeEventManager::OnHotTimeEvent>(this));
}

void HotTimeEventManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // The status replaces the whole list, so events it no longer names disappear.
    _announced.clear();
    for (const auto& event : status->hotTimeListStatus)
        _announced[event->hotTimeEventUid] = event;
    Update();
}

void HotTimeEventManager::OnHotTimeEvent(const NetResponseData& push)
{
    HotTimeEventProtocol news;
    try {
        news = push.ToObj<HotTimeEventProtocol>();
    } catch (const JsonError& failure) {
        // A push that can't be read is logged and leaves the events as they were.
        return NetLog::Error(push.protocolId + ": " + failure.what());
    }
    if (!news.hotTimeEvent)
        return;
    const int64_t id = news.hotTimeEvent->hotTimeEventUid;
    if (news.state == "hotTimeAdd" || news.state == "hotTimeChanged")
        _announced[id] = news.hotTimeEvent;
    else if (news.state == "hotTimeDelete")
        _announced.erase(id);
    Update();
}

void HotTimeEventManager::Update()
{
    const int64_t now = ClockManager::serverTime();
    // Both ends count as running. An event from 100 to 200 waits at 99, runs from 100 through 200
    // and is dropped at 201.
    std::erase_if(_announced, [now](const auto& entry) { return entry.second->endTime < now; });
    Events running = _announced;
    std::erase_if(running, [now](const auto& entry) { return entry.second->beginTime > now; });
    // Events are compared as pointers, so a changed event that arrives as a new object under the
    // same id also counts as a change.
    if (running == _running)
        return;
    // Stored before the call, so that listeners who ask GetEvents see the new set.
    _running = std::move(running);
    onChanged();
}
