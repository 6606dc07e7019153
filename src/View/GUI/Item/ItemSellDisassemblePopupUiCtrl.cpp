/*
 * Picks items from the bag by saved conditions and sells or breaks them in one command. OnInit
 * copies the conditions from GeneralOption, the buttons change only that copy, and OnClose writes
 * it back and saves it, whether or not something was sold. OK gathers the matching items, asks
 * with their number, and closes after the reply.
 */
#include "View/GUI/Item/ItemSellDisassemblePopupUiCtrl.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Engine/Base/Numbers.h"
#include "Logic/Common/DisplayNames.h"
#include "View/GUI/Base/Talk.h"

COMPONENT(ItemSellDisassemblePopupUiCtrl)

void ItemSellDisassemblePopupUiCtrl::OnInit()
{
    const bool isBreak = _uiParam->_removeType == RemoveType::BREAK;
    _conditions = GeneralOption::Get().itemBulkSell;
    _titleLb->SetText(Tr(isBreak ? "조건_분해" : "조건_판매"));
    _descLb->SetText(Tr(isBreak ? "조건_분해_팝업" : "조건_판매_팝업"));
    _rarityListObj->SetActive(false);
    _checkBoxsBtUi->SetActive(_uiParam->_itemType != ItemType::Jewel);
    ShowConditions();
}

void ItemSellDisassemblePopupUiCtrl::OnClose()
{
    GeneralOption::Get().itemBulkSell = _conditions;
    GeneralOption::Get().Save();
}

// ---- Conditions ----

void ItemSellDisassemblePopupUiCtrl::ShowConditions()
{
    _selectRarityBtLb->SetText(ItemRarityNames::GetTypeString(_conditions.rarity));
    _weaponCheckBt->Select(_conditions.weapon);
    _armourCheckBt->Select(_conditions.Armor);
    _accessoryCheckBt->Select(_conditions.accessory);
    _enhanceCheckBt->Select(_conditions.enhance);
    _exclusiveCheckBt->Select(_conditions.exclusive);
}

void ItemSellDisassemblePopupUiCtrl::Flip(bool ItemBulkSellOption::*condition)
{
    _conditions.*condition = !(_conditions.*condition);
    // The buttons are drawn again from the conditions, which are the one source of what is ticked.
    ShowConditions();
}

void ItemSellDisassemblePopupUiCtrl::OnClickSelectGradeBt() { _rarityListObj->SetActive(!_rarityListObj->IsActiveSelf()); }

void ItemSellDisassemblePopupUiCtrl::OnClickGradeBt()
{
    _rarityListObj->SetActive(false);
    // The rarity is the _btId of the clicked button, read as a number; an id that is no number
    // keeps the old choice.
    _conditions.rarity = int(ParseInt(UISmartButton::current->_btId).value_or(_conditions.rarity));
    ShowConditions();
}

// ---- What meets them ----

IItemManager::Items ItemSellDisassemblePopupUiCtrl::GetMatchingItems() const
{
    using enum ItemWearType;
    const IItemManager& manager = IItemManager::Get();
    const bool isJewel = _uiParam->_itemType == ItemType::Jewel;
    // The ticked kinds decide which slots are searched. With none ticked the list stays empty and
    // no gear matches. Jewels ignore the ticks and search All.
    std::vector<ItemWearType> slots;
    if (_conditions.weapon)
        slots.push_back(Weapon);
    if (_conditions.Armor)
        slots.insert(slots.end(), {Armor, Glove, Shoes, Helmet});
    if (_conditions.accessory)
        slots.insert(slots.end(), {Ring, Necklace});
    if (isJewel)
        slots = {All};

    IItemManager::Items matching;
    for (ItemWearType slot : slots)
        for (const auto& item : manager.GetItems(_uiParam->_itemType, true, IItemManager::allBattleTypes, slot)) {
            const ItemDef& def = ItemDB::Get().GetDef(item->itemId);
            const GearItemDef* gear = isJewel ? nullptr : GearItemDB::Get().FindDef(item->itemId);
            const bool isExclusive = gear && gear->charIdOrJobType != -1;
            // enhance and exclusive protect items instead of adding them: a ticked enhance spares
            // level 1 and up. The rarity is an upper limit that is itself included, so 2 takes 0,
            // 1 and 2.
            const bool isSpared = (_conditions.enhance && item->lv >= 1) || (_conditions.exclusive && isExclusive);
            if (def.sell != 0 && def.rarity <= _conditions.rarity && !isSpared)
                matching.push_back(item);
        }
    return matching;
}

void ItemSellDisassemblePopupUiCtrl::OnClickOkBt()
{
    const IItemManager::Items items = GetMatchingItems();
    if (items.empty())
        return talk::Tell(*this, Tr("해당아이템_없음"), [this] { Close(UiResult{ButtonId::Ok}); });
    const RemoveType type = _uiParam->_removeType;
    int64_t gold = 0;
    // Widened before multiplying, so large sums do not overflow an int. A stack of 0 counts as one
    // piece; 300 gold at a stack of 3 adds 900.
    for (const auto& item : items)
        gold += int64_t(ItemDB::Get().GetDef(item->itemId).sellPrice) * std::max(item->stack, 1);
    const std::string question =
        type == RemoveType::BREAK ? Tr("조건_분해_확인", items.size()) : Tr("조건_판매_확인", items.size(), I18N::Number(gold));
    // items is captured by value, so exactly the items that were counted in the question are sent.
    talk::Ask(*this, question, [this, type, items] {
        talk::Send(*this, NetItemSell(type, items), [this](const RemoveItemResult&) { Close(UiResult{ButtonId::Ok}); });
    });
}
