#pragma once
#include "Entity/CombatLog.h"

// What every request carries.
struct DefaultParam {
    int _reqNo_ = 0;
    int64_t _stime_ = 0;                       // the device's time at sending, UTC in milliseconds
    int saveTutorialId = 0;                    // a tutorial step to save along with it; 0: none
    std::shared_ptr<SvCombatLog> combatLog;    // when the request ends a battle
    FIELDS(DefaultParam, _reqNo_, _stime_, saveTutorialId, combatLog)
};

// Asks for a status and has nothing to add.
using GetStatusParam = DefaultParam;
