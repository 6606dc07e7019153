/*
 * Shows a costume given either as an item or as a bare definition. OnInit sets up the model and
 * the hero's texts once; OnRefresh fills the item panel, and does so again whenever items are
 * modified.
 */
#include "View/GUI/Item/CostumeItemPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "Engine/Ui/UILabel.h"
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
    // An item goes before a definition. The result may be null, and then the model's place and
    // both texts stay empty.
    const CostumeItemDef* costume = item ? CostumeItemDB::Get().FindDef(item->itemId) : _uiParam->costumeItemDef;
    _modelUi->Show(costume);
    const CharacterDef* hero = costume ? CharacterDB::Get().FindDef(costume->baseCharId) : nullptr;
    _heroName->SetText(hero ? hero->Name() : "");
    _heroDesc->SetText(hero ? hero->Desc() : "");
    Refresh();
}

void CostumeItemPopupUi::OnRefresh(int /*flags*/)
{
    _itemPanel->Show({.item = _uiParam->item, .itemDef = _uiParam->costumeItemDef, .usage = _uiParam->usage}, false);
}
