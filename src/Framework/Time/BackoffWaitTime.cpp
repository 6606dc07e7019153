/*
 * Spaces out the tries of a failing operation by a wait that doubles with the failures in a row,
 * counted from the start of the last admitted try and not from its end.
 */
#include "Framework/Time/BackoffWaitTime.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"

#include <algorithm>
#include <cmath>

// A minimum of 0 would stay 0 however often it is doubled, hence the floor.
BackoffWaitTime::BackoffWaitTime(float minBackoffSeconds) : _minBackoffSeconds(std::max(0.01f, minBackoffSeconds)) {}
BackoffWaitTime::BackoffWaitTime(float minBackoffSeconds, int maxDoublings, float maxBackoffSeconds, float exitWaitingTimeout)
    : _minBackoffSeconds(std::max(0.01f, minBackoffSeconds)),
      _maxBackoffSeconds(maxBackoffSeconds),
      _exitWaitingTimeout(exitWaitingTimeout),
      _maxDoublings(maxDoublings)
{
}

void BackoffWaitTime::Reset()
{
    _lastEnterTime = 0;
    _failCnt = 0;
    _hasEntered = false;
}

bool BackoffWaitTime::TryEnter()
{
    const double now = clocks.unscaled;
    if (_hasEntered) {
        if (now < _lastEnterTime + _exitWaitingTimeout)
            return false;
        Reset();
    }
    // With 1 second, 10 doublings and a cap of 100 seconds, 3 failures give 1 * 8 = 8 seconds; 7
    // give 128, which is cut to 100.
    const float wait = std::min(_maxBackoffSeconds, std::ldexp(_minBackoffSeconds, std::min(_maxDoublings, _failCnt)));
    if (now < _lastEnterTime + wait)
        return false;
    _hasEntered = true;
    _lastEnterTime = now;
    return true;
}

void BackoffWaitTime::Exit(bool success)
{
    _hasEntered = false;
    _failCnt = success ? 0 : _failCnt + 1;
    if (!success)
        QvDebug::Log(Format("FailCnt: {0}", _failCnt));
}
