#pragma once
#include "DB/BattleVocabulary.h"

// The stat options of gear, jewels and synergies as players read them.

namespace ItemOptTypeS {
    const std::string& GetTypeString(ItemOptType type);    // "Attack", to stand beside a value, which has its own %
    std::string GetNameAlone(ItemOptType type);            // "Attack %", where no value tells it from plain attack
}

namespace ItemOptTypeUtil {
    // Values in ten-thousandths are shown as percent. None: the option has no value, it is a socket.
    StatUnitType GetUnit(ItemOptType type);
    std::string MakeDescString(ItemOptType type, int optVal);    // "+1.5% attack"
}
