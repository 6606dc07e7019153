/*
 * Fills the popup once from ItemUtil::CalcMaxEnhanceCost, which gives the level that can be
 * reached, the materials and the gold. Nothing is spent here.
 */
#include "View/GUI/Forge/MaxEnhancePopUpUiCtrl.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"

COMPONENT(MaxEnhancePopUpUiCtrl)

void MaxEnhancePopUpUiCtrl::OnTest()
{
    SetUiParam(MaxEnhancePopUpUiParam{._item = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(110405), 0, true)});
}

void MaxEnhancePopUpUiCtrl::OnInit()
{
    // Without an item the labels stay as they are.
    if (!_uiParam->_item)
        return;
    const ItemUtil::EnhanceCost cost = ItemUtil::CalcMaxEnhanceCost(*_uiParam->_item);
    const int materialId = GearItemDB::Get().GetDef(_uiParam->_item->itemId).enhanceItemId;
    _currItemLv->SetText(Format("+{0}", _uiParam->_item->lv));
    _enhanceItemLv->SetText(Format("+{0}", cost.finalLv));
    // The slot shows only which material it is, so its own count is off; the label below tells the
    // number.
    _materialItemUi->Setup(Reward(ItemUtil::GetRewardType(materialId), 0, materialId), {.showCount = false});
    _materialItemCntLb->SetText(I18N::Number(cost.materials));
    _goldLb->SetText(I18N::Number(cost.gold));
}
