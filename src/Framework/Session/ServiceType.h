#pragma once
#include "Engine/Base/Registry.h"

// On which servers something may be seen: there and on those below.
ENUM(ServiceType, int, None = 0, Dev = 100, QA = 200, Live = 300)
