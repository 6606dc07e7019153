/*
 * The page shows the options, sockets and possible sub options of _baseItem, and what a new roll
 * costs. GetTicketNo decides the currency for both display and command: either the tickets cover
 * the whole price or gems do, never a mix. A click sends the command, and the reply starts the
 * work with a result that holds the gear before and after.
 */
#include "View/GUI/Forge/ItemOptionPageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ForgeCommands.h"
#include "View/GUI/Base/Talk.h"

COMPONENT(ItemOptionPageUi)

static int GetGemPrice(int rarity)
{
    const std::vector<int>& prices = MiscDB::Get().gearOptionRenewCrystal();
    // Rarities beyond the table pay its last price: with {10, 20, 30}, rarity 5 costs 30. An empty
    // table gives 0.
    return prices.empty() ? 0 : prices[std::min(size_t(rarity), prices.size() - 1)];
}

int64_t ItemOptionPageUi::GetTicketNo() const
{
    const std::shared_ptr<Item> tickets = CashItemManager::GetOptionChange();
    const int needed = CashItemManager::GetOptionChangeCountByGrade(ItemDB::Get().GetDef(_baseItem->itemId).rarity);
    // With 3 tickets needed and only 2 held this is 0, so the 2 are left alone.
    return tickets && tickets->stack >= needed ? tickets->itemNo : 0;
}

void ItemOptionPageUi::ShowItem()
{
    // The rest, ShowPrice included, dereferences _baseItem.
    if (!_baseItem)
        return;
    const ItemDef& def = ItemDB::Get().GetDef(_baseItem->itemId);
    for (int i = 0; i < int(_opts.size()); i++) {
        const OptDesc& row = _opts[size_t(i)];
        const ItemOptType type = ItemUtil::GetOptType(*_baseItem, i);
        const bool isOpen = type == ItemOptType::None;    // there is room for one more
        row.line->SetActive(!isOpen || i <= def.subOptNum);
        row.name->SetText(isOpen ? Tr("무작위_옵션") : ItemOptTypeS::GetTypeString(type));
        row.value->SetText(isOpen ? "??" : ItemOptUiUtil::ToString(type, ItemUtil::GetOptVal(*_baseItem, i)));
    }
    // Three sockets per definition, so _slots must not hold more than three lines.
    const ItemOptType sockets[] = {def.hole1Type, def.hole2Type, def.hole3Type};
    for (size_t i = 0; i < _slots.size(); i++)
        _slots[i].Show(sockets[i]);
    std::string candidates;
    for (int type : def.subOptTypeCands)
        candidates += (candidates.empty() ? "" : ", ") + ItemOptTypeS::GetNameAlone(ItemOptType(type));
    _optChangeListLb->SetText(candidates);
    ShowPrice();
}

void ItemOptionPageUi::ShowPrice()
{
    const int rarity = ItemDB::Get().GetDef(_baseItem->itemId).rarity;
    const bool hasTickets = GetTicketNo() != 0;
    const int price = hasTickets ? CashItemManager::GetOptionChangeCountByGrade(rarity) : GetGemPrice(rarity);
    // GetTicketNo has already compared the number of tickets, so having them is enough; only gems
    // are counted here.
    const bool canPay = hasTickets || IPlayerManager::Get().GetPlayerData().cash() >= price;
    const bool canChange = canPay && ItemUtil::HasOptionChange(*_baseItem);
    _goldCostUnit->SetSpriteName(
        GameViewUtil::GetPriceIconSpriteName(hasTickets ? PriceUnitType::EquipmentItemOptionChangeTicket : PriceUnitType::Gem));
    _goldCost->SetText(I18N::Number(price));
    _goldCost->SetColor(canPay ? Color() : Color::Rgb(0xe2605a));
    _startBt->SetButtonEnabled(canChange);
    ShowCaution(canChange ? "" : Tr("옵션_변경_불가"));
}

void ItemOptionPageUi::OnClickOptionChangeBt()
{
    // The copy keeps the old options for comparison, while `item` shares the live gear and shows
    // what it holds once the reply is in. The copy must therefore be made before sending.
    const ItemEnhanceResultUiParam result{.shownAs = UiId::ItemOptionResultUi,
        .title = Tr("옵션변경"),
        .previousItem = _baseItem->clone(),
        .item = _baseItem,
        .type = ItemEnhanceResultUiParam::Rows::Options};
    talk::Send(*this, NetRenewOptionGear(*_baseItem, GetTicketNo()),
        [this, result](const DefaultResult&) { Start({.result = result}); });
}
