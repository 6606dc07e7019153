#pragma once
#include "DB/DBBase.h"

// A piece of a guild's badge.
struct GuildFlagDef {
    int id = 0;
    std::string fileName;
    int unlock = 0;
    FIELDS(GuildFlagDef, id, fileName, unlock)
};

class GuildFlagDB : public DictionaryDB<GuildFlagDB, GuildFlagDef> {
public:
    static constexpr DbId dbId = DbId::EmblemDB;
};
