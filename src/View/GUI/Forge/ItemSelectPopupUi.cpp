/*
 * The popup offers gear for one slot of a combination and returns the chosen piece. FindGear
 * builds the list once in OnInit, and from then on _selectedGearItemIdx is an index into it, with
 * -1 for no choice. ShowList draws both the marks and the state of the button from that index, so
 * it runs again after each click.
 */
#include "View/GUI/Forge/ItemSelectPopupUi.h"

#include "DB/ItemDB.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Logic/Common/GameRules.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

COMPONENT(ItemSelectPopupUi)

IItemManager::Items ItemSelectPopupUi::FindGear(const ItemSelectPopupUiParam& param)
{
    const IItemManager& manager = IItemManager::Get();
    if (param._slotType == CombineItemSlotType::Main) {
        IItemManager::Items gear = manager.GetItemsSorted(ItemType::Gear);
        std::erase_if(gear, [](const auto& item) { return !UiUtil::IsCombinableMainGear(*item); });
        return gear;
    }
    // Without a main piece there is nothing to match, and OnInit then shows the warning for an
    // empty list.
    if (!param._mainItem)
        return {};
    const ItemWearType wear = ItemDB::Get().GetDef(param._mainItem->itemId).wear;
    // Narrows the search to the wear type of the main piece first; IsCombinableSubGear then judges
    // the pair.
    IItemManager::Items gear = manager.GetItemsSorted(ItemType::Gear, true, IItemManager::allBattleTypes, wear);
    std::erase_if(gear, [&](const auto& item) { return !UiUtil::IsCombinableSubGear(*item, *param._mainItem); });
    return gear;
}

void ItemSelectPopupUi::OnTest()
{
    for (int gearId : {110401, 110402, 110403, 110405}) {
        const ItemDef& def = ItemDB::Get().GetDef(gearId);
        // Brings the test gear to the level that its definition requires.
        if (const std::shared_ptr<Item> gear = IItemManager::Get().CreateItem(def, 0, true))
            gear->lv = def.evoleRequireLv;
    }
}

void ItemSelectPopupUi::OnInit()
{
    _gearItems = FindGear(*_uiParam);
    const auto& chosen = _uiParam->_slotType == CombineItemSlotType::Main ? _uiParam->_mainItem : _uiParam->_subItem;
    // Compares pointers, not contents: only the very same item object is found again. A copy, or
    // no earlier choice, gives -1.
    const auto found = std::ranges::find(_gearItems, chosen);
    _selectedGearItemIdx = found == _gearItems.end() ? -1 : int(found - _gearItems.begin());
    _warningNoItem->SetActive(_gearItems.empty());
    ShowList();
}

void ItemSelectPopupUi::ShowList()
{
    _selectBt->SetButtonEnabled(_selectedGearItemIdx != -1);
    _itemListView->Init(
        int(_gearItems.size()),
        [this](Object& entry, int index) {
            ItemEntryUiCtrl& slot = *layouts::FindPart<ItemEntryUiCtrl>(entry);
            slot.UpdateWith(*_gearItems[size_t(index)], ItemEntryLook{.selected = index == _selectedGearItemIdx});
            slot.EnableTouch(false);
        },
        {},
        [this](Object&, int index) {
            _selectedGearItemIdx = index;
            // Redraws the whole list, which also takes the mark off the piece chosen before.
            ShowList();
        },
        true);
}

void ItemSelectPopupUi::OnClickConfirm()
{
    // Guards the index, as -1 must not reach _gearItems.
    if (_selectedGearItemIdx != -1)
        Close(ItemSelectPopupUiResult{{ButtonId::Ok}, _gearItems[size_t(_selectedGearItemIdx)]});
}
