/*
 * Turns chosen items into commands that put them on or take them off a hero. Each flow checks the
 * items in turn before it sends anything, so a single wrong one stops the whole with a toast.
 * Where gear would be replaced or removed, a popup asks first, and the command is sent from its
 * answer; ChangeGear ends in EquipGear either way. Costumes are sent without a popup. Slot numbers
 * in the commands are also the indexes in equipItems.
 */
#include "View/GUI/Barrack/EquipFlows.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/EquipCommands.h"
#include "View/GUI/Barrack/EquipPopups.h"
#include "View/GUI/Base/Talk.h"

// Gear and costumes have the slot of their wear type's number; jewels have none.
static bool IsWearable(const ItemDef& def) { return def.wear >= ItemWearType::Helmet && def.wear <= ItemWearType::Costume; }

static std::shared_ptr<Item> FindWorn(ICharacter& hero, ItemWearType slot)
{
    // The list may be shorter than the slot's number; that and the number 0 both mean that nothing
    // is worn there.
    const size_t index = size_t(slot);
    const int64_t itemNo = index < hero.equipItems.size() ? hero.equipItems[index] : 0;
    return itemNo ? IItemManager::Get().FindItem(itemNo) : nullptr;
}

static int FindSlot(ICharacter& hero, const Item& item)
{
    // Looks for this very item by its number, not for one of its kind; -1 means that the hero
    // doesn't wear it.
    const auto found = std::ranges::find(hero.equipItems, item.itemNo);
    return found == hero.equipItems.end() ? -1 : int(found - hero.equipItems.begin());
}

static bool CanPay(PriceUnitType unit, int count)
{
    // Only gold is compared here, any other unit passes. Too little gold leads to the shop and
    // gives false, so the caller sends nothing.
    if (unit != PriceUnitType::Gold || IPlayerManager::Get().GetPlayerData().gold >= count)
        return true;
    IScreens::Get().GoToGoldShop();
    return false;
}

template<class Command> static void Send(Command command, UiUtil::OnDone onDone)
{
    // The callback may be empty, so it is tested before the call.
    NetSend(std::move(command), [onDone = std::move(onDone)](const DefaultResult&) {
        if (onDone)
            onDone();
    });
}

// ---- Gear ----

void UiUtil::EquipGear(const Hero& hero, const ItemList& items, bool withUnequip, int64_t liftItemNo, OnDone onDone)
{
    const int battle = int(CharacterDB::Get().GetDef(hero->charId).battle);
    EquipCharacterItems slots;
    for (const auto& item : items) {
        const ItemDef& def = ItemDB::Get().GetDef(item->itemId);
        if (def.type != ItemType::Gear)
            return talk::Toast(Tr("장비_아이템_아님"));
        // The mask holds one bit for each battle type: type 2 tests 1 << 2, which is 4.
        if (!IsWearable(def) || !(int(def.battleMask) & (1 << battle)))
            return talk::Toast(Tr("착용불가_아이템입니다"));
        slots.push_back({int(def.wear), item->itemNo});
    }
    // An empty list sends nothing, and then onDone isn't called either.
    if (!slots.empty())
        Send(NetEquipAttach(hero->charNo, std::move(slots), withUnequip, liftItemNo), std::move(onDone));
}

void UiUtil::ChangeGear(const Hero& hero, const ItemList& items, bool isAuto, OnDone onDone)
{
    ItemList worn, replaced;
    for (const auto& item : items) {
        // Nulls stay in worn so that it runs parallel to items, while the cost counts only what is
        // really there. Two items, the first for a free slot, give worn {null, old} and replaced
        // {old}.
        worn.push_back(FindWorn(*hero, ItemDB::Get().GetDef(item->itemId).wear));
        if (worn.back())
            replaced.push_back(worn.back());
    }
    // With all the slots free there is nothing to ask or pay.
    if (replaced.empty())
        return EquipGear(hero, items, false, 0, std::move(onDone));
    const UnequipCost cost = UnequipCost::Of(replaced);
    IScreens::Get().ShowPopup(ItemEquipChangePopupUiParam{.newItems = items,
                                  .oldItems = worn,
                                  .cost = cost,
                                  .type = isAuto ? ItemEqipChangePopUpType::Auto : ItemEqipChangePopUpType::Manual},
        [hero, items, cost, onDone = std::move(onDone)](const UiResult& result) {
            // Going on with removal asks no price and sends withUnequip as false. Going on with
            // unequipping must pass CanPay and sends the lift item. Any other answer changes
            // nothing.
            if (result.btId == ItemEquipChangePopupUi::goWithRemove)
                EquipGear(hero, items, false, 0, onDone);
            else if (result.btId == ItemEquipChangePopupUi::goWithUnequip && CanPay(cost.unit, cost.count))
                EquipGear(hero, items, true, cost.liftItemNo, onDone);
        });
}

void UiUtil::UnequipGear(const Hero& hero, const ItemList& items, OnDone onDone)
{
    EquipCharacterItems slots;
    for (const auto& item : items) {
        if (ItemDB::Get().GetDef(item->itemId).type != ItemType::Gear)
            return talk::Toast(Tr("장비_아이템_아님"));
        // Items that this hero doesn't wear are left out of the command.
        if (const int slot = FindSlot(*hero, *item); slot >= 0)
            slots.push_back({slot});
    }
    const UnequipCost cost = UnequipCost::Of(items);
    // The answer comes later, so the handler holds its own copies of the hero, the slots and the
    // cost.
    IScreens::Get().ShowPopup(
        ItemUnequipPopupUiParam{.costType = cost.unit, .costCnt = cost.count, .unequipType = ItemUnequipType::Gear},
        [hero, slots, cost, onDone = std::move(onDone)](const UiResult& result) {
            // The purse is looked at only after the Ok, so the popup also opens for a player who
            // can't pay.
            if (result.btId == ButtonId::Ok && CanPay(cost.unit, cost.count))
                Send(NetEquipDetach(hero->charNo, slots, cost.liftItemNo), onDone);
        });
}

// ---- Costumes ----

void UiUtil::EquipCostume(const Hero& hero, const ItemList& items, OnDone onDone)
{
    EquipCharacterItems slots;
    for (const auto& item : items) {
        const ItemDef& def = ItemDB::Get().GetDef(item->itemId);
        if (def.type != ItemType::Costume)
            return talk::Toast(Tr("코스튬_아이템_아님"));
        if (!IsWearable(def))
            return talk::Toast(Tr("착용불가_아이템입니다"));
        slots.push_back({int(def.wear), item->itemNo});
    }
    // Costumes go to their own address, with withUnequip set and no lift item.
    if (!slots.empty())
        Send(NetEquipAttach(hero->charNo, std::move(slots), true, 0, RestUri2::EquipCharacterCostume), std::move(onDone));
}

void UiUtil::UnequipCostume(const Hero& hero, const ItemList& items, OnDone onDone)
{
    EquipCharacterItems slots;
    int gold = 0;
    for (const auto& item : items) {
        const ItemDef& def = ItemDB::Get().GetDef(item->itemId);
        if (def.type != ItemType::Costume)
            return talk::Toast(Tr("장비_아이템_아님"));
        if (const int slot = FindSlot(*hero, *item); slot >= 0)
            slots.push_back({slot});
        // The price depends on the rarity: items of rarity 1 and 3 add the entries 1 and 3 of the
        // table. A rarity beyond its end throws.
        gold += MiscDB::Get().unequipGearGold().at(size_t(def.rarity));
    }
    // The slots are tested first, because CanPay may open the shop, which makes no sense with
    // nothing to take off.
    if (!slots.empty() && CanPay(PriceUnitType::Gold, gold))
        Send(NetEquipDetach(hero->charNo, std::move(slots), 0, RestUri2::EquipCharacterCostume), std::move(onDone));
}
