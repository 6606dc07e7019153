/*
 * Gives an image name for an id, decoding each record when first asked.
 */
#pragma once
#include "DB/DBBase.h"

struct CharacterImageDef {
    int id = 0;
    std::string imageName;
    FIELDS(CharacterImageDef, id, imageName)
};

class CharacterImageDB : public DictionaryDB<CharacterImageDB, CharacterImageDef> {};
