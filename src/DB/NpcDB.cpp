/*
 * Adjusts character rows as they load and lets callers add a character under its own id.
 */
#include "DB/NpcDB.h"

#include "DB/OpenTable.h"

TABLE(NpcDB)

const CharacterDef& NpcDB::RegDummyDef(CharacterDef def)
{
    const int id = def.id;
    return AddDef(id, std::move(def));
}

void NpcDB::OnLoadDef(CharacterDef& def, int)
{
    def.radius *= def.scale;
    def.ForgetHeroFields();
}
