#pragma once
#include "DB/CharacterDef.h"
#include "DB/DBBase.h"

// Monsters and other characters that nobody owns.
class NpcDB : public DictionaryDB<NpcDB, CharacterDef> {
public:
    const CharacterDef& RegDummyDef(CharacterDef def);

private:
    void OnLoadDef(CharacterDef& def, int recordIdx) override;
};
