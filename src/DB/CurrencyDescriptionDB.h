/*
 * Pairs an id with two text keys, left untranslated; all records are decoded on opening.
 */
#pragma once
#include "DB/DBBase.h"

struct CurrencyDescriptionDef {
    int id = 0;
    std::string name_key, desc_key;
    FIELDS(CurrencyDescriptionDef, id, name_key, desc_key)
};

class CurrencyDescriptionDB : public DictionaryDB<CurrencyDescriptionDB, CurrencyDescriptionDef, DBLoad::Whole> {};
