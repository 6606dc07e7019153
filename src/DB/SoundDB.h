#pragma once
#include "DB/DBBase.h"

// A sound or a tune by the hash of its name.
struct SoundDef {
    int id = 0;
    int category = 0;
    std::string fileName;
    int loop = 0, volume = 0;
    FIELDS(SoundDef, id, category, fileName, loop, volume)
};

class SoundDB : public DictionaryDB<SoundDB, SoundDef> {
public:
    const SoundDef* FindDefByIdString(std::string_view name);
    const SoundDef& GetDefByIdString(std::string_view name);
};
