/*
 * Remembers when it was started and gives the real time since then: 0 before the first Start, and
 * counted from zero again after each further one.
 */
#pragma once
#include "Engine/Scene/Clocks.h"

// Measures real time. It keeps running after Stop.
class Timer {
public:
    enum class State { None, Started, Stopped };

    void Start()
    {
        _state = State::Started;
        _startTime = clocks.RealSinceStart();
    }
    void Stop() { _state = State::Stopped; }
    State GetState() const { return _state; }
    float GetElapsedTime() const { return _state == State::None ? 0 : float(clocks.RealSinceStart() - _startTime); }

private:
    State _state = State::None;
    double _startTime = 0;
};
