#pragma once
#include "DB/DBBase.h"

// An achievement of one hero. Title and description are translated when they are read.
struct CharAchievementDef {
    int id = 0, seq = 0;
    std::string title, desc, reward;
    int shortCut = 0;    // of ShortcutDB
    int type = 0, min = 0, clearPnt = 0;
    int charId = 0;
    std::string icon;
    FIELDS(CharAchievementDef, id, seq, title, desc, reward, shortCut, type, min, clearPnt, charId, icon)

    void OnFieldsRead();
};

class CharAchievementDB : public DictionaryDB<CharAchievementDB, CharAchievementDef> {};
