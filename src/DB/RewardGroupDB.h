/*
 * Describes a group of rewards by text keys, rarity, quality and icon. Tr is asked for the texts
 * at each call, and the table is loaded whole when it is opened.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

// Several rewards that are shown as one.
struct RewardGroupDef {
    int id = 0;
    std::string nameLocal, descLocal;
    int rarity = 0, quality = 0;
    std::string icon;
    int soulstoneId = 0;
    FIELDS(RewardGroupDef, id, nameLocal, descLocal, rarity, quality, icon, soulstoneId)

    std::string Name() const { return Tr(nameLocal); }
    std::string Desc() const { return Tr(descLocal); }
};

class RewardGroupDB : public DictionaryDB<RewardGroupDB, RewardGroupDef, DBLoad::Whole> {};
