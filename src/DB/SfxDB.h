#pragma once
#include "DB/DBBase.h"

// An effect by the hash of its name.
struct SfxDef {
    int id = 0;
    std::string prefabName;    // below the effects' folder
    FIELDS(SfxDef, id, prefabName)
};

class SfxDB : public DictionaryDB<SfxDB, SfxDef> {
public:
    std::string FindSfxPrefabName(std::string_view name);    // the template's path; empty for an unknown effect
    std::string GetSfxPrefabName(std::string_view name);
};
