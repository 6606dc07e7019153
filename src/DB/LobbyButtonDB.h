#pragma once
#include "DB/DBBase.h"

struct LobbyButtonDef {
    int id = 0;
    std::string nameLocalizeDbId, iconSpName;
    int priority = 0;
    FIELDS(LobbyButtonDef, id, nameLocalizeDbId, iconSpName, priority)
};

class LobbyButtonDB : public DictionaryDB<LobbyButtonDB, LobbyButtonDef> {};
