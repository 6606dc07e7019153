#pragma once
#include "Engine/Base/Registry.h"

struct ArenaBattlePlayer;
struct ItemDef;
struct SkillModSpec;

// An item that somebody owns: a piece of gear, a jewel, a stack of material. Only the managers change one; everybody else
// takes it as IItem.
struct Item {
    int64_t itemNo = 0;
    int itemId = 0;         // its hundred thousands are the kind of item
    int lv = 0, exp = 0;    // of its enhancement
    int stack = 0;
    int mainOptVal0 = 0;                   // of the main option, as it was rolled
    std::vector<int> optVals, optTypes;    // of the sub options
    int skillVal = 0;
    int flags = 0;                                    // not 0 while a hero wears it
    std::vector<int> holes;                           // kinds of jewels that fit in
    std::vector<int64_t> jewelIds;                    // item numbers of those that are in, 0: none
    std::weak_ptr<ArenaBattlePlayer> battlePlayer;    // the snapshot it belongs to; none: the player's own item
    FIELDS(Item, itemNo, itemId, lv, exp, stack, mainOptVal0, optVals, optTypes, skillVal, flags, holes, jewelIds)
    ALIASES(Item, "mainOptVal=mainOptVal0", "subOptVals=optVals", "subOptTypes=optTypes")

    int mainOptVal() const { return mainOptVal0; }
    const std::vector<int>& subOptVals() const { return optVals; }
    const std::vector<int>& subOptTypes() const { return optTypes; }
    int mainOptValWithLv() const;

    // Its definition as it was at first use. An item that turned into another needs a reset.
    const ItemDef* itemDefCache() const;
    const SkillModSpec* skillModSpecCache() const;    // what a piece of gear changes of a skill
    void ResetItemDefCache(const ItemDef* def);

    std::shared_ptr<Item> clone() const;    // without what it looked up

private:
    mutable const ItemDef* _itemDefCache = nullptr;
    mutable std::shared_ptr<const SkillModSpec> _skillModSpecCache;
};
using IItem = const Item;
