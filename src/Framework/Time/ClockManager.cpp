/*
 * Keeps the current server time by adding elapsed ticks to a saved time. SetServerTime stores the
 * server's time together with the tick of that moment, UpdateClock turns the pair into
 * _currServerTime, and readers such as serverTime and GetDayNo take this stored value, so they see
 * the same time between two updates. UpdateClock therefore has to run regularly, and a newly set
 * server time shows only after the next one. DoTimeSync compares the result with the device's
 * clock and asks for a new time when they are far apart.
 */
#include "Framework/Time/ClockManager.h"

#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/DateUtil.h"

#include <chrono>

using namespace TimeStampConst;

COMPONENT(ClockManager)

static constexpr int64_t lastTick = 0x7fffffff;

int64_t ClockManager::GetTick()
{
    using namespace std::chrono;
    const int64_t tick = readTick ? readTick() : duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    // Keeps 31 bits, so the count starts again at 0 after 2147483648 ms, about 24.9 days;
    // UpdateClock deals with that.
    return tick & lastTick;
}

void ClockManager::OnCreated()
{
    Instance = this;
    _savedServerTime = _currServerTime = DateUtil::GetDeviceTimeForOffline();
    _tickAtServerTimeSaved = GetTick();
    // Announced last, so that listeners already find Instance and a time to start from.
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::ClockMgr);
}

void ClockManager::OnDestroyed() { Instance = nullptr; }

int64_t ClockManager::serverTime() { return Instance ? Instance->_currServerTime : DateUtil::GetDeviceTimeForOffline(); }
// Cut to whole hours: an offset of 5:30 gives 5.
int ClockManager::serverUtcOffsetHour() const { return int(_savedServerUtcOffsetMsec / Hour); }
int64_t ClockManager::c2sOffsetTimeMsec() const { return DateUtil::deviceUtcOffsetMsec() - _savedServerUtcOffsetMsec; }

int ClockManager::GetDayNo(int resetHour) const
{
    // Taking off the reset hour moves the start of the day to midnight: at UTC+9 with reset hour
    // 5, 19:59 UTC becomes 23:59, and 20:00 UTC becomes 0:00 of the next day.
    return int((_currServerTime + _savedServerUtcOffsetMsec - resetHour * Hour) / Day);
}
int ClockManager::GetDayNo_WithKor(int resetHour) const { return int((_currServerTime + (9 - resetHour) * Hour) / Day); }

void ClockManager::Anchor(int64_t serverTime)
{
    _savedServerTime = serverTime;
    _tickAtServerTimeSaved = GetTick();
}

void ClockManager::SetServerTime(int64_t utc)
{
    Anchor(utc);
    // Without this, a correction of 3 seconds would count as time played in UpdateActivatingTime.
    _lastCheckedServerTimeForActivatingTime = utc;
    _hasGotServerTime = true;
}

void ClockManager::UpdateClock()
{
    if (hasGameLogic && hasGameLogic()) {
        if (FrontInfo::onlineMode() == OnlineMode::Online) {
            const int64_t tick = GetTick();
            if (tick < _tickAtServerTimeSaved) {    // the count began anew
                // Adds the ticks up to the top of the range and those since 0, then anchors at the
                // new tick. Otherwise the difference below would be negative and set the clock
                // back.
                _savedServerTime += lastTick - _tickAtServerTimeSaved + tick;
                _tickAtServerTimeSaved = tick;
            }
            _currServerTime = _savedServerTime + tick - _tickAtServerTimeSaved;
        } else {
            _currServerTime = DateUtil::GetDeviceTimeForOffline();
        }
    }
    onUpdated(_currServerTime);
    UpdateActivatingTime();
}

void ClockManager::UpdateActivatingTime()
{
    const int64_t passed = _currServerTime - _lastCheckedServerTimeForActivatingTime;
    if (_enableAccumActivatingTime && passed >= 0 && passed <= 10 * Second)    // a jump is no time spent playing
        _activatingTime += passed;
    // Moved on after a jump too, so that counting resumes from the new time.
    _lastCheckedServerTimeForActivatingTime = _currServerTime;
}

void ClockManager::DoTimeSync(std::function<void()> onComplete)
{
    // Before the first SetServerTime nothing is asked and onComplete is not called.
    if (!_hasGotServerTime)
        return;
    UpdateClock();
    const int64_t diff = _currServerTime - DateUtil::GetDeviceTimeForOffline();
    const float diffSeconds = float(diff) * 0.001f;
    if (std::abs(diff) < 5 * Second || !requestServerTime) {
        QvDebug::Log(Format("No Need Sync Time(diff: {0})", diffSeconds));
        if (onComplete)
            onComplete();
        return;
    }
    QvDebug::Log(Format("SendRequest for TimeSync(diff: {0})", diffSeconds));
    requestServerTime([clock = Ref<ClockManager>(this), onComplete = std::move(onComplete)](int64_t time) {
        // The clock may be gone when the answer comes; then onComplete is dropped as well.
        if (!clock)
            return;
        QvDebug::Log("TimeSync OK.");
        clock->SetServerTime(time);
        if (onComplete)
            onComplete();
    });
}

DateTime ClockManager::TimestampToServerDateTime(int64_t timestamp)
{
    // Reads through Instance, so unlike serverTime this needs a ClockManager that has been
    // created.
    return TimestampToLocalDateTime(timestamp, Instance->_savedServerUtcOffsetMsec);
}
DateTime ClockManager::TimestampToLocalDateTime(int64_t timestamp, int64_t utcOffsetMsec)
{
    return DateTime::FromMilliseconds(timestamp + (utcOffsetMsec == -1 ? DateUtil::deviceUtcOffsetMsec() : utcOffsetMsec));
}
int64_t ClockManager::ServerDateTimeToTimestamp(DateTime serverDateTime)
{
    return serverDateTime.GetMilliseconds() - Instance->_savedServerUtcOffsetMsec;
}
int64_t ClockManager::LocalDateTimeToTimestamp(DateTime localDateTime)
{
    return localDateTime.GetMilliseconds() - DateUtil::deviceUtcOffsetMsec();
}
