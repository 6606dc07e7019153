#pragma once
#include "DB/DBBase.h"
#include "Framework/Session/ServiceType.h"

// Shards of a hero: enough of them call the hero or raise it.
struct SoulstoneDef {
    int id = 0;
    ServiceType serviceType{};
    std::string icon;
    int sell = 0, sellPrice = 0;
    int baseCharId = 0;    // the lowest rarity step of the hero
    int minRarity = 0, maxRarity = 0;
    std::vector<int> getLoc;
    FIELDS(SoulstoneDef, id, serviceType, icon, sell, sellPrice, baseCharId, minRarity, maxRarity, getLoc)

    const std::string& Name() const;
    const std::string& Desc() const;
    const std::string& Desc2() const;

private:
    mutable std::string _nameCache, _descCache, _desc2Cache;
};

class SoulstoneDB : public DictionaryDB<SoulstoneDB, SoulstoneDef, DBLoad::Whole> {
public:
    int FindDefIdByCharId(int charId);    // or -1
    int GetDefIdByCharId(int charId);
    // One of the heroes that begin at the lowest rarity, or -1. The dice answers from 0 to count - 1.
    int GetRandomLowRarityCharacterId(int (*dice)(int count));

private:
    void OnPostLoad() override;
    IndexMap _charIdToSoulId;
};
