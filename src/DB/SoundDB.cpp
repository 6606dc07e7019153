/*
 * Looks sounds up by name: the CRC32 hash of the name is the id, so no index of names is needed.
 * The spelling must match exactly, since another spelling hashes to another id.
 */
#include "DB/SoundDB.h"

#include "DB/OpenTable.h"
#include "Framework/Math/CRC32.h"

TABLE(SoundDB)

const SoundDef* SoundDB::FindDefByIdString(std::string_view name) { return FindDef(CRC32::GetHashForAnsi(name)); }

const SoundDef& SoundDB::GetDefByIdString(std::string_view name)
{
    if (const SoundDef* def = FindDefByIdString(name))
        return *def;
    // Reports the name, because the hash would tell a reader nothing.
    ExceptionUtil::Throw("SoundDB - Invalid id: {0}", name);
}
