#pragma once
#include "Engine/Base/Registry.h"

// What something costs. Units from 304000 up are the ids of their items.
ENUM(PriceUnitType, int, Unknown = -1, Cash, Gem, Mileage, Gold, GuildCoin, ArenaCoin, AncientCoin, ShopDisplayRight,
    LostTowerInitRight, SummonRightNormalGacha1, SummonRightNormalGacha10, SummonRightHighGacha1, SummonRightHighGacha10,
    GearLiftStone, HighExplorerSummonStone = 304000, LegendExplorerSummonStone, HighFighterSummonStone = 305000,
    LegendFighterSummonStone, HighDragonHunterSummonStone = 306000, LegendDragonHunterSummonStone,
    HighConquerorSummonStone = 307000, LegendConquerorSummonStone, ArenaTicket, EquipmentItemOptionChangeTicket,
    ItemSummonTicket1, ItemSummonTicket10)
