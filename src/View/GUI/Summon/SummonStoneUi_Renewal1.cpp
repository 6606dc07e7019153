/*
 * Shows one job's two classes of summons side by side and buys from one to ten at once. The
 * lotteries live in ILotteryManager: the page draws what is there, and a shop answer is stored
 * there before the page is drawn again. Drawing a column works out its price, count and buttons,
 * which the plus and minus clicks then change and the purchase reads. After the cards are closed
 * without a redo the shop is asked again, and this starts the counts afresh.
 */
#include "View/GUI/Summon/SummonStoneUi_Renewal1.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/ShopDB.h"
#include "Engine/Base/Numbers.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/LotteryRedMarker.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Net/ErrorCode.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Item/ItemPopupUiParam.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/GUI/Summon/GachaProgressUiParam.h"

#include <algorithm>

COMPONENT(SummonStoneUi_Renewal1)

static constexpr std::string_view titles[][2] = {    // by job; a description's key ends in "_설명"
    {"고급_탐험가", "전설_탐험가"}, {"고급_투사", "전설_투사"}, {"고급_사냥꾼", "전설_사냥꾼"}, {"고급_정복자", "전설_정복자"}};

static int GetAmount(int unit) { return PlayerUtil::GetPlayerAmount(PriceUnitType(unit)); }

void SummonStoneUi_Renewal1::UpdateGachaInfo(const GetShopProductsResult* shop, std::function<void()> onUpdateRedMark, int index)
{
    // The shop argument is not read for the columns; they come from ILotteryManager. A job without
    // an entry in _npc keeps the figure set before.
    SummonBaseUi::UpdateGachaInfo(shop, std::move(onUpdateRedMark), index);
    currIdx = SummonJob(index);
    if (index < int(_npc.size()))
        figure = _npc[size_t(index)];
    // Draws at once with what is known, so a missing lottery gives a column that is not for sale
    // until the answer arrives.
    UpdateUis();
    if (!ILotteryManager::Get().GetHighClassLotteryByJob(currIdx, SummonMode::Summon_Once))
        RequestShop();    // the login has not brought it
}

void SummonStoneUi_Renewal1::RequestShop()
{
    talk::Send(*this, NetGetShopProducts(ShopProductType::PowerGacha, 0, false), [this](const GetShopProductsResult& shop) {
        ILotteryManager::Get().SetLotteriesByJob(shop);
        UpdateUis();
    });
}

// ---- The two columns ----

void SummonStoneUi_Renewal1::UpdateUis()
{
    _banner->UpdateData(ILotteryManager::Get().GetNetLotteriesByJob());
    bool canSummon = false;
    for (int summonClass = 0; summonClass < int(_columns.size()); summonClass++) {
        ShowColumn(summonClass);
        const Column& column = _columns[size_t(summonClass)];
        // Read after ShowColumn, which has just set this button. One column that can be paid is
        // enough for the job's red mark.
        canSummon |= column._onceSummonBt->IsButtonEnabled();
    }
    LotteryRedMarker::Get().SetJobRedMark(currIdx, canSummon);
    UpdateRedMarks();
}

void SummonStoneUi_Renewal1::ShowColumn(int summonClass)
{
    Column& column = _columns[size_t(summonClass)];
    const std::string title(titles[int(currIdx)][summonClass]);
    column._title->SetText(Tr(title));
    column._desc->SetText(Tr(title + "_설명"));

    // Each class has two cells, and the column uses the first: cell 0 for high, cell 2 for
    // legendary.
    const SummonStoneProduct* lottery = ILotteryManager::Get().GetLotteryByJobAndIndex(currIdx, summonClass * 2);
    const auto [unit, price] = lottery ? ShopProductUtil::GetPrice(*lottery->_product) : ShopProductUtil::Price{};
    // A missing lottery and a price of 0 are treated alike. The test also guards the division
    // below.
    const bool isSold = price > 0;
    const int amount = isSold ? GetAmount(unit) : 0;
    column.unit = unit;
    column.price = price;
    // Starts with the most the player can pay. With 37 stones at a price of 5 that is 7; with 80
    // it is 16, cut to 10; with 3 it is 0, raised to 1, and canPay then turns the buy button off.
    column.count = isSold ? std::clamp(amount / price, 1, maxCount) : 1;
    for (const auto& icon : {column._onceSummonUnit, column._amountUnit}) {
        icon->SetActive(isSold);
        icon->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(unit)));
    }
    column._amount->SetText(std::to_string(amount));

    const bool canPay = isSold && amount >= price * column.count;
    column._onceSummonBt->SetButtonEnabled(canPay);
    column._minusBt->SetButtonEnabled(canPay && column.count > 1);
    // As the count starts at the affordable maximum, plus is off at first and comes on after a
    // click on minus.
    column._plusBt->SetButtonEnabled(isSold && column.count < maxCount && amount >= price * (column.count + 1));
    column._batBtLb->SetColor(canPay ? Color() : Color::Rgb(0x6d7fa3));
    ShowCount(column);
}

// Writes only the texts; whoever changes the count must also set the plus and minus buttons.
void SummonStoneUi_Renewal1::ShowCount(Column& column) const
{
    column._batBtLb->SetText(Format("{0} / {1}", column.count, maxCount));
    column._onceSummonPrice->SetText(std::to_string(column.price * column.count));
    column._onceSummonBt->SetText(Tr("다회_소환", column.count));
}

SummonStoneUi_Renewal1::Column& SummonStoneUi_Renewal1::GetClicked()
{
    // Relies on the button being clicked right now, so it is only of use inside a click handler.
    // Any id but "1" means the high column.
    return _columns[UISmartButton::current->_btId == "1" ? 1 : 0];
}

// One more than the player can pay is possible: the button then says what is missing.
void SummonStoneUi_Renewal1::OnClickPlusBt()
{
    Column& column = GetClicked();
    if (column.count >= maxCount)
        return;
    column._minusBt->SetButtonEnabled(true);
    const int amount = GetAmount(column.unit);
    if (amount < column.price * column.count)
        return column._plusBt->SetButtonEnabled(false);
    column.count++;
    // With 37 stones at a price of 5, going from 6 to 7 costs 35 and leaves plus on; the next
    // click gives 8 for 40 and turns it off. With exactly 35 stones plus goes off at 7.
    if (column.count >= maxCount || column.price * column.count >= amount)
        column._plusBt->SetButtonEnabled(false);
    ShowCount(column);
}

void SummonStoneUi_Renewal1::OnClickMinusBt()
{
    Column& column = GetClicked();
    if (column.count < 2)
        return;
    // One less always leaves room below the maximum, so plus can come on without a look at the
    // amount.
    column._plusBt->SetButtonEnabled(true);
    column.count--;
    column._minusBt->SetButtonEnabled(column.count > 1);
    ShowCount(column);
}

// ---- Buying. A button's id ends in the cell of its product: class × 2 + mode ----

static int GetCell(std::string_view name) { return ParseInt(UISmartButton::current->_btId.substr(name.size())).value_or(0); }

void SummonStoneUi_Renewal1::OnClickStoneBt()
{
    if (const SummonStoneProduct* lottery = ILotteryManager::Get().GetLotteryByJobAndIndex(currIdx, GetCell("Stone")))
        Open(ItemPopupUiParam{.itemDef = ItemDB::Get().FindDef(ShopProductUtil::GetPrice(*lottery->_product).unit)});
}

void SummonStoneUi_Renewal1::OnClickBuyBt() { BuyProc(GetCell("Summon")); }

void SummonStoneUi_Renewal1::BuyProc(int cell)
{
    const SummonStoneProduct* lottery = ILotteryManager::Get().GetLotteryByJobAndIndex(currIdx, cell);
    if (!lottery)
        return;
    const auto [unit, price] = ShopProductUtil::GetPrice(*lottery->_product);
    const int count = _columns[cell == 0 ? 0 : 1].count;
    // Keeps unit, price and count as copies and not the lottery pointer, since a new shop answer
    // replaces the lotteries before a late callback might use it.
    const auto showCards = [this, cell, unit, price, count](const BuyShopProductResult& result) {
        GachaProgressUiParam cards;
        cards.rewards = result.basicRewards;
        // The amount is read when the cards open. A redo is offered only if it covers the same
        // purchase again: 3 summons at 5 need 15.
        if (GetAmount(unit) >= price * count) {
            cards.gachaStoneRedoProc = true;
            cards.priceUnitType = PriceUnitType(unit);
            cards.count = count;
            cards.price = price;
            // Looks the lottery up again by its cell and takes the count from the column.
            cards.redoClickCb = IfOpen([this, cell] { BuyProc(cell); });
        }
        const Ref<UiCtrl> reveal = GachaProgressUiParam::Show(std::move(cards));
        if (reveal)
            reveal->SetResultCb(*this, [this](const UiResult& closed) {
                // After a redo the next purchase is already under way, and a refresh would reset
                // the count in ShowColumn.
                if (closed.btId != GachaProgressUiParam::redo)
                    RequestShop();
            });
    };
    // One text for both cases: a shortage noticed before buying and one reported as an error.
    const std::string notEnough = Tr("적성소환_개수_부족");
    shop::TryBuyShopProduct(*this,
        {.product = lottery->_product,
            .count = count,
            .then = showCards,
            .isSilent = true,
            .onShort = [notEnough](PriceUnitType) { talk::Tell(notEnough); },
            .errors = {{ErrorCode::NotEnoughCompostion, notEnough}}});
}
