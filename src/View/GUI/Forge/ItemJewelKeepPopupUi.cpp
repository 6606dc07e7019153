#include "View/GUI/Forge/ItemJewelKeepPopupUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/DisplayTexts.h"

#include <numeric>

COMPONENT(ItemJewelKeepPopupUi)

void ItemJewelKeepPopupUi::AskSocketProtection(
    UiCtrl& screen, const std::shared_ptr<IItem>& gear, std::function<void(const KeepingGemPopUpUiResult&)> then)
{
    const std::shared_ptr<Item> stones = IItemManager::Get().FindStackItem(StockItemUseType::JewelSlotProtect);
    const bool isPrecious = ItemDB::Inst().GetDef(gear->itemId).rarity >= MiscDB::Inst().jewelHoleProtect();
    if (!isPrecious || !stones || stones->stack < GetPrice(1))
        return then({});
    screen.Open(
        KeepingGemPopUpUiParam{._gearItem = gear, ._slotProtectItemNo = stones->itemNo, ._slotProtectItemCnt = stones->stack},
        [then](const KeepingGemPopUpUiResult& result) {
            if (result.btId == "Protect")
                then(result);
        });
}

int ItemJewelKeepPopupUi::GetPrice(int holeCount)
{
    const std::vector<int>& prices = MiscDB::Inst().jewelHoleProtectCnt();
    return std::accumulate(prices.begin(), prices.begin() + std::min(holeCount, int(prices.size())), 0);
}

void ItemJewelKeepPopupUi::OnTest()
{
    SetUiParam(KeepingGemPopUpUiParam{
        ._gearItem = IItemManager::Get().CreateItem(ItemDB::Inst().GetDef(110405), 0, true), ._slotProtectItemCnt = 4});
}

void ItemJewelKeepPopupUi::OnInit()
{
    _holeIdx.assign(_slots.size(), 0);
    ShowSlots();
}

void ItemJewelKeepPopupUi::ShowSlots()
{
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
