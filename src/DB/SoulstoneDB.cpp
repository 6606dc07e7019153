/*
 * Finds the soul stone of a hero through an index that is filled once the table has loaded. The
 * index knows a hero only by the character of the lowest rarity, so the lookups first bring a
 * charId down to that one. Find answers -1 for a hero without a stone, where Get fails.
 */
#include "DB/SoulstoneDB.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/OpenTable.h"

TABLE(SoulstoneDB)

const std::string& SoulstoneDef::Name() const
{
    return I18N::TranslateOnce<MaterialItemLocalDB>(_nameCache, "용병조각_이름_{0}", id);
}
const std::string& SoulstoneDef::Desc() const
{
    return I18N::TranslateOnce<MaterialItemLocalDB>(_descCache, "용병조각_설명_{0}", id);
}
const std::string& SoulstoneDef::Desc2() const
{
    return I18N::TranslateOnce<MaterialItemLocalDB>(_desc2Cache, "용병조각_설명2_{0}", id);
}

int SoulstoneDB::FindDefIdByCharId(int charId) { return _charIdToSoulId.Find(CharacterDB::CharIdToMinRarityCharId(charId)); }

int SoulstoneDB::GetDefIdByCharId(int charId)
{
    const int id = FindDefIdByCharId(charId);
    // Relies on the -1 from the lookup; stone ids are therefore taken to be 0 or more.
    Require(id >= 0, "No SoulstoneDef Id associated with the CharId:{0}", charId);
    return id;
}

int SoulstoneDB::GetRandomLowRarityCharacterId(int (*dice)(int count))
{
    std::vector<int> charIds;
    // The keys are the baseCharIds from OnPostLoad. Of 1, 10, 12 and 20 the test takes 1, 10 and
    // 20.
    for (int charId : _charIdToSoulId.keys)
        if (charId == 1 || charId % 10 == 0)
            charIds.push_back(charId);
    // The dice is not thrown for an empty list, as no answer from 0 to count - 1 exists then.
    return charIds.empty() ? -1 : charIds[dice(int(charIds.size()))];
}

void SoulstoneDB::OnPostLoad()
{
    // A hero may have one stone only: a second with the same baseCharId fails here, at loading,
    // rather than in a later lookup.
    for (const SoulstoneDef* def : GetAllDefs())
        Require(
            _charIdToSoulId.Add(def->baseCharId, def->id), "SoulstoneDB - Two soul stones of the CharId:{0}", def->baseCharId);
}
