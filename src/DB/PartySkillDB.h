#pragma once
#include "DB/DBBase.h"

// A skill that works while these heroes fight side by side.
struct PartySkillDef {
    int skillId = 0;
    int charIds[7]{};
    FIELDS(PartySkillDef, skillId, charIds)
};

class PartySkillDB : public DictionaryDB<PartySkillDB, PartySkillDef> {};
