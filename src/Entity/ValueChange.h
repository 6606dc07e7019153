#pragma once
#include "Engine/Base/Registry.h"

// How a value changed. Receivers take `now`; the rest tells people and logs more. A change that is absent is none.

template<class T> struct ValueChange {
    T now{};
    FIELDS(ValueChange, now)
};
using IntChange = ValueChange<int>;
using LongChange = ValueChange<int64_t>;
using FloatChange = ValueChange<float>;
using BoolChange = ValueChange<bool>;

template<class T> struct ValueChangeDelta : ValueChange<T> {
    T delta{};    // now minus before
    FIELDS_ON(ValueChangeDelta, ValueChange<T>, delta)

    ValueChangeDelta() = default;
    ValueChangeDelta(T delta, T now) : ValueChange<T>{now}, delta(delta) {}
};
using IntChangeDelta = ValueChangeDelta<int>;
using LongChangeDelta = ValueChangeDelta<int64_t>;

template<class T> struct ValueChangeOldNow : ValueChange<T> {
    T old{};
    FIELDS_ON(ValueChangeOldNow, ValueChange<T>, old)

    ValueChangeOldNow() = default;
    ValueChangeOldNow(T old, T now) : ValueChange<T>{now}, old(old) {}
};
using IntChangeOldNow = ValueChangeOldNow<int>;
using LongChangeOldNow = ValueChangeOldNow<int64_t>;

// One element of a list.
template<class T> struct ValueChangeIndexed {
    int idx = 0;
    T now{};
    FIELDS(ValueChangeIndexed, idx, now)
};
using IntChangeIndexed = ValueChangeIndexed<int>;
using LongChangeIndexed = ValueChangeIndexed<int64_t>;

// A value that grows by itself, as it was at a time of the server.
template<class T> struct ValueTimed {
    T now{};
    int64_t lastUpdateTime = 0;
    FIELDS(ValueTimed, now, lastUpdateTime)
};
using IntTimed = ValueTimed<int>;
using LongTimed = ValueTimed<int64_t>;

struct IntTimedEx {
    int lastPnt = 0, maxPnt = 0;
    int64_t lastTime = 0, timeStep = 0;
    FIELDS(IntTimedEx, lastPnt, maxPnt, lastTime, timeStep)
};
