#include "View/GUI/Item/CostumeItemPopupUi.h"

#include "DB/CostumeItemDB.h"
#include "Logic/LogicEvents.h"

COMPONENT(CostumeItemPopupUi)

void CostumeItemPopupUi::OnTest()
{
    SetUiParam(CostumeItemPopupUiParam{.costumeItemDef = CostumeItemDB::Get().GetAllDefs().front()});
}

void CostumeItemPopupUi::OnInit()
{
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
    const std::shared_ptr<IItem>& item = _uiParam->item;
    _modelUi->Show(item ? CostumeItemDB::Get().FindDef(item->itemId) : _uiParam->costumeItemDef);
    Refresh();
}

void CostumeItemPopupUi::OnRefresh(int /*flags*/)
{
    _itemPanel->Show({.item = _uiParam->item, .itemDef = _uiParam->costumeItemDef, .usage = _uiParam->usage}, false);
}
