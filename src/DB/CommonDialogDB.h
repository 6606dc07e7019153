#pragma once
#include "DB/DBBase.h"

// A line that somebody says.
struct CommonDialogDef {
    int id = 0;
    std::string charTexName;    // the speaker's picture, empty for none
    std::string charNameKey;    // with "user" in it: the player speaks
    int charPos = 0;            // 0: on the left, 1: on the right
    std::string msgKey;
    FIELDS(CommonDialogDef, id, charTexName, charNameKey, charPos, msgKey)
};

template<class DatabaseT> class CommonDialogDB : public DictionaryDB<DatabaseT, CommonDialogDef> {
};

class ChapterDialogDB : public CommonDialogDB<ChapterDialogDB> {};
class TerritoryDialogDB : public CommonDialogDB<TerritoryDialogDB> {};
