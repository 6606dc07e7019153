#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Scene/Component.h"
#include "Framework/Time/DateTime.h"

#include <functional>

// The server's clock: milliseconds since 1970 UTC, the base of everything timed. Every answer of the server that carries its
// time sets it; in between it runs on the device's tick count, so that turning the device's clock changes nothing.
// Offline it is the device's clock.
class ClockManager : public Component {
public:
    static inline Ref<ClockManager> Instance;
    static ClockManager& Get() { return *Instance; }

    static int64_t serverTime();    // the device's time while there is no clock
    DateTime serverDateTime() const { return TimestampToServerDateTime(_currServerTime); }
    DateTime clientDateTime() const { return TimestampToLocalDateTime(_currServerTime); }
    int64_t serverUtcOffsetMsec() const { return _savedServerUtcOffsetMsec; }
    int serverUtcOffsetHour() const;
    int64_t c2sOffsetTimeMsec() const;    // the device's zone minus the server's
    TimeSpan c2sOffsetTimeSpan() const { return TimeSpan::FromMilliseconds(c2sOffsetTimeMsec()); }
    int64_t activatingTime() const { return _activatingTime; }    // how long the player had the game open

    // Numbers of days that begin at the given hour in the server's zone, or always in UTC+9. A content starts anew when its
    // stored number is another one.
    int GetDayNo(int resetHour) const;
    int GetDayNo_WithKor(int resetHour) const;

    void SetServerTime(int64_t utc);
    void SetServerUtcOffset(int64_t utcOffset) { _savedServerUtcOffsetMsec = utcOffset; }
    void UpdateClock();
    // Asks the server when the clock and the device differ by 5 seconds or more; then `onComplete`.
    void DoTimeSync(std::function<void()> onComplete);
    void EnableAccumulatingActivatingTime(bool enabled) { _enableAccumActivatingTime = enabled; }

    static DateTime TimestampToServerDateTime(int64_t timestamp);
    static DateTime TimestampToLocalDateTime(int64_t timestamp, int64_t utcOffsetMsec = -1);    // -1: the device's
    static int64_t ServerDateTimeToTimestamp(DateTime serverDateTime);
    static int64_t LocalDateTimeToTimestamp(DateTime localDateTime);

    // Filled in by those who stand above the clock.
    static inline std::function<bool()> hasGameLogic;    // the clock stands still without it
    static inline std::function<void(std::function<void(int64_t time)>)> requestServerTime;
    static inline Event<int64_t> onUpdated;
    static inline std::function<int64_t()> readTick;    // tests bring their own

    void OnCreated() override;
    void OnDestroyed() override;

private:
    static int64_t GetTick();
    void Anchor(int64_t serverTime);
    void UpdateActivatingTime();

    int64_t _savedServerTime = 0, _savedServerUtcOffsetMsec = 0, _tickAtServerTimeSaved = 0, _currServerTime = 0;
    int64_t _activatingTime = 0, _lastCheckedServerTimeForActivatingTime = 0;
    bool _hasGotServerTime = false, _enableAccumActivatingTime = true;
};
