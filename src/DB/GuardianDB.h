#pragma once
#include "DB/CharacterDef.h"
#include "DB/DBBase.h"

// A guardian: it never walks on the battlefield, but the player calls it for one strike.
struct GuardianDef : CharacterDef {
    std::vector<int> materials, evolveCondition;
    std::string _backStory, spawnCutscene;

    const std::string& backStory() const;
    void OnFieldsRead();

    FIELDS_ON(GuardianDef, CharacterDef, materials, evolveCondition, _backStory, spawnCutscene)

private:
    mutable std::string _backStoryCache;
};

class GuardianDB : public DictionaryDB<GuardianDB, GuardianDef, DBLoad::Whole> {};
