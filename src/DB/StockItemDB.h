/*
 * Describes the items that can be used: the common item data, and a use type that says what using
 * one does. The table can also pick out those that give a hero experience.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

// What using an item does.
ENUM(StockItemUseType, int, None, Gold, Cash, Stamina, Skillpoint_Unused, GoldIncome, CharExpIncome, Gacha, Gacha11, CharExp,
    CharSelect, GearSelect, JewelSlotProtect, GearLift, ShopInitialization, LostTowerInitialization, NormalGacha1, NormalGacha10,
    HighGacha1, HighGacha10, GearGacha, GearGacha10, Gacha10, GearGachaFree1, GearGachaFree10, OptionChange, ArenaTicket,
    TrialDunHPRecover, TrialDunResurrect)

struct StockItemDef : ItemBaseDef {
    // The uses carry no explicit numbers, so add a new one at the end: in the middle it would
    // shift the number of all that follow.
    StockItemUseType useType{};
    int useParam = 0, shopUse = 0, skillId = 0;
    FIELDS_ON(StockItemDef, ItemBaseDef, useType, useParam, shopUse, skillId)
};

class StockItemDB : public DictionaryDB<StockItemDB, StockItemDef> {
public:
    // Empty if there are none. The pointers lead to the table's own records, so don't delete them.
    std::vector<const StockItemDef*> FindExpItemDef();    // those that give a hero experience
};
