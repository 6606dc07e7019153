/*
 * Turns the name of an effect into the path of its template, with the hash of the name as the row
 * id. FindSfxPrefabName allows for unknown names, while GetSfxPrefabName leaves them to GetDef.
 */
#include "DB/SfxDB.h"

#include "DB/OpenTable.h"
#include "Framework/Math/CRC32.h"

TABLE(SfxDB)

static std::string GetPath(const SfxDef& def) { return "Effects/Sfx/" + def.prefabName; }

std::string SfxDB::FindSfxPrefabName(std::string_view name)
{
    const SfxDef* def = FindDef(CRC32::GetHashForAnsi(name));
    return def ? GetPath(*def) : "";
}

std::string SfxDB::GetSfxPrefabName(std::string_view name) { return GetPath(GetDef(CRC32::GetHashForAnsi(name))); }
