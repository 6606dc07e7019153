/*
 * Shows one item with its buttons and, below, either its set or the places where it is found. Show
 * stores the content and the def first, because the button handlers and the callbacks of later
 * dialogs read both long after it has returned. Forging, equipping and unequipping only close the
 * popup with a result that names the act. Selling and breaking are sent from here, and the popup
 * closes once the reply has come.
 */
#include "View/GUI/Item/ItemPanelUi.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SetItemDB.h"
#include "DB/StageDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/ItemCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Slots/LootingListEntryUi.h"
#include "View/Util/LootingList.h"

COMPONENT(ItemPanelUi)

void ItemPanelUi::Show(const ItemPopupUiParam& content, bool isWornBeside)
{
    _content = content;
    // A real item decides the def, even when itemDef is given too; itemDef counts only without an
    // item. One of the two must be there.
    _itemDef = content.item ? &ItemDB::Get().GetDef(content.item->itemId) : content.itemDef;
    Require(_itemDef, "There is no item to show.");
    _info->Show({*_itemDef, _content.item.get(), _content.character.get(), _content.wornItem.get()});
    _wornMark->SetActive(isWornBeside);
    _closeBt->SetActive(!isWornBeside);
    ShowButtons();
    ShowSetOrPlaces();
}

// ---- What can be done with it ----

void ItemPanelUi::ShowButtons()
{
    const std::shared_ptr<IItem>& item = _content.item;
    const bool canAct = item && _content.usage != ItemPopupUsage::ForJustView;
    const bool isGear = canAct && _itemDef->type == ItemType::Gear, isWorn = item && item->flags != 0;
    const bool isCostume = canAct && _itemDef->type == ItemType::Costume;
    const JewelItemDef* jewel = canAct ? JewelItemDB::Get().FindDef(item->itemId) : nullptr;
    const bool isSellable =
        isGear || isCostume || jewel || _itemDef->type == ItemType::Material || _itemDef->type == ItemType::Soulstone;

    _forgeBt->SetActive(isGear);
    // isGear and jewel both imply canAct, and that implies an item, so *item is reached only when
    // there is one.
    _forgeBt->ShowRedMark(isGear && ItemUtil::HasForgeWork(*item));
    _lapidaryBt->SetActive(jewel && jewel->normalLapEnable == 1);
    _lapidaryBt->ShowRedMark(jewel && ItemUtil::IsUpgradableJewel(*item));
    _breakBt->SetActive((isGear || jewel) && !isWorn);
    _sellBt->SetActive(canAct && isSellable && _itemDef->sell != 0 && !isWorn);
    // Equip and unequip share one condition and differ only in isWorn, so at most one of them
    // shows. ForInven keeps the other actions but loses both.
    const bool canWear = (isGear || isCostume) && _content.usage == ItemPopupUsage::Normal;
    _forgeGo->SetActive(isGear || (jewel && jewel->normalLapEnable == 1));
    _wearGo->SetActive(canWear);
    _equipBt->SetActive(canWear && !isWorn);
    _unequipBt->SetActive(canWear && isWorn);

    const int price = isCostume ? MiscDB::Get().unequipGearGold().at(size_t(_itemDef->rarity)) : 0;
    _takeOffPrice->SetActive(canWear && isWorn && price > 0);    // gear asks before it costs something
    _takeOffCost->SetText(I18N::Number(price));
}

// The panel is only a part of the popup, so closing it and opening dialogs go through the UiCtrl
// above. The result is dereferenced unchecked: a panel has to stand below one.
static UiCtrl& PopupOf(const Component& part) { return *part.GetObject().FindUp<UiCtrl>(); }

void ItemPanelUi::Finish(ItemPopupAct act, int forgeTab)
{
    ItemPopupUiResult result{{ButtonId::Ok}, act, _content.item, forgeTab};
    PopupOf(*this).Close(std::move(result));
}

void ItemPanelUi::OnClickForgeBt()
{
    // Tab 1 needs a level of at least evoleRequireLv and an unlocked GBT_Smelt. With
    // evoleRequireLv 10, gear at level 10 opens tab 1 and gear at level 9 tab 0. A jewel goes to
    // tab 0 at any level.
    const bool isFinished = _itemDef->type != ItemType::Jewel && _content.item->lv >= _itemDef->evoleRequireLv;
    Finish(ItemPopupAct::Forge, isFinished && !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::GBT_Smelt) ? 1 : 0);
}

void ItemPanelUi::OnClickEquipBt() { Finish(ItemPopupAct::Equip); }
void ItemPanelUi::OnClickUnequipBt() { Finish(ItemPopupAct::Unequip); }

void ItemPanelUi::OnClickSellBt()
{
    if (_itemDef->sell == 0)
        return talk::Toast(Tr("판매불가_아이템"));
    if (_content.item->flags != 0)
        return talk::Toast(Tr("판매불가_착용중"));
    const SellMsgBoxUiParam question{.message = Tr(_itemDef->rarity >= 3 ? "판매경고_고등급" : "판매경고_확인"),
        .unit = PriceUnitType::Gold,
        .price = _itemDef->sellPrice,
        .stack = ItemUtil::IsStackType(_itemDef->id) ? _content.item->stack : 1};
    // Three steps: the question returns a quantity, the command carries it, and the popup closes
    // only in the callback with the RemoveItemResult. Anything but Ok leaves the popup open with
    // nothing sent.
    PopupOf(*this).Open(question, [this](const SellMsgBoxUiResult& result) {
        if (result.btId == ButtonId::Ok)
            talk::Send(PopupOf(*this), NetItemSell(RemoveType::SELL, _content.item->itemNo, result.quantity),
                [this](const RemoveItemResult&) { Finish(ItemPopupAct::Sold); });
    });
}

void ItemPanelUi::OnClickBreakBt()
{
    if (_content.item->flags != 0)
        return talk::Toast(Tr("분해불가_착용중"));
    talk::Ask(PopupOf(*this), Tr(_itemDef->rarity >= 3 ? "분해경고_고등급" : "분해경고_확인"), [this] {
        // Unlike selling, breaking takes the whole stack without asking for a quantity. The stack
        // is read after the player has agreed, so it is the current one.
        const int quantity = ItemUtil::IsStackType(_itemDef->id) ? _content.item->stack : 1;
        talk::Send(PopupOf(*this), NetItemSell(RemoveType::BREAK, _content.item->itemNo, quantity),
            [this](const RemoveItemResult&) { Finish(ItemPopupAct::Sold); });
    });
}

// ---- The set of gear ----

void ItemPanelUi::ShowSetOrPlaces()
{
    const GearItemDef* gear = _itemDef->type == ItemType::Gear ? GearItemDB::Get().FindDef(_itemDef->id) : nullptr;
    if (gear)
        QvDebug::Log(Format("GearDef SetId : {0}", gear->setId));
    const SetItemDef* set = gear && gear->setId > 0 ? SetItemDB::Get().FindDef(gear->setId) : nullptr;
    const bool isCostume = _itemDef->type == ItemType::Costume;    // its hero stands there
    _setInfo->SetActive(set);
    _lootingPosInfo->SetActive(!set && !isCostume);
    if (set)
        ShowSet(*set);
    else if (!isCostume)
        ShowPlaces();
}

std::vector<const GearItemDef*> ItemPanelUi::GetWornSetPieces(const SetItemDef& set) const
{
    std::vector<const GearItemDef*> worn;
    if (!_content.character)
        return worn;
    const std::shared_ptr<ArenaBattlePlayer> owner = _content.character->battlePlayer.lock();
    for (int64_t itemNo : _content.character->equipItems) {
        if (itemNo == 0)
            continue;
        const std::shared_ptr<Item> item = owner ? owner->FindItem(itemNo) : IItemManager::Get().FindItem(itemNo);
        const GearItemDef* gear = item ? GearItemDB::Get().FindDef(item->itemId) : nullptr;
        if (gear && gear->setId == set.id)
            worn.push_back(gear);
    }
    return worn;
}

void ItemPanelUi::ShowSet(const SetItemDef& set)
{
    std::vector<const GearItemDef*> pieces;
    // Ids without a def drop out here, so the total in the title counts only pieces that exist.
    for (int id : {set.gear0, set.gear1, set.gear2, set.gear3})
        if (const GearItemDef* piece = GearItemDB::Get().FindDef(id))
            pieces.push_back(piece);
    const std::vector<const GearItemDef*> worn = GetWornSetPieces(set);
    // A worn piece takes over the entry with the same wear. If the set lists one ring and the hero
    // wears another ring of that set, the worn one is shown and can be marked as worn.
    for (const GearItemDef* gear : worn) {    // a set may have several pieces for one place
        const auto place = std::ranges::find(pieces, gear->wear, [](const GearItemDef* piece) { return piece->wear; });
        if (place != pieces.end())
            *place = gear;
    }
    if (pieces.empty())
        return _setInfo->SetActive(false);

    for (size_t i = 0; i < _itemEntryUiCtrlArray.size(); i++) {
        _itemEntryUiCtrlArray[i]->SetActive(i < pieces.size());
        // The count compares addresses, not ids, so it relies on FindDef giving the same pointer
        // for the same id in both lists.
        if (i < pieces.size())
            _itemEntryUiCtrlArray[i]->UpdateWithCollection(pieces[i]->id, false, std::ranges::count(worn, pieces[i]) > 0);
    }
    _setNameLb->SetText(Format("{0} [f3b94d]({1}/{2})[-]", Tr(set.localizeId), worn.size(), pieces.size()));
    const std::pair<ItemOptType, int> options[] = {{set.opt0, set.opt0Val}, {set.opt1, set.opt1Val}, {set.opt2, set.opt2Val}};
    for (size_t i = 0; i < _setStatusLbArray.size(); i++) {
        const auto& [type, value] = options[i];
        // Label 0 needs two pieces, label 1 three and label 2 four. With three worn, the first two
        // get the default colour and the last turns grey. options has three entries, so the scene
        // must not list more than three labels.
        const size_t needed = i + 2;
        _setStatusLbArray[i]->SetText(Format(
            "{0}  {1} {2}", Tr("{0}세트", needed), ItemOptTypeS::GetTypeString(type), ItemOptUiUtil::ToString(type, value)));
        _setStatusLbArray[i]->SetColor(worn.size() < needed ? Color(0.5f, 0.5f, 0.5f, 1) : Color());
    }
}

// ---- Where it can be found ----

void ItemPanelUi::ShowPlaces()
{
    std::vector<int> ids;
    const std::vector<int>* stages =
        _itemDef->type == ItemType::Jewel ? nullptr : StageDB::Get().FindDropStagesForItem(_itemDef->id);
    // The stages are copied, since getLoc is appended next and the list in StageDB must stay as it
    // is. Jewels skip the stages and have getLoc alone.
    if (stages)
        ids = *stages;
    ids.insert(ids.end(), _itemDef->getLoc.begin(), _itemDef->getLoc.end());
    const std::vector<LootingItem> places = UiUtil::BuildLootingItemList(ids);
    _lootingPosInfo->SetActive(!places.empty());
    // The click handler runs after this method has returned, so it holds its own copy of places.
    _lootingList->Rows<LootingListEntryUi>(
        places, [](LootingListEntryUi& row, const LootingItem& place) { row.UpdateWith(place); },
        [this, places](LootingListEntryUi&, int index) { GoTo(places[size_t(index)]); });
}

void ItemPanelUi::GoTo(const LootingItem& place)
{
    if (_content.usage == ItemPopupUsage::ForJustView || (!place.isOpen && !DeveloperConfig::Get().misc.dungeonFree))
        return;
    // Copied before Close, so that nothing is read from the panel or from place once the popup is
    // closing. The progress status hangs on the main screen for the same reason.
    const int itemId = _itemDef->id, requiredCnt = _requiredCnt, locationId = place.locationID;
    PopupOf(*this).Close();
    LootingProgressStatus::Create(GuiManager::Get().GetCurrMainUi(), itemId, locationId, requiredCnt);
    IShortcutManager::Get().DoShortCutByLootingLocationID(locationId);
}
