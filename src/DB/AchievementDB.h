#pragma once
#include "DB/DBBase.h"

// Title and description are translated when they are read.
struct AchievementDef {
    int id = 0, seq = 0;
    std::string title, desc, reward;
    int shortCut = 0;    // of ShortcutDB
    int type = 0, min = 0, clearPnt = 0;
    std::string icon;
    FIELDS(AchievementDef, id, seq, title, desc, reward, shortCut, type, min, clearPnt, icon)

    void OnFieldsRead();
};

class AchievementDB : public DictionaryDB<AchievementDB, AchievementDef> {};
