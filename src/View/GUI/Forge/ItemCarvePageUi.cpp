#include "View/GUI/Forge/ItemCarvePageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IScreens.h"
#include "Protocol/ForgeCommands.h"
#include "View/GUI/Barrack/EquipPopupParams.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/GUI/Forge/JewelList.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/ItemOptLabels.h"

COMPONENT(JewelChoiceUi)
COMPONENT(ItemCarvePageUi)

// Jewels of different options are compared by number.
void JewelChoiceUi::UpdateWith(const Item& jewel, bool isSelected, const Item* set)
{
    const ItemOptType type = ItemUtil::GetOptType(jewel, 0);
    const int difference = ItemUtil::GetOptVal(jewel, 0) - (set ? ItemUtil::GetOptVal(*set, 0) : 0);
    _jewel->UpdateWith(jewel, ItemEntryLook{.selected = isSelected});
    _jewel->EnableTouch(false);
    GameViewUtil::ShowDifference(_comp, difference, ItemOptUiUtil::ToString(type, std::abs(difference)));
}

// ---- Sockets ----

ItemOptType ItemCarvePageUi::GetSocket(int index) const
{
    return size_t(index) < _baseItem->holes.size() ? ItemOptType(_baseItem->holes[size_t(index)]) : ItemOptType::None;
}

std::shared_ptr<Item> ItemCarvePageUi::GetJewelIn(int index) const
{
    const int64_t itemNo = size_t(index) < _baseItem->jewelIds.size() ? _baseItem->jewelIds[size_t(index)] : 0;
    return itemNo == 0 ? nullptr : IItemManager::Get().FindItem(ItemType::Jewel, itemNo);
}

void ItemCarvePageUi::ShowItem()
{
    if (!_baseItem)
        return;
    const int count = int(_equipSlots.size());
    for (int i = 0; i < count && !UiUtil::IsJewelSlot(GetSocket(_selectedEquipSlot)); i++)
        _selectedEquipSlot = i;    // the first one that there is
    ShowSockets();
    ShowJewels();
    ShowCaution("");
}

void ItemCarvePageUi::ShowSockets()
{
    for (int i = 0; i < int(_equipSlots.size()); i++) {
        const auto& [root, selection, frame, entry] = _equipSlots[size_t(i)];
        const ItemOptType socket = GetSocket(i);
        root->SetActive(UiUtil::IsJewelSlot(socket));
        selection->SetActive(i == _selectedEquipSlot);
        if (!UiUtil::IsJewelSlot(socket))
            continue;
        frame->SetColor(UiUtil::GetJewelSlotSpriteColor(socket));
        const std::shared_ptr<Item> jewel = GetJewelIn(i);
        entry->SetActive(bool(jewel));
        if (jewel)
            entry->UpdateWith(*jewel);
        entry->EnableTouch(false);    // the socket's button lies below
    }
    const std::shared_ptr<Item> jewel = GetJewelIn(_selectedEquipSlot);
    _setJewel.Show(GetSocket(_selectedEquipSlot), jewel.get());
    _unequipBt->SetButtonEnabled(bool(jewel));
    _lapidaryBt->SetButtonEnabled(jewel && ItemUtil::IsUpgradableJewel(*jewel));
}

void ItemCarvePageUi::OnClickEquipSlot(int socket)
{
    if (socket == _selectedEquipSlot)
        return;
    _selectedEquipSlot = socket;
    _selectedJewelItemNo = 0;
    Refresh();
}

// ---- Jewels that fit ----

void ItemCarvePageUi::ShowJewels()
{
    const ItemOptType socket = GetSocket(_selectedEquipSlot);
    _filteredJewelList = GetSortedJewels([&](const ItemDef& jewel) { return FitsSocket(jewel.wear, socket); });
    const auto picked = std::ranges::find(_filteredJewelList, _selectedJewelItemNo, &Item::itemNo);
    const bool isPicked = picked != _filteredJewelList.end();
    if (!isPicked)
        _selectedJewelItemNo = 0;
    _emptyGo->SetActive(_filteredJewelList.empty());
    _pickedJewel.Show(isPicked ? socket : ItemOptType::None, isPicked ? picked->get() : nullptr);
    _equipBt->SetButtonEnabled(isPicked);
    _jewelListView->Rows<JewelChoiceUi>(
        _filteredJewelList,
        [this, set = GetJewelIn(_selectedEquipSlot)](JewelChoiceUi& entry, const std::shared_ptr<Item>& jewel) {
            entry.UpdateWith(*jewel, jewel->itemNo == _selectedJewelItemNo, set.get());
        },
        [this](JewelChoiceUi&, int index) { OnClickJewel(index); });
}

void ItemCarvePageUi::OnClickJewel(int index)
{
    _selectedJewelItemNo = _filteredJewelList[size_t(index)]->itemNo;
    Refresh();
}

// ---- Setting and taking out ----

// What the jewel changes: the same option of the piece itself counts, and that of the jewel which makes way.
ItemEnhanceResultUiParam ItemCarvePageUi::MakeResult(const Item& jewel) const
{
    const ItemOptType type = ItemUtil::GetOptType(jewel, 0);
    const std::shared_ptr<Item> replaced = GetJewelIn(_selectedEquipSlot), before = _baseItem->clone();
    const int own = ItemUtil::GetSumItemOptVal(*_baseItem, type);
    const bool isSameType = replaced && ItemUtil::GetOptType(*replaced, 0) == type;
    if (size_t(_selectedEquipSlot) < before->jewelIds.size())
        before->jewelIds[size_t(_selectedEquipSlot)] = 0;
    return {.shownAs = UiId::ItemCarveResultUi,
        .title = Tr("보석각인"),
        .previousItem = before,
        .item = _baseItem,
        .stat = ItemEnhanceResultUiParam::Stat{
            type, own + (isSameType ? ItemUtil::GetOptVal(*replaced, 0) : 0), own + ItemUtil::GetOptVal(jewel, 0)}};
}

void ItemCarvePageUi::SetJewel()
{
    const std::shared_ptr<Item> jewel = IItemManager::Get().FindItem(ItemType::Jewel, _selectedJewelItemNo);
    if (!jewel)
        return;
    talk::Send(*this, NetItemCarve(_baseItem->itemNo, {{_selectedEquipSlot, jewel->itemNo}}),
        [this, result = MakeResult(*jewel)](const DefaultResult&) { Start({.rest = 1, .result = result}); });
}

// The jewel that was in the socket is lost.
void ItemCarvePageUi::OnClickEquip()
{
    if (_selectedJewelItemNo == 0)
        return;
    if (!GetJewelIn(_selectedEquipSlot))
        return SetJewel();
    talk::Ask(*this, Tr("장착_보석_소멸") + "\n" + Tr("계속_진행하시겠습니까?"), [this] { SetJewel(); });
}

void ItemCarvePageUi::OnClickUnequip()
{
    const std::shared_ptr<Item> jewel = GetJewelIn(_selectedEquipSlot);
    if (!jewel)
        return;
    const std::vector<int>& prices = MiscDB::Get().unequipJewelGold();
    const int rarity = ItemDB::Get().GetDef(jewel->itemId).rarity;
    const int price = prices.empty() ? 0 : prices[std::min(size_t(rarity), prices.size() - 1)];
    if (GetHeldGold() < price)
        return IScreens::Get().GoToGoldShop();
    Open(ItemUnequipPopupUiParam{.costType = PriceUnitType::Gold, .costCnt = price, .unequipType = ItemUnequipType::Jewel},
        [this, socket = _selectedEquipSlot](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                talk::Send(*this, NetItemCarve(_baseItem->itemNo, {{socket, 0}}));
        });
}

void ItemCarvePageUi::OnClickLapidary()
{
    if (const std::shared_ptr<Item> jewel = GetJewelIn(_selectedEquipSlot); jewel && _mainUi)
        _mainUi->SelectJewelToLapidary(jewel);
}
