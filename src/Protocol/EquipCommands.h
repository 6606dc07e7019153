#pragma once
#include "Net/NetProtocolGeneric.h"

// What heroes wear. Gear and costumes have paths of their own.

struct EquipCharacterItem {
    int idx = 0;           // the hero's slot
    int64_t itemNo = 0;    // 0: the slot is emptied
    FIELDS(EquipCharacterItem, idx, itemNo)
};
using EquipCharacterItems = std::vector<EquipCharacterItem>;

struct EquipCharacterItemParam : DefaultParam {
    int64_t charNo = 0;
    EquipCharacterItems items;
    int64_t gearLiftNo = 0;    // the stone that takes gear off, 0: for gold or for nothing
    bool unequip = false;      // gear that is replaced is taken off, not destroyed
    FIELDS_ON(EquipCharacterItemParam, DefaultParam, charNo, items, gearLiftNo, unequip)
};

struct NetEquipAttach : NetProtocolGeneric<EquipCharacterItemParam, DefaultResult> {
    NetEquipAttach(int64_t charNo, EquipCharacterItems items, bool withUnequip, int64_t liftItemNo = 0,
        RestUri2::Path path = RestUri2::EquipCharacterGear)
        : NetProtocolGeneric(path)
    {
        param.charNo = charNo;
        param.items = std::move(items);
        param.gearLiftNo = liftItemNo;
        param.unequip = withUnequip;
    }
    void DoRequestOffline() override;
};

struct NetEquipDetach : NetProtocolGeneric<EquipCharacterItemParam, DefaultResult> {
    NetEquipDetach(
        int64_t charNo, EquipCharacterItems items, int64_t liftItemNo = 0, RestUri2::Path path = RestUri2::EquipCharacterGear)
        : NetProtocolGeneric(path)
    {
        param.charNo = charNo;
        param.items = std::move(items);
        param.gearLiftNo = liftItemNo;
    }
    void DoRequestOffline() override;
};
