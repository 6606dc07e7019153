/*
 * Answers lookups by id from three tables in turn: its own, then NpcDB, then GuardianDB, so an id
 * held by more than one gives the hero. GetDef tries a fixed id after the wanted one and throws
 * only when neither is found.
 */
#include "DB/CharacterDB.h"

#include "DB/GuardianDB.h"
#include "DB/NpcDB.h"
#include "DB/OpenTable.h"

TABLE(CharacterDB)

static constexpr int standInId = 5022010;

const CharacterDef* CharacterDB::FindDef(int id)
{
    if (const CharacterDef* hero = DictionaryDB::FindDef(id))
        return hero;
    if (const CharacterDef* npc = NpcDB::Get().FindDef(id))
        return npc;
    return GuardianDB::Get().FindDef(id);
}

const CharacterDef& CharacterDB::GetDef(int id)
{
    for (int wanted : {id, standInId})
        if (const CharacterDef* def = FindDef(wanted))
            return *def;
    ExceptionUtil::Throw("CharacterDB - Invalid id: {0}", id);
}

const CharacterDef& CharacterDB::RegDummyDef(CharacterDef def)
{
    const int id = def.id;
    // AddDef throws on an id this table already has. It also bypasses OnLoadDef, so the radius
    // given here must be scaled already.
    return AddDef(id, std::move(def));
}

int CharacterDB::CharIdToMinRarityCharId(int charId)
{
    // 5022013 gives 5022010, and the ids up to 5022015 are tried upwards.
    const int lowest = charId / 10 * 10;
    for (int id = lowest; id <= lowest + 5; id++)
        if (Inst().FindDef(id))
            return id;
    ExceptionUtil::Throw("Cannot find the CharBaseId:{0}", lowest);
}

void CharacterDB::OnLoadDef(CharacterDef& def, int) { def.radius *= def.scale; }
