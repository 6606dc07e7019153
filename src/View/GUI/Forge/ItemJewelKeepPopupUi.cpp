/*
 * Both static entry points open the popup with a piece of gear and one stack of stones. Only
 * AskSocketProtection attaches a callback, so a popup opened by ShowSocketProtection applies
 * nothing. While it is open, _holeIdx holds a 0 or 1 per slot: a click flips one flag if the
 * stones suffice, ShowSlots redraws ticks and price from the flags, and applying closes the popup
 * with a copy of them.
 */
#include "View/GUI/Forge/ItemJewelKeepPopupUi.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/DisplayTexts.h"

#include <algorithm>
#include <numeric>

COMPONENT(ItemJewelKeepPopupUi)

static bool IsPrecious(IItem& gear) { return ItemDB::Get().GetDef(gear.itemId).rarity >= MiscDB::Get().jewelHoleProtect(); }

bool ItemJewelKeepPopupUi::IsOffered()
{
    // Goes through the definitions, not through what the player owns.
    return std::ranges::any_of(
        GearItemDB::Get().GetAllDefs(), [](const GearItemDef* gear) { return gear->rarity >= MiscDB::Get().jewelHoleProtect(); });
}

static KeepingGemPopUpUiParam MakeParam(const std::shared_ptr<IItem>& gear, const Item& stones)
{
    return {._gearItem = gear, ._slotProtectItemNo = stones.itemNo, ._slotProtectItemCnt = stones.stack};
}

void ItemJewelKeepPopupUi::ShowSocketProtection(UiCtrl& screen, const std::shared_ptr<IItem>& gear)
{
    if (!gear || !IsPrecious(*gear))
        return talk::Tell(Tr("걸작이상의_아이템만_슬롯보호가능_팝업메시지"));
    if (const std::shared_ptr<Item> stones = IItemManager::Get().FindStackItem(StockItemUseType::JewelSlotProtect))
        screen.Open(MakeParam(gear, *stones));
    else
        talk::Tell(Tr("슬롯보호석_없음_팝업메시지"));
}

void ItemJewelKeepPopupUi::AskSocketProtection(
    UiCtrl& screen, const std::shared_ptr<IItem>& gear, std::function<void(const KeepingGemPopUpUiResult&)> then)
{
    const std::shared_ptr<Item> stones = IItemManager::Get().FindStackItem(StockItemUseType::JewelSlotProtect);
    // The empty result carries no protectHoleIdx, which tells the caller that nothing was chosen.
    // The gear must not be null here.
    if (!IsPrecious(*gear) || !stones || stones->stack < GetPrice(1))
        return then({});
    // If the popup closes with another button id, `then` is not called and the caller's action
    // does not go on.
    screen.Open(MakeParam(gear, *stones), [then](const KeepingGemPopUpUiResult& result) {
        if (result.btId == "Protect")
            then(result);
    });
}

int ItemJewelKeepPopupUi::GetPrice(int holeCount)
{
    const std::vector<int>& prices = MiscDB::Get().jewelHoleProtectCnt();
    // Adds up the first holeCount prices. With prices {1, 2, 4}, two sockets cost 3, and five cost
    // 7 because the table ends there.
    return std::accumulate(prices.begin(), prices.begin() + std::min(holeCount, int(prices.size())), 0);
}

void ItemJewelKeepPopupUi::OnTest()
{
    SetUiParam(KeepingGemPopUpUiParam{
        ._gearItem = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(110405), 0, true), ._slotProtectItemCnt = 4});
}

void ItemJewelKeepPopupUi::OnInit()
{
    // Has to come before ShowSlots, which reads one flag per slot.
    _holeIdx.assign(_slots.size(), 0);
    ShowSlots();
}

void ItemJewelKeepPopupUi::ShowSlots()
{
    // Gear with fewer holes than there are slots fills the rest with None.
    const std::vector<int> holes = _uiParam->_gearItem ? _uiParam->_gearItem->holes : std::vector<int>();
    for (size_t i = 0; i < _slots.size(); i++) {
        _slots[i].Show(i < holes.size() ? ItemOptType(holes[i]) : ItemOptType::None);
        _slotChecker[i]->Select(_holeIdx[i] == 1);
    }
    const int count = std::accumulate(_holeIdx.begin(), _holeIdx.end(), 0);
    _stoneCount->SetText(Tr("과금이벤트_1_LevelInvest_6", GetPrice(count), _uiParam->_slotProtectItemCnt));
}

void ItemJewelKeepPopupUi::OnClickProtectCheckBt(int hole)
{
    int& isKept = _holeIdx.at(size_t(hole));
    const int count = std::accumulate(_holeIdx.begin(), _holeIdx.end(), 0);
    // Only ticking is checked, unticking is free. The count leaves out this socket as it is still
    // 0, hence the + 1.
    if (isKept == 0 && GetPrice(count + 1) > _uiParam->_slotProtectItemCnt)
        return talk::Tell(Tr("보호석이_모자라_보호하기를_하지못한다는_알림팝업"));
    isKept = 1 - isKept;
    ShowSlots();
}

void ItemJewelKeepPopupUi::OnClickApplyBt()
{
    KeepingGemPopUpUiResult result;
    result.btId = "Protect";
    result.protectHoleIdx = _holeIdx;
    result.protectItemNo = _uiParam->_slotProtectItemNo;
    Close(std::move(result));
}
