#pragma once
#include "DB/BattleVocabulary.h"
#include "Entity/Item.h"

#include <array>

struct CharacterDef;
struct GearItemDef;
struct ItemDef;
enum class RewardType : int;

ENUM(CraftBlockReason, int, None, IsNotOwned, IsNotGear, IsNotCraftableItem, NeedMaxEnhanced, NotEnoughMaterials)
ENUM(ItemEnhanceBlockReason, int, None, IsAlreadyMaxLv, NotEnoughMaterials, NotEnoughGold)

// The rules of items: what they are, what their options are worth, and what the forge can make of them with what the player has.
namespace ItemUtil {
    using Items = std::vector<std::shared_ptr<Item>>;

    // ---- Kinds ----

    bool IsStackType(ItemType type);    // one item for all pieces of a kind
    bool IsStackType(int itemId);
    RewardType GetRewardType(int itemId);
    bool IsArmour(ItemWearType wear);
    bool IsWeapon(ItemWearType wear);
    bool IsAccessory(ItemWearType wear);
    bool IsArmour(const ItemDef& def);
    bool IsWeapon(const ItemDef& def);
    bool IsAccessory(const ItemDef& def);
    bool IsExclusiveItemForChar(const GearItemDef& gear, const CharacterDef& hero);
    int GetSoulItemCnt(int baseCharId);    // shards of the hero that the player has

    // ---- Options: 0 is the main one, which grows with the level, 1 to 4 are the sub options ----

    ItemOptType GetOptType(const Item& item, int index);
    ItemOptType GetOptType(const ItemDef& def, int index);
    std::string GetOptTypeString(const Item& item, int index);
    std::string GetOptTypeString(const ItemDef& def, int index);
    int GetOptVal(const Item& item, int index);
    int GetOptValMin(const Item& item, int index);
    int GetOptValMax(const Item& item, int index);
    int GetOptValMin(const ItemDef& def, int index);
    int GetOptValMax(const ItemDef& def, int index);
    int GetItemBaseOptVal(const Item& item);                     // of the main option
    int GetItemOptVal(const Item& item, ItemOptType type);       // of one option, without what the level adds
    int GetSumItemOptVal(const Item& item, ItemOptType type);    // of all options of the type
    bool HasOptionChange(const Item& item);                      // whether its options can be rolled anew

    // ---- Battle power ----

    using ItemOpts = std::array<int, size_t(ItemOptType::NumOfTypes_)>;    // sums by type
    ItemOpts GetItemOpts(const Item& item, bool includeJewelOptions);
    int GetTotalPower(const ItemOpts& opts);
    int GetTotalPower(const Item& item, bool includeJewelOptions = true);
    int GetTotalPowerRange(const ItemDef& def);    // the least that such an item can have

    // ---- Sockets and jewels ----

    std::string GetHoleType(const ItemDef& def, int index);
    std::string GetCurrHoleType(const Item& item, int index);
    int GetCurrHoleOptValue(const Item& item, int index);    // of the jewel in it, -1 for none
    bool HasJewelSlots(const Item& item);
    int GetEmptyHoleCount(const Item& item);
    bool ContainsJewel(const Item& item);
    bool CarveMaterialItemsExists(const Items& jewels, ItemWearType colour);
    bool CarveMaterialItemsExists(ItemWearType colour);                                          // among the player's free jewels
    bool CarveMaterialItemsExists(const Item& item);                                             // one that fits a socket
    bool ExistBetterCarvableJewel(const Items& jewels, ItemWearType colour, int64_t jewelNo);    // than the one in it, 0: none
    bool ExistBetterCarvableJewel(const Item& item);
    bool IsUpgradableJewel(const Item& item);

    // Gives a piece of gear or a costume that is made without a server what it has from the start: no sub options, free sockets.
    void AddWornParts(Item& item);
    void RollSubOptions(Item& item);    // the same: other options than before

    // ---- Enhancement: each level takes stones and gold ----

    struct EnhanceCost {
        int finalLv = 0;    // that the player can pay for
        int gold = 0, materials = 0;
    };
    ItemEnhanceBlockReason GetEnhanceBlockReason(const Item& item);    // None: it can be enhanced
    bool HasEnhanceable(const Item& item);                             // and the forge is open
    int GetEnhanceMaterialCount(const Item& item);                     // for the next level, 0 at the top
    EnhanceCost CalcMaxEnhanceCost(const Item& item);
    int CalcEnhanceGoldCost(const Item& item, int materialCount);

    // By experience, where items and not stones are the material. Gear and costumes have levels of their own, by rarity.
    struct EnhanceState {
        int lv = 0, exp = 0;
        bool operator==(const EnhanceState&) const = default;
    };
    EnhanceState CalcItemEnhancedExp(ItemType type, int rarity, EnhanceState old, int addedExp);
    int CalcItemRewardExp(ItemType type, int rarity, EnhanceState from, EnhanceState to);
    int CalcMaterialItemsGainExp(const Items& materials);

    // ---- What else the forge can do with an item now ----

    bool HasEvolvable(const Item& item);                         // it can be refined
    CraftBlockReason GetCraftBlockReason(const Item& item);      // None: it can be crafted into another
    CraftBlockReason GetAlchemyBlockReason(const Item& item);    // None: it can be transmuted
    inline bool IsCraftable(const Item& item) { return GetCraftBlockReason(item) == CraftBlockReason::None; }
    inline bool IsAlchemizable(const Item& item) { return GetAlchemyBlockReason(item) == CraftBlockReason::None; }
    bool IsCombinable(const Item& item);
    bool HasCombinable(const Item& baseItem);    // there is a second piece for it
    bool CanTurnInto(const Item& item);     // another piece: by alchemy or crafting if it has such a recipe, else by refining
    bool HasForgeWork(const Item& item);    // any tab of the forge has something to do for this piece of gear or jewel
}

// Option values as players read them: ten-thousandths as percent.
namespace ItemOptUiUtil {
    float ToFloat(ItemOptType type, int value);
    std::string ToString(ItemOptType type, int value);    // "120", "4.5%"
    std::string Describe(ItemOptType type, int value);    // in words; an option without any by its name and value
}
