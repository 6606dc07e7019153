/*
 * Remembers for each account how heroes and two lists of items are sorted, as one record saved
 * through GameOption.
 */
#pragma once
#include "Logic/Option/GameOption.h"

ENUM(CharacterSortType, int, Name, Atk, Def, Hp, AtkSpd, Rarity, Level, Elem, ID, None = -1)
ENUM(ItemSortType, int, Level, Rarity, Power, Name, Atk, Def, Hp, Crit, AtkSpeed, JewelSlotType, ItemMainOptVal, BirthGrade,
    None = -1)

struct CharacterSortOption {
    bool ascending = false;
    CharacterSortType sortType = CharacterSortType::Atk;
    FIELDS(CharacterSortOption, ascending, sortType)
};

struct ItemSortOP {
    ItemSortType sortType = ItemSortType::Level;
    bool ascending = false;
    FIELDS(ItemSortOP, sortType, ascending)
};

// Items are sorted by the first step, equal ones by the next. There is always one.
class ItemSortOption {
public:
    ItemSortOption() = default;
    explicit ItemSortOption(std::vector<ItemSortOP> steps) : _ops(std::move(steps)) {}

    // Not const, because an empty list, whether read from a file or set by a caller, is filled
    // with one step by Power here. The reference shows the new steps after SetSortActions, but
    // references to single steps don't outlast it.
    const std::vector<ItemSortOP>& ops()
    {
        if (_ops.empty())
            _ops = {{ItemSortType::Power}};
        return _ops;
    }
    void SetSortActions(std::vector<ItemSortOP> steps) { _ops = std::move(steps); }
    // After SetSortActions({}), index 0 gives Power, descending. An index past the end, or a
    // negative one, makes at() throw.
    const ItemSortOP& GetSortActionOfIdx(int i) { return ops().at(size_t(i)); }

private:
    std::vector<ItemSortOP> _ops{{ItemSortType::Power}};
    FIELDS(ItemSortOption, _ops)
};

class InventoryOption : public GameOptionBase<InventoryOption> {
public:
    CharacterSortOption charSortOption;
    ItemSortOption equipItemSortOption, normItemSortOption;

private:
    FIELDS_ON(InventoryOption, GameOption, charSortOption, equipItemSortOption, normItemSortOption)
};
