/*
 * Keeps the mode (none, sell or break) and the items chosen in it, and sends them to be removed
 * after a question. The owner passes each touch on its list to TrySelectItemListEntry and draws
 * entries with UpdateItemListEntry, which marks the chosen ones. Changing the mode drops the
 * choice but doesn't redraw the list, so the owner has to do that.
 */
#include "View/GUI/Item/GearManageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Framework/Compat/QvUtilScene.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

#include <algorithm>

COMPONENT(GearManageUi)

static const ItemDef& DefOf(const std::shared_ptr<Item>& item) { return ItemDB::Get().GetDef(item->itemId); }

// ---- Modes ----

// Another mode begins with nothing chosen.
void GearManageUi::SetMode(RemoveType mode)
{
    const bool isOff = mode == RemoveType::NONE;
    _mode = mode;
    _selectedItems.clear();
    // The mode buttons show only while no mode is on. This switches all three back on when a mode
    // ends, so an owner that hides one must do so after Refresh.
    for (const Ref<Object>& object : {_modeBtGroup, _sellModeBt, _breakModeBt})
        object->SetActive(isOff);
    _sellUi->SetActive(mode == RemoveType::SELL);
    _breakUi->SetActive(mode == RemoveType::BREAK);
    QvUtil::SetActive(_optionSellBt, true);
    QvUtil::SetActive(_optionBreakBt, true);
    _gold->SetText("0");
}

void GearManageUi::Refresh() { CancelSelectionMode(); }
void GearManageUi::CancelSelectionMode() { SetMode(RemoveType::NONE); }

// Call it after Refresh or CancelSelectionMode, since both bring the break button back.
void GearManageUi::SetActiveModeBtGroupInCostume(bool isActive)
{
    SetActiveModeBtGroup(isActive);
    _breakModeBt->SetActive(false);
}

void GearManageUi::SetActiveSellUi(bool isActive)
{
    _sellUi->SetActive(isActive);
    _sellModeBt->SetActive(isActive);
    // Switching off ends only the sell mode; a break mode that is on stays on.
    _mode = isActive ? RemoveType::SELL : _mode == RemoveType::SELL ? RemoveType::NONE : _mode;
    _selectedItems.clear();
}

// ---- Choosing ----

void GearManageUi::UpdateItemListEntry(Object& target, int index, const Items& items) const
{
    const std::shared_ptr<Item>& item = items[size_t(index)];
    ItemEntryUiCtrl& entry = *layouts::FindPart<ItemEntryUiCtrl>(target);
    // Items are compared by pointer, so two equal items in the list are marked separately.
    entry.UpdateWith(*item, ItemEntryLook{.selected = std::ranges::count(_selectedItems, item) > 0, .useBigFrame = true});
    entry.EnableTouch(false);    // the list takes them
}

bool GearManageUi::TrySelectItemListEntry(Object& target, int index, const Items& items)
{
    if (_mode == RemoveType::NONE)
        return false;
    const std::shared_ptr<Item>& item = items[size_t(index)];
    // An item with sell == 0 can't be chosen in either mode. The touch still counts as handled, so
    // the owner doesn't go on to open the item.
    if (DefOf(item).sell == 0) {
        talk::Toast(Tr("판매불가_아이템"));
        return true;
    }
    // A touch toggles: erase returns 0 if the item wasn't chosen yet, and only then is it added.
    if (std::erase(_selectedItems, item) == 0)
        _selectedItems.push_back(item);
    QvUtil::SetActive(_mode == RemoveType::SELL ? _optionSellBt : _optionBreakBt, _selectedItems.empty());
    UpdateItemListEntry(target, index, items);
    OnItemSelectionChanged();
    return true;
}

void GearManageUi::OnItemSelectionChanged()
{
    int64_t gold = 0;
    // Three pieces at 200 add 600, and a stack of 0 counts as one piece. The price is widened
    // first so that the product is computed in 64 bits.
    for (const std::shared_ptr<Item>& item : _selectedItems)
        gold += int64_t(DefOf(item).sellPrice) * std::max(item->stack, 1);
    _gold->SetText(I18N::Number(gold));
}

// ---- Selling and breaking ----

void GearManageUi::Remove(RemoveType type, CallbackType onDone)
{
    // A request for a mode that isn't on does nothing, not even a toast.
    if (_mode != type)
        return;
    if (_selectedItems.empty())
        return talk::Toast(Tr("아이템을_먼저_선택해주세요"));
    // One item of rarity 3 or more is enough for the stronger warning.
    const bool isPrecious = std::ranges::any_of(_selectedItems, [](const auto& item) { return DefOf(item).rarity > 2; });
    const std::string_view question = type == RemoveType::SELL ? (isPrecious ? "판매경고_고등급" : "판매경고_확인")
                                                               : (isPrecious ? "분해경고_고등급" : "분해경고_확인");
    UiCtrl& screen = *GetObject().FindUp<UiCtrl>();
    // The items are copied into the callback, so what is sent is what was chosen when the question
    // was asked. onDone runs only with the reply; the choice itself isn't cleared here but by the
    // owner's next Refresh.
    talk::Ask(screen, Tr(question), [&screen, type, items = _selectedItems, onDone = std::move(onDone)] {
        talk::Send(screen, NetItemSell(type, items), [onDone](const RemoveItemResult&) {
            if (onDone)
                onDone();
        });
    });
}
