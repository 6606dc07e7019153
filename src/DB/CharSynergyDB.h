/*
 * Keeps records of three entries each, decoded at first lookup by id; an entry joins a list of
 * character ids and a list of values to one stat type.
 */
#pragma once
#include "DB/BattleVocabulary.h"
#include "DB/DBBase.h"

struct CharSynergyEntryDef {
    int targetCharId = 0;
    std::vector<int> buffCharIds;
    ItemOptType statType{};
    std::vector<int> statValues;
    FIELDS(CharSynergyEntryDef, targetCharId, buffCharIds, statType, statValues)
};

// What a hero gains beside others.
struct CharSynergyDef {
    int id = 0;
    CharSynergyEntryDef entries[3];
    FIELDS(CharSynergyDef, id, entries)
};

class CharSynergyDB : public DictionaryDB<CharSynergyDB, CharSynergyDef> {};
