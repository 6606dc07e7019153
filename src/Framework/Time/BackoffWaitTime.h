#pragma once

// Lets a failing operation try again after ever longer waits. Ask TryEnter before each try and tell Exit how it went; a try
// that never ends counts as given up after a while. Seconds of unscaled time.
class BackoffWaitTime {
public:
    BackoffWaitTime() = default;
    explicit BackoffWaitTime(float minBackoffSeconds);
    BackoffWaitTime(float minBackoffSeconds, int maxDoublings, float maxBackoffSeconds, float exitWaitingTimeout);

    bool TryEnter();
    void Exit(bool success);
    void Reset();
    int failCnt() const { return _failCnt; }

private:
    float _minBackoffSeconds = 1, _maxBackoffSeconds = 100, _exitWaitingTimeout = 5;
    int _maxDoublings = 10, _failCnt = 0;
    bool _hasEntered = false;
    double _lastEnterTime = 0;
};
