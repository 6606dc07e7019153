#pragma once
#include "DB/DBBase.h"

// A way to a screen. Other tables name it by its id.
struct ShortcutDef {
    int id = 0;
    int shortcutId = 0;             // the destination
    std::vector<int> constraint;    // of ConstraintDB
    FIELDS(ShortcutDef, id, shortcutId, constraint)
};

class ShortcutDB : public DictionaryDB<ShortcutDB, ShortcutDef, DBLoad::Whole> {};
