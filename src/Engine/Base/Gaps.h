#pragma once
#include "Engine/Base/Registry.h"

// Takes what is null out of all lists of a record that came from outside, so that nobody who goes through them meets a hole.
void CloseGaps(const TypeInfo& type, void* place);
template<class T> void CloseGaps(T& record) { CloseGaps(*TypeOf<T>(), &record); }
