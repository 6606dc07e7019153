/*
 * Lays out the player's inventories, which take their size from a common base and add a list of
 * their own kind. Entries are held by shared pointers, so others can hold on to the same character
 * or item. Parties and the selected guardian refer to their characters by number instead, which
 * means a lookup in the lists. The item inventories differ just in name and list, so one macro
 * produces them.
 */
#pragma once
#include "Entity/Character.h"
#include "Entity/Item.h"

// What a party is for. Each purpose has its own.
namespace CharacterPartyType {
    // Counted from 0 without explicit numbers, so Special is 11 and WeeklyDungeon3 is 15.
    // CharacterParty stores the bare number, so a name inserted in the middle would change what
    // later numbers mean.
    enum : int {
        Default,
        ArenaDefense,
        ArenaOffense,
        GuildWar,
        WorldRaid,
        LostTower,
        GWarDefense,
        GWarNomination,
        Expedition,
        MonsterRush,
        Boss,
        Special,
        WorldRaid2,
        WeeklyDungeon1,
        WeeklyDungeon2,
        WeeklyDungeon3
    };
}

struct CharacterParty {
    int type = CharacterPartyType::Default;
    // A new party starts with an empty vector, not with four zeros, so check the size before using
    // an index.
    std::vector<int64_t> charNos;    // four, 0: nobody
    int64_t guardianNo = 0, leaderNo = 0;
    FIELDS(CharacterParty, type, charNos, guardianNo, leaderNo)
};

// Everything that the player owns comes in one inventory for each kind.
struct Inventory {
    int size = 0;    // how much fits in
    FIELDS(Inventory, size)
};

struct CharacterInventoryStatus : Inventory {
    std::vector<std::shared_ptr<Character>> characters;
    // Without a value there is no word on parties at all, which differs from an empty list of
    // them.
    std::optional<std::vector<CharacterParty>> parties;
    int selectedPartySkillId = 0;
    FIELDS_ON(CharacterInventoryStatus, Inventory, characters, parties, selectedPartySkillId)
};

struct GuardianInventoryStatus : Inventory {
    std::vector<std::shared_ptr<Character>> guardians;
    int64_t selectedGuardianNo = 0;
    FIELDS_ON(GuardianInventoryStatus, Inventory, guardians, selectedGuardianNo)
};

// The second argument becomes the member's name and is also what FIELDS_ON receives. With
// GearInventoryStatus and gears, for example, the struct gets a vector called gears, so renaming
// the argument renames the field as well.
#define ITEM_INVENTORY_(Type, list)                                                                                              \
    struct Type : Inventory {                                                                                                    \
        std::vector<std::shared_ptr<Item>> list;                                                                                 \
        FIELDS_ON(Type, Inventory, list)                                                                                         \
    };
ITEM_INVENTORY_(StockInventoryStatus, stocks)
ITEM_INVENTORY_(GearInventoryStatus, gears)
ITEM_INVENTORY_(CostumeInventoryStatus, costumes)
ITEM_INVENTORY_(SiegeInventoryStatus, sieges)
ITEM_INVENTORY_(ReelInventoryStatus, reels)
ITEM_INVENTORY_(SoulInventoryStatus, souls)
ITEM_INVENTORY_(MaterialInventoryStatus, materials)
ITEM_INVENTORY_(ConstructionInventoryStatus, constructions)
ITEM_INVENTORY_(JewelInventoryStatus, jewels)
ITEM_INVENTORY_(StatueInventoryStatus, statues)
#undef ITEM_INVENTORY_
