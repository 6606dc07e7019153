/*
 * Describes a package by text keys, rarity and a reward text. The keys are looked up in
 * MaterialItemLocalDB at each call, so the texts of a package must stand in that table.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

// What a package holds.
struct PackageDef {
    int id = 0;
    std::string nameLocalKey, descLocalKey, icon;
    int rarity = 0;
    std::string rewardsJson;
    FIELDS(PackageDef, id, nameLocalKey, descLocalKey, icon, rarity, rewardsJson)

    std::string Name() const { return I18N::Translate<MaterialItemLocalDB>(nameLocalKey); }
    std::string Desc() const { return I18N::Translate<MaterialItemLocalDB>(descLocalKey); }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class PackageDB : public DictionaryDB<PackageDB, PackageDef> {};
