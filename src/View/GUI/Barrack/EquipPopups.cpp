/*
 * Prices the removal of worn gear and fills the two popups that ask the player about it.
 * UnequipCost::Of settles on one currency for a whole set of pieces. The change popup clones one
 * row per new item, pairs it with the old item at the same index and closes with one of its two
 * answers. The unequip popup only turns its parameters into texts and a price.
 */
#include "View/GUI/Barrack/EquipPopups.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Scene/World.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(ItemEquipChangeEntryUi)
COMPONENT(ItemEquipChangePopupUi)
COMPONENT(ItemUnequipPopupUi)

UnequipCost UnequipCost::Of(const std::vector<std::shared_ptr<Item>>& items)
{
    // Both prices are summed over all pieces, each looked up by rarity; at() throws if a table has
    // no entry for that rarity.
    int gold = 0, stones = 0;
    for (const auto& item : items) {
        const size_t rarity = size_t(ItemDB::Get().GetDef(item->itemId).rarity);
        gold += MiscDB::Get().unequipGearGold().at(rarity);
        stones += MiscDB::Get().unequipGearItem().at(rarity);
    }
    const auto held = IItemManager::Get().FindStackItem(StockItemUseType::GearLift);
    // Stones pay for everything or nothing. With 5 needed and 5 held they are used; with 4 held
    // the full gold price applies, and the item number stays 0.
    if (held && held->stack >= stones)
        return {PriceUnitType::GearLiftStone, stones, held->itemNo};
    return {PriceUnitType::Gold, gold, 0};
}

// ---- Changing ----

void ItemEquipChangeEntryUi::Setup(const std::shared_ptr<Item>& oldItem, const std::shared_ptr<Item>& newItem)
{
    // Exactly one of the two is visible, so a hidden old entry may stay without an item.
    _oldItemEntryUi->SetActive(bool(oldItem));
    _oldItemEmptyGo->SetActive(!oldItem);
    if (oldItem)
        _oldItemEntryUi->UpdateWith(*oldItem);
    const ItemDef& def = ItemDB::Get().GetDef(newItem->itemId);
    _emptyItemWearSp->SetSpriteName(UiUtil::GetEmptyItemWearFrameSpriteName(def.wear));
    _newItemEntryUi->UpdateWith(*newItem);
    // The handlers hold their own pointer to the item, and look up the main screen only at the
    // click, when it may be gone.
    _oldItemEntryUi->SetClickHandler([oldItem] {
        if (HeroMainUi::Instance)
            HeroMainUi::Instance->ShowWornItem(oldItem);
    });
    _newItemEntryUi->SetClickHandler([newItem] {
        if (HeroMainUi::Instance)
            HeroMainUi::Instance->ShowGear(newItem, ItemPopupUsage::ForJustView);
    });
    _newNameLb->SetText(def.Name());
    // An empty slot counts as 0: a new piece of 1500 gains 300 over a worn one of 1200, but 1500
    // over nothing.
    const int before = oldItem ? ItemUtil::GetTotalPower(*oldItem) : 0;
    _gainLb->SetText(Format("{0} {1}", Tr("전투력"), UiUtil::MakeCompString(ItemUtil::GetTotalPower(*newItem) - before)));
}

void ItemEquipChangePopupUi::OnTest()
{
    ItemEquipChangePopupUiParam sample{.cost = {PriceUnitType::Gold, 123456}, .type = ItemEqipChangePopUpType::Auto};
    sample.newItems = IItemManager::Get().GetItems(ItemType::Gear, true);
    // Resizing fills in nulls, so both lists match in length and only the first row shows a
    // replaced piece.
    sample.oldItems.resize(sample.newItems.size());
    if (!sample.newItems.empty())
        sample.oldItems.front() = sample.newItems.back();
    SetUiParam(std::move(sample));
}

void ItemEquipChangePopupUi::OnInit()
{
    constexpr float rowHeight = 108;
    _title->SetText(Tr(_uiParam->type == ItemEqipChangePopUpType::Auto ? "장비_자동장착창_타이틀" : "장비_장착"));
    // Rows from an earlier run go first, or the new ones would lie on top of them.
    for (const Ref<Object>& row : std::exchange(_rows, {}))
        world::DestroyNow(row);
    for (size_t i = 0; i < _uiParam->newItems.size(); i++) {
        const Ref<Object> row = world::Clone(_entryTemplate->GetObject(), &_scrollView->GetObject());
        row->SetActive(true);
        // Rows run downwards: the third one sits at -216.
        row->SetLocalPosition({0, -float(i) * rowHeight, 0});
        // oldItems must be as long as newItems, with null for an empty slot, as nothing checks the
        // index here.
        row->Get<ItemEquipChangeEntryUi>()->Setup(_uiParam->oldItems[i], _uiParam->newItems[i]);
        _rows.push_back(row);
    }
    _scrollView->MarkBoundsStale();
    _scrollView->ResetPosition();
    _costIcon->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(_uiParam->cost.unit));
    _costCnt->SetText(I18N::Number(_uiParam->cost.count));
}

void ItemEquipChangePopupUi::CloseWith(const char* answer) { Close(UiResult{answer}); }

// ---- Taking off ----

void ItemUnequipPopupUi::OnTest()
{
    SetUiParam(ItemUnequipPopupUiParam{.costType = PriceUnitType::Gold, .costCnt = 12000, .unequipType = ItemUnequipType::Gear});
}

void ItemUnequipPopupUi::OnInit()
{
    const PriceUnitType unit = _uiParam->costType;
    _title->SetText(Tr(_uiParam->unequipType == ItemUnequipType::Gear ? "장비_해제"
            : _uiParam->unequipType == ItemUnequipType::Colleague     ? "동료_해제"
            : _uiParam->unequipType == ItemUnequipType::Jewel         ? "빼기"
                                                                      : "착용 해제"));
    _cost->SetActive(_uiParam->costCnt > 0);
    // Zero is tested first, so a free removal is called free whatever its unit; gold is the
    // fallback for the remaining units.
    _subTitle->SetText(Tr(_uiParam->costCnt == 0   ? "무료로_장착해제합니다"
            : unit == PriceUnitType::GearLiftStone ? "해제석을_사용하여_장착해제합니다"
            : unit == PriceUnitType::Gem           ? "루비를_사용하여_장착해제합니다"
                                                   : "골드를_소모하여_장착해제합니다"));
    _costIcon->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(unit));
    _costCnt->SetText(I18N::Number(_uiParam->costCnt));
}
