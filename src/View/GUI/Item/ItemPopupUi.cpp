/*
 * Places one or two item panels and fills them from the same parameter. OnInit listens for item
 * changes before the first Refresh, and each change asks for another refresh, which lays out both
 * panels anew.
 */
#include "View/GUI/Item/ItemPopupUi.h"

#include "DB/ItemDB.h"
#include "Logic/Common/LootingCntHint.h"
#include "Logic/LogicEvents.h"
#include "Ports/IItemManager.h"

COMPONENT(ItemPopupUi)

void ItemPopupUi::OnTest()
{
    const auto make = [](int itemId, int lv) {
        const std::shared_ptr<Item> item = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, true);
        if (item) {
            item->lv = lv;
            item->optTypes = {int(ItemOptType::Hp), int(ItemOptType::CriticalRate), int(ItemOptType::HitRate), 0};
            item->optVals = {40 * lv, 260 - 20 * lv, 120, 0};
        }
        return item;
    };
    const std::shared_ptr<Item> worn = make(110205, 3);
    if (worn)
        worn->flags = 1;
    SetUiParam(ItemPopupUiParam{.item = make(110405, 2), .itemDef = &ItemDB::Get().GetDef(110205), .wornItem = worn});
}

void ItemPopupUi::OnInit()
{
    _itemPanel->SetRequiredCnt(LootingCntHint::GetRequiredCnt());
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void ItemPopupUi::OnRefresh(int /*flags*/)
{
    const bool isPair = bool(_uiParam->wornItem);
    Vec3 place = _wornPanel->GetObject().GetLocalPosition();
    // The worn panel never moves, so its x is a fixed measure: at 250 it puts the item at -250,
    // and a lone item at 0.
    place.x = isPair ? -place.x : 0;
    _itemPanel->GetObject().SetLocalPosition(place);
    _itemPanel->Show(*_uiParam, false);
    _wornPanel->SetActive(isPair);
    if (!isPair)
        return;
    // In the copy the worn item becomes the item itself, with nothing left to compare it with.
    ItemPopupUiParam worn = *_uiParam;
    worn.item = std::exchange(worn.wornItem, nullptr);
    _wornPanel->Show(worn, true);
}
