/*
 * Describes jewels and finds them by id. ItemDB copies the common part, wear, level and the option
 * into its views; costs, materials and chances are read from this table only.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

struct JewelItemDef : ItemBaseDef {
    ItemWearType wear{};    // the colour of the socket that takes it
    int level = 0;
    ItemOptType optType0{};
    std::vector<int> opt0Val;    // from, to
    int normalLapEnable = 0, successPercent = 0, goldCost = 0;
    int mat1Id = 0, mat1Num = 0, mat2Id = 0, mat2Num = 0, mat3Id = 0, mat3Num = 0;
    FIELDS_ON(JewelItemDef, ItemBaseDef, wear, level, optType0, opt0Val, normalLapEnable, successPercent, goldCost, mat1Id,
        mat1Num, mat2Id, mat2Num, mat3Id, mat3Num)
};

class JewelItemDB : public DictionaryDB<JewelItemDB, JewelItemDef> {
public:
    // From 0 to 3, since gear has three hole fields.
    static int GetHoleCount(const ItemDef& gear);
};
