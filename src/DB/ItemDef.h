#pragma once
#include "DB/BattleVocabulary.h"
#include "Framework/Session/ServiceType.h"

// What all items have.
struct ItemBaseDef {
    int id = 0;    // its hundred thousands are the kind of item: ItemDB::GetItemType
    ServiceType serviceType{};
    std::string icon, icon2;
    int rarity = 0;
    int sell = 0, sellPrice = 0;    // sell 0: can neither be sold nor broken down
    std::vector<int> getLoc;        // where it can be found
    FIELDS(ItemBaseDef, id, serviceType, icon, icon2, rarity, sell, sellPrice, getLoc)

    const std::string& Name() const;
    const std::string& Desc() const;
    const std::string& Desc2() const;
    void SetName(std::string name) { _nameCache = std::move(name); }
    void SetDesc(std::string desc) { _descCache = std::move(desc); }

private:
    mutable std::string _nameCache, _descCache, _desc2Cache;
};

struct ReelMaterialQuantity {
    int itemId = 0, cnt = 0;
    FIELDS(ReelMaterialQuantity, itemId, cnt)
};

// An item as inventories, rewards and shops see it, whatever kind it is. Gear and costumes fill all of it.
struct ItemDef : ItemBaseDef {
    ItemType type{};
    BattleTypeMask battleMask{};    // which heroes may wear it
    ItemWearType wear{};
    int level = 0;
    ItemOptType mainOptType{};
    std::vector<int> mainOptValRange;
    int mainOptValU = 0;    // what an enhancement level adds
    std::vector<int> subOptTypeCands;
    int subOptNum = 0;
    int carving = 0;
    ItemOptType hole1Type{}, hole2Type{}, hole3Type{};
    int enhance = 0;
    int evolve = 0;          // 1: can evolve
    int enhancePoint = 0;    // the experience that it gives as material
    int enhancePrice = 0;    // gold for each material
    int evolveLegionLv1B = 0, evoleRequireLv = 0, evolveIds = 0, goldCost = 0;
    ReelMaterialQuantity evolveMtrls[4];    // up to the first without count
    int quality = 0;
    FIELDS_ON(ItemDef, ItemBaseDef, type, battleMask, wear, level, mainOptType, mainOptValRange, mainOptValU, subOptTypeCands,
        subOptNum, carving, hole1Type, hole2Type, hole3Type, enhance, evolve, enhancePoint, enhancePrice, evolveLegionLv1B,
        evoleRequireLv, evolveIds, goldCost, evolveMtrls, quality)
};
