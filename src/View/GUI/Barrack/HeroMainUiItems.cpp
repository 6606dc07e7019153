/*
 * Opens the popup of an item for the shown hero and carries out what the player chooses there. The
 * ways in differ, but they meet in ShowItem, whose popup answers to HandleItem. From there the
 * item is put on, taken off or taken to the forge, and marks, model and values are brought up to
 * date once the change is reported back.
 */
#include "DB/CostumeItemDB.h"
#include "DB/ItemDB.h"
#include "Ports/IItemManager.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/EquipFlows.h"
#include "View/GUI/Barrack/HeroGearPanelUi.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Forge/ForgeMainUiParam.h"
#include "View/GUI/Item/CostumeItemPopupUiParam.h"
#include "View/Sound/SoundManager.h"

// What the player does with items on the hero's screen: looking, putting on, taking off, taking to the forge.

static bool IsCostume(const Item& item) { return ItemDB::GetItemType(item.itemId) == ItemType::Costume; }

void HeroMainUi::ShowItemPopup(int itemId)
{
    ItemPopupUiParam param{.item = IItemManager::Get().FindStackItem(itemId), .character = _hero};
    // If the player has none, the popup gets the definition instead. ShowItem judges by the item
    // alone, so even a costume then opens in the general popup.
    if (!param.item)
        param.itemDef = &ItemDB::Get().GetDef(itemId);
    ShowItem(std::move(param));
}

void HeroMainUi::ShowItem(ItemPopupUiParam param)
{
    // The costume popup takes the item only; character, worn item and usage are left behind.
    if (param.item && IsCostume(*param.item))
        UiCtrl::Open(
            CostumeItemPopupUiParam{.item = param.item}, [this](const ItemPopupUiResult& result) { HandleItem(result); });
    else
        UiCtrl::Open(std::move(param), [this](const ItemPopupUiResult& result) { HandleItem(result); });
}

// An empty slot leads to what could be put there, if there is anything.
void HeroMainUi::OnClickSlot(const std::shared_ptr<Item>& item, int slot)
{
    if (item)
        return ShowWornItem(item);
    // The index of the gear page in mainTabs.
    constexpr int gearTab = 2;
    if (!heroPortrait->HasSomethingFor(*_hero->charDefCache(), slot))
        return;
    // Shown first, because the page may not have been loaded until now.
    _tabCtrl->Show(gearTab);
    if (auto* gear = dynamic_cast<HeroGearPanelUi*>(_cm.GetPanel("GearPanel").Get()))
        gear->ShowType(slot == HeroPortraitPanelUi::costumeSlot ? ItemType::Costume : ItemType::Gear);
}

void HeroMainUi::ShowGear(const std::shared_ptr<Item>& item, ItemPopupUsage usage)
{
    const size_t slot = size_t(ItemDB::Get().GetDef(item->itemId).wear);
    // The wear type is the index in equipItems. If the list is too short or holds 0 there, the
    // popup gets no worn item.
    const int64_t wornNo = slot < _hero->equipItems.size() ? _hero->equipItems[slot] : 0;
    ShowItem(
        {.item = item, .character = _hero, .wornItem = wornNo ? IItemManager::Get().FindItem(wornNo) : nullptr, .usage = usage});
}

void HeroMainUi::HandleItem(const ItemPopupUiResult& result)
{
    // Looked up again by its number. If it is no longer found, the act counts as None and only a
    // refresh follows.
    const auto item = result.item ? IItemManager::Get().FindItem(result.item->itemNo) : nullptr;
    const auto onChanged = IfOpen([this] { OnGearChanged(); });
    const auto onEquipped = [onChanged] {
        SoundManager::Get().PlaySoundId("sfx_gear_equip");
        onChanged();
    };
    // The portrait's refresh draws the model only for a new hero, so another costume has to be
    // shown explicitly.
    const auto onDressed = IfOpen([this] {
        heroPortrait->ShowCostume();
        SetNeedRefresh();
    });
    switch (item ? result.act : ItemPopupAct::None) {
    case ItemPopupAct::Equip:
        return IsCostume(*item) ? UiUtil::EquipCostume(_hero, {item}, onDressed)
                                : UiUtil::ChangeGear(_hero, {item}, false, onEquipped);
    case ItemPopupAct::Unequip:
        return IsCostume(*item) ? UiUtil::UnequipCostume(_hero, {item}, onDressed)
                                : UiUtil::UnequipGear(_hero, {item}, onChanged);
    case ItemPopupAct::Forge: GoTo(ForgeMainUiParam{.mainTabIdx = result.forgeTab, .item = item}); return;
    case ItemPopupAct::None:
    case ItemPopupAct::Sold: return SetNeedRefresh();
    }
}

void HeroMainUi::OnGearChanged()
{
    using enum CharRedMarkCommandType;
    for (CharRedMarkCommandType rule : {Gear, Costume, Smelt, Reinforcement})
        ICharRedMarkManager::Get().ExecuteCommand(_hero->charId, rule);
    SetNeedRefresh();
}
