#pragma once
#include "DB/CharacterDef.h"
#include "DB/DBBase.h"

// The player's heroes. Its lookups also find monsters and guardians, so that one question answers for every character.
class CharacterDB : public DictionaryDB<CharacterDB, CharacterDef> {
public:
    const CharacterDef* FindDef(int id) override;
    const CharacterDef& GetDef(int id) override;    // an unknown id gives a stand-in
    const CharacterDef& RegDummyDef(CharacterDef def);

    // The id of the lowest rarity step that the hero's family has.
    static int CharIdToMinRarityCharId(int charId);

private:
    void OnLoadDef(CharacterDef& def, int recordIdx) override;
};
