/*
 * Shows what the next level of a piece costs and brings, then sends the request to enhance it and
 * stages the result. Both buttons end in EnhanceStart, the one for many levels after a popup. It
 * checks level, stones and gold again, copies the item and sends the command; the reply starts the
 * throwing of stones and then the result screen. The item held by the page is the same object
 * before and after, so anything about its old state has to be taken before sending.
 */
#include "View/GUI/Forge/ItemEnhancePageUi.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IScreens.h"
#include "Protocol/ForgeCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/GUI/Forge/MaxEnhancePopUpUiParam.h"
#include "View/Util/ItemOptLabels.h"

#include <cmath>

COMPONENT(ItemEnhancePageUi)

// ---- What it shows ----

void ItemEnhancePageUi::ShowItem()
{
    // Without an item, or with one that is no gear, the page keeps what it showed last.
    const GearItemDef* gear = _baseItem ? GearItemDB::Get().FindDef(_baseItem->itemId) : nullptr;
    if (!gear)
        return;
    ShowCost(*gear);
    ShowLevels(*gear);
    const ItemOptType sockets[] = {gear->hole1Type, gear->hole2Type, gear->hole3Type};
    for (size_t i = 0; i < _slots.size(); i++)
        _slots[i].Show(sockets[i]);
}

// Gold is only asked for when a button is pressed.
void ItemEnhancePageUi::ShowCost(const GearItemDef& gear)
{
    const int held = IItemManager::Get().GetStackItemQuantity(gear.enhanceItemId);
    const int needed = ItemUtil::GetEnhanceMaterialCount(*_baseItem);
    // Gold is left out of canEnhance, so the buttons stay enabled and a press can lead to the gold
    // shop; the red price is the only hint here.
    const bool isFinished = _baseItem->lv >= gear.evoleRequireLv, canEnhance = !isFinished && held >= needed;
    if (const ItemDef* material = ItemDB::Get().FindDef(gear.enhanceItemId))
        _mtrlItemUi->UpdateWith(*material, held, needed);
    _goldCost->SetText(I18N::Number(gear.enhancePrice));
    _goldCost->SetColor(GetHeldGold() < gear.enhancePrice ? Color::Rgb(0xe2605a) : Color());
    _enhanceBt->SetButtonEnabled(canEnhance);
    _maxEnhanceBt->SetButtonEnabled(canEnhance);
    // A finished piece gets the notice on its level even if stones are short as well.
    ShowCaution(canEnhance ? "" : Tr(isFinished ? "최대_강화레벨_알림" : "재료가_부족합니다"));
}

void ItemEnhancePageUi::ShowLevels(const GearItemDef& gear)
{
    // The last level is shown by name: if it is 10, a piece at 9 reads "+9" and then "Max".
    const auto nameLevel = [&](int lv) { return lv < gear.evoleRequireLv ? Format("+{0}", lv) : std::string("Max"); };
    const bool isFinished = _baseItem->lv >= gear.evoleRequireLv;
    _currLvLb->SetText(nameLevel(_baseItem->lv));
    _nextLvLb->SetText(isFinished ? "-" : nameLevel(_baseItem->lv + 1));
    for (int i = 0; i < int(_stats.size()); i++) {
        const StatLine& row = _stats[size_t(i)];
        const ItemOptType type = ItemUtil::GetOptType(*_baseItem, i);
        row.line->SetActive(type != ItemOptType::None);
        if (type == ItemOptType::None)
            continue;
        // Option 0 is the main one and the only one that grows with a level; the others show the
        // same value on both sides.
        const int value = ItemUtil::GetOptVal(*_baseItem, i), gain = i == 0 && !isFinished ? gear.mainOptValU : 0;
        row.name->SetText(ItemOptTypeS::GetTypeString(type));
        row.curr->SetText(ItemOptUiUtil::ToString(type, value));
        row.next->SetText(isFinished ? "-" : ItemOptUiUtil::ToString(type, value + gain));
        row.arrow->SetActive(!isFinished);
        GameViewUtil::ShowDifference(row.gain, gain, ItemOptUiUtil::ToString(type, gain));
    }
}

// ---- Enhancing ----

void ItemEnhancePageUi::OnClickMaxEnhanceBt()
{
    Open(MaxEnhancePopUpUiParam{._item = _baseItem}, [this](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            EnhanceStart(true);
    });
}

void ItemEnhancePageUi::EnhanceStart(bool maxEnhance)
{
    const GearItemDef& gear = GearItemDB::Get().GetDef(_baseItem->itemId);
    const std::shared_ptr<Item> stones = IItemManager::Get().FindStackItem(gear.enhanceItemId);
    const int held = stones ? stones->stack : 0;
    if (_baseItem->lv >= gear.evoleRequireLv)
        return talk::Toast(Tr("이미_최대레벨_장비입니다"));
    // The null check also guards the use of stones->itemNo in the command below.
    if (!stones || held < ItemUtil::GetEnhanceMaterialCount(*_baseItem))
        return talk::Toast(Tr("강화재료가_부족_합니다"));
    // Asks for the price of a single level, also when many are wanted.
    if (GetHeldGold() < gear.enhancePrice)
        return IScreens::Get().GoToGoldShop();

    // Worked out before sending, since the amount depends on the item's present level.
    const int needed =
        maxEnhance ? ItemUtil::CalcMaxEnhanceCost(*_baseItem).materials : ItemUtil::GetEnhanceMaterialCount(*_baseItem);
    // The clone keeps the old values for the comparison, while item points to the live object and
    // shows the new ones.
    const ItemEnhanceResultUiParam result{.title = Tr("강화"), .previousItem = _baseItem->clone(), .item = _baseItem};
    talk::Send(*this, NetItemEnhance(_baseItem->itemNo, {stones->itemNo}, maxEnhance), [=, this](const DefaultResult&) {
        const std::vector<ForgeThrow> throws = MakeThrows(ItemDB::Get().GetDef(gear.enhanceItemId), held, needed);
        Start({.throws = throws,
            .pausesAfterLast = false,
            .result = result,
            .then = [forge = _mainUi, item = _baseItem, lastLevel = gear.evoleRequireLv] {
                const bool canRefine = !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::GBT_Smelt);
                if (forge && canRefine && item->lv >= lastLevel)
                    forge->ShowTab(1);
            }});
    });
}

// A few pieces stand for all. The slot counts down with them.
std::vector<ForgeThrow> ItemEnhancePageUi::MakeThrows(const ItemDef& material, int held, int needed) const
{
    std::vector<ForgeThrow> throws;
    // No more than eight fly, however many are used up. If none are needed the loop does not run,
    // so count never divides as zero.
    const int count = std::min(8, needed);
    for (int i = 0; i < count; i++) {
        // Spreads the whole amount over the throws: 16 needed makes steps of 2, so the slot shows
        // the held number less 1, 3, 5 and so on up to 15.
        const int thrown = int(std::nearbyint(float(i) * (float(needed) / float(count)))) + 1;
        throws.push_back({_mtrlItemUi, material, held - thrown, needed});
    }
    return throws;
}
