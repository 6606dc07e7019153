#pragma once
#include "Engine/Base/Registry.h"

// Periods of work that need not be done every frame.
ENUM(LazyUpdateType, int, Every60s, Every10s, Every5s, Every1s, Every50ms, Every100ms)
