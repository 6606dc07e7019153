#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct ExpeditionDef {
    int id = 0, reqStar = 0;
    std::string name, reqHero;             // never read
    int reqCharMin = 0, reqCharMax = 0;    // of a hero: rarity + 10 x (birth grade - 1)
    int reqLvMax = 0;                      // its lowest level, counted from 0
    std::string rewItemID, mobDrops1, mobDrops2;
    std::string enterFee;    // one list of rewards for each choice
    FIELDS(ExpeditionDef, id, reqStar, name, reqHero, reqCharMin, reqCharMax, reqLvMax, rewItemID, mobDrops1, mobDrops2, enterFee)

    std::vector<int> Rewards() const { return FetchObject<std::vector<int>>(rewItemID); }
    std::vector<std::vector<Reward>> enterFees() const { return FetchObject<std::vector<std::vector<Reward>>>(enterFee); }

    void OnFieldsRead()
    {
        name.clear();
        reqHero.clear();
    }
};

class ExpeditionDB : public DictionaryDB<ExpeditionDB, ExpeditionDef> {};
