#pragma once
#include "DB/DBBase.h"

// Title and description are translated when they are read.
struct AchievementDef {
    int id = 0, seq = 0;
    std::string title, desc, reward;
    int shortCut = 0;    // of ShortcutDB: where the player does what it asks for
    int type = 0;
    int min = 0;    // the goal of an achievement; where the points of a box begin
    int clearPnt = 0;
    std::string icon;
    FIELDS(AchievementDef, id, seq, title, desc, reward, shortCut, type, min, clearPnt, icon)

    static constexpr int achievement = 4, box = 101;    // types

    void OnFieldsRead();
};

class AchievementDB : public DictionaryDB<AchievementDB, AchievementDef> {};
