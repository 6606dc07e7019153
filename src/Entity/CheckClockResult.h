#pragma once
#include "Entity/DefaultResult.h"

struct CheckClockResult : DefaultResult {
    int64_t time = 0;    // the server's, when it answered
    FIELDS_ON(CheckClockResult, DefaultResult, time)
};
