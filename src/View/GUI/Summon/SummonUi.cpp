/*
 * Drives the window in which heroes are summoned one or ten at a time, for a price, a ticket or
 * nothing. The shop's answer enters through UpdateGachaInfo, which stores products and statuses;
 * UpdateProducts then settles what each of the four buttons stands for, and a click buys what
 * _displayMap holds for that button. A purchase goes from question to request to cards, and the
 * cards can start the next one. OnUpdate watches the day, the discount event and the free summon's
 * countdown, while OnRefresh rebuilds prices, tickets and events from what the managers say at
 * that moment.
 */
#include "View/GUI/Summon/SummonUi.h"

#include "DB/CharacterImageDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StockItemDB.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Option/PopupStatus.h"
#include "Logic/Shop/LotteryRedMarker.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/GUI/Summon/GachaProgressUiParam.h"

#include <algorithm>
#include <utility>

COMPONENT(SummonUi)

static constexpr int normalSummon[] = {1006};    // the paid one

static bool IsIn(std::span<const int> list, const ShopProduct& product)
{
    return std::ranges::find(list, product._id) != list.end();
}

// Works by adding the grade to NormalGacha1, so the four ticket types must follow one another in
// the order of repeatGrade: advanced_Once is 2 and gives NormalGacha1 + 2.
static StockItemUseType GetTicketUse(int grade) { return StockItemUseType(int(StockItemUseType::NormalGacha1) + grade); }
static std::shared_ptr<Item> FindTicket(int grade) { return IItemManager::Get().FindStackItem(GetTicketUse(grade)); }
static bool HasFakeSummon() { return ITutorialManager::Get().HasTrick(TutorialTrickType::FakeGacha); }

// ---- Its life ----

void SummonUi::OnInit()
{
    _displayEventUi = ILotteryManager::Get().IsHeroAdvancedSummonEventTime();
    _bonusEvent->Init([this] { OnShowAdvancedSummonBonusEventUi(); });
    UpdateNPCModel(_shownHero);
    if (_displayEventUi)
        ResetDiscount();
    SetNeedRefresh();
}

void SummonUi::ResetDiscount()
{
    // The server's summon count sets how far the discount has come; the refresh waits for the
    // answer, since the prices depend on that percentage.
    talk::Send(*this, NetHeroGachaRenew(), [this](const HeroGachaRenewResult& result) {
        ILotteryManager::Get().ApproachAdvancedSummonDiscountPercent(result.heroGachaCnt);
        SetNeedRefresh();
    });
}

void SummonUi::UpdateGachaInfo(const GetShopProductsResult* shop, std::function<void()>, int)
{
    _shopProducts.clear();
    // Products without a price are dropped here, because UpdateProducts reads priceRewards[0]
    // without looking whether there is one.
    for (const ProductPtr& product : shop->products)
        if (product->priceRewards.empty())
            QvDebug::Log("A summon without a price: " + std::to_string(product->_id));
        else
            _shopProducts.push_back(product);
    PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // The statuses have to be stored before UpdateProducts runs: the uses left and the time of the
    // last free summon are read from the player's data, not from the shop's answer.
    player.productsInSummonShop = _shopProducts;
    player.productStatusesInSummonShop = shop->productStatuses;
    UpdateProducts();
    _banners->UpdateData(shop);
    LotteryRedMarker::Get().CheckHeroStoneLotteryRedMark();
}

void SummonUi::OnRefresh(int)
{
    // Comes first, as the bonus event below takes its position from this flag.
    _displayEventUi = ILotteryManager::Get().IsHeroAdvancedSummonEventTime();
    _eventDesc->SetActive(_displayEventUi);
    UpdateTickets();
    UpdateProducts();
    OnShowAdvancedSummonBonusEventUi();
    LotteryRedMarker::Get().CheckHeroStoneLotteryRedMark();
    ShowRedMarks();
}

void SummonUi::ShowRedMarks()
{
    const LotteryRedMarker& marks = LotteryRedMarker::Get();
    _onceButtons[0]->ShowRedMark(marks.hasNormalHeroOnceSummonRedMark);
    _onceButtons[1]->ShowRedMark(marks.hasAdvancedHeroOnceSummonRedMark);
    _tenthButtons[0]->ShowRedMark(marks.hasNormalHeroTenthSummonRedMark);
    _tenthButtons[1]->ShowRedMark(marks.hasAdvancedHeroTenthSummonRedMark);
}

void SummonUi::OnUpdate()
{
    // The day number changes at the shop's reset hour rather than at midnight. _today starts at 0,
    // so the first frame normally asks for a refresh as well.
    const int today = ClockManager::Get().GetDayNo(MiscDB::Get().resetShopDailyLimitHour());
    if (std::exchange(_today, today) != today)
        SetNeedRefresh();    // what is free once a day is back
    UpdateEventUi();
    UpdateFreeProduct();
}

void SummonUi::OnClose()
{
    ILotteryManager::Get().SetHeroSummonTabSelected(false);
    SummonBaseUi::OnClose();
}

// ---- Which product each button buys. A free summon gives its place to a paid one while it can't be had ----

void SummonUi::UpdateProducts()
{
    // Forgets the old countdown, so that UpdateFreeProduct stands still if the new list has no
    // free normal summon. Buttons without a product keep null in _displayMap, and clicking them
    // buys nothing.
    _timer = {};
    _productB.clear();
    _displayMap = {};
    // A negative first quantity marks a single summon as paid. These are gathered in a pass of
    // their own, because UpdateProduct looks them up through FindPaid and the shop's order may put
    // them after the free ones.
    for (const ProductPtr& product : _shopProducts)
        if (IsIn(ILotteryManager::_onceList, *product) && product->priceRewards[0].quantity < 0)
            _productB.push_back(product);
    // Paid single summons are left out: they reach a button only as the substitute for a free one,
    // otherwise they would overwrite it in _displayMap.
    for (const ProductPtr& product : _shopProducts)
        if (!std::ranges::count(_productB, product))
            UpdateProduct(product);
}

void SummonUi::UpdateProduct(const ProductPtr& product)
{
    const bool isNormal = IsIn(ILotteryManager::_normalList, *product),
               isAdvanced = IsIn(ILotteryManager::_advancedList, *product);
    if (!isNormal && !isAdvanced)
        return;
    // The daily limit tells the two kinds apart. A normal product with a limit of 1 becomes
    // normal_Once; an advanced one with a limit of 0 becomes advanced_tenTimes, provided that it
    // is in _tenthList, and is skipped if it isn't.
    const bool isTenth = product->dailyLimit < 1;
    if (isTenth && !IsIn(ILotteryManager::_tenthList, *product))
        return;
    const repeatGrade grade =
        isTenth ? (isNormal ? normal_tenTimes : advanced_tenTimes) : (isNormal ? normal_Once : advanced_Once);
    ProductPtr shown = product;
    if (!isTenth) {
        const auto& statuses = IPlayerManager::Get().GetPlayerData().productStatusesInSummonShop;
        // No count at all is taken as no uses left, which lets the paid summon step in.
        const int uses = ShopProductUtil::GetLeftCount(*product, statuses, ShopProductUtil::GetDailyLimitBonus()).value_or(0);
        shown = isNormal ? TakeFreeNormal(product, uses) : TakeFreeAdvanced(product, uses);
    }
    _displayMap[grade] = shown;
    UpdatePrices(grade, *shown, !isTenth && HasFakeSummon());
}

SummonUi::ProductPtr SummonUi::FindPaid(std::span<const int> ids) const
{
    // Takes the first match in the shop's order. Callers must be ready for null and then stay with
    // the product they have.
    const auto found = std::ranges::find_if(_productB, [&](const ProductPtr& product) { return IsIn(ids, *product); });
    return found == _productB.end() ? nullptr : *found;
}

SummonUi::ProductPtr SummonUi::TakeFreeNormal(const ProductPtr& product, int uses)
{
    const int minutes = GetMinutesLeft(*product);
    // Set before the notice is written, because ShowFreeNormalNotice reads the uses, the minutes
    // and the product from _timer.
    _timer = {product, minutes > 0, uses, minutes};
    ShowFreeNormalNotice();
    // The free summon gives way both when its uses for the day are gone and while it is still
    // pausing between two uses. Without a paid one in the shop the free product stays on the
    // button.
    const ProductPtr paid = uses == 0 || _timer.isRunning ? FindPaid(normalSummon) : nullptr;
    return paid ? paid : product;
}

SummonUi::ProductPtr SummonUi::TakeFreeAdvanced(const ProductPtr& product, int uses)
{
    // Turns the reset hour into the player's clock by adding it to a midnight of any date; just
    // the time of day matters. A reset at 5 with an offset of +2 hours gives 7:00, and with -6
    // hours 23:00 of the day before.
    const TimeSpan reset = ClockManager::Get().c2sOffsetTimeSpan() + TimeSpan::FromHours(MiscDB::Get().shopSummonResetTime());
    _freeNotices[1]->SetText(Tr("무료_횟수_초기화", DateUtil::FormatTime_HMM(DateTime::Of(2000, 1, 2) + reset)));
    // Unlike the normal summon, this one has no pause between uses, so the uses left decide alone.
    const ProductPtr paid = uses == 0 ? FindPaid(ILotteryManager::_advancedList) : nullptr;
    return paid ? paid : product;
}

// Until the free summon is back, rounded up; 0 when it is.
int SummonUi::GetMinutesLeft(const ShopProduct& product) const
{
    const auto& statuses = IPlayerManager::Get().GetPlayerData().productStatusesInSummonShop;
    const ProductStatus* status = ShopProductUtil::FindStatus(statuses, product._id);
    const int64_t pause = product.dailyLimit_RepeatTime / DateUtil::MinuteInMillisec;
    // Without a status there is no last use to count from, and without a pause of at least a
    // minute there is nothing to wait for.
    if (!status || pause < 1)
        return 0;
    // The elapsed time is cut to whole minutes before it is subtracted, which rounds the rest up:
    // with a pause of 10 minutes, 3.5 minutes after the last use, 10 - 3 = 7 are shown. 0 appears
    // only once the whole pause is over.
    return int(
        std::max<int64_t>(0, pause - (ClockManager::serverTime() - ToPast(status->lastRenewTime)) / DateUtil::MinuteInMillisec));
}

void SummonUi::ShowFreeNormalNotice()
{
    // Needs _timer.product. The minutes are shown while a use is left but not ready yet; otherwise
    // the count is, such as (2/5) for two uses left of five.
    _freeNotices[0]->SetText(_timer.uses > 0 && _timer.isRunning
            ? Tr("무료_구매_가능_시간", _timer.lastMinutes)
            : Tr("무료_횟수") + Format("({0}/{1})", _timer.uses, _timer.product->dailyLimit));
}

void SummonUi::UpdateFreeProduct()
{
    // With no uses left the end of the pause changes nothing; then the new day brings the free
    // summon back through a refresh.
    if (!_timer.isRunning || _timer.uses < 1)
        return;
    const int minutes = GetMinutesLeft(*_timer.product);
    // Runs every frame, but the text changes at most when the minute does.
    if (std::exchange(_timer.lastMinutes, minutes) == minutes)
        return;
    // At 0 the product is chosen anew, which stops the timer and puts the free summon back on its
    // button. A copy of the pointer is passed, because TakeFreeNormal assigns _timer while its
    // parameter would still refer into it.
    if (minutes > 0)
        ShowFreeNormalNotice();
    else
        UpdateProduct(ProductPtr(_timer.product));
}

// ---- Prices and tickets ----

void SummonUi::UpdatePrices(repeatGrade grade, const ShopProduct& product, bool fakeForTutorial)
{
    const auto ticket = FindTicket(grade);
    const auto [unit, price] = ShopProductUtil::GetPrice(product);
    const PriceUnitType shownUnit = ticket
        ? ILotteryManager::Get().GetPriceUnitType_HeroSummon(GetTicketUse(grade), PriceUnitType(unit))
        : PriceUnitType(unit);
    _units[grade]->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(shownUnit));
    if (grade == advanced_tenTimes) {
        // A ticket goes before the discount: whoever holds one sees the plain label with its 1.
        // Both labels are switched on each call, so that the one from the last refresh doesn't
        // stay.
        const bool hasDiscount = !ticket && ILotteryManager::Get().IsHeroAdvancedSummonDiscountNow();
        _prices[grade]->SetActive(!hasDiscount);
        _advancedTenthPriceObj->SetActive(hasDiscount);
        if (hasDiscount)
            return ShowDiscount(price);
    }
    // A ticket counts as a price of 1, whatever the product costs: 300 is shown as 1 with a ticket
    // and as 300 without. A price of 0 and the tutorial's summon show the word for free instead.
    _prices[grade]->SetText(price == 0 || fakeForTutorial ? Tr("무료") : I18N::Number(ticket ? 1 : price));
}

void SummonUi::ShowDiscount(int price)
{
    const int percent = ILotteryManager::Get()._heroAdvancedSummonDiscountPercent();
    _advancedTenthPrice->SetText("[s]" + I18N::Number(price) + "[/s]");
    _advancedTenthDiscountPrice->SetText(I18N::Number(ShopProductUtil::GetDiscounted(price, percent)));
    _advancedTenthDiscountPercent->SetText(Format("{0}%", percent));
}

void SummonUi::UpdateTickets()
{
    for (int grade = 0; grade < max; grade++) {
        const auto ticket = FindTicket(grade);
        _tickets[size_t(grade)]->SetText(Tr("보유_이용권", ticket ? ticket->stack : 0));
    }
}

// ---- Buying ----

void SummonUi::OnClickBuyBtn()
{
    // In the order of repeatGrade, as the position found is used as the grade: "AdvancedCardBuy1"
    // is at 2, which is advanced_Once. An id that isn't listed counts as normal_Once.
    static constexpr std::string_view buttonIds[] = {
        "NormalCardBuy1", "NormalCardBuy10", "AdvancedCardBuy1", "AdvancedCardBuy10"};
    const auto clicked = std::ranges::find(buttonIds, UISmartButton::current->_btId);
    const auto grade = clicked == std::end(buttonIds) ? normal_Once : repeatGrade(clicked - buttonIds);
    // In the tutorial the single buttons show the prepared gifts and send no purchase; the tenfold
    // ones go on as usual.
    if ((grade == normal_Once || grade == advanced_Once) && HasFakeSummon())
        return ShowFakeGachaProgressForTutorial();
    if (_displayMap[grade])
        ConfirmAndBuyProduct(_displayMap[grade], grade == advanced_tenTimes);
}

static int GetGrade(const ShopProduct& product)
{
    const bool isNormal = IsIn(ILotteryManager::_normalList, product), isTenth = IsIn(ILotteryManager::_tenthList, product);
    // Relies on each tenfold grade following its single one: advanced_Once is 2, so a tenfold
    // advanced product gives 3. Whatever isn't in _normalList counts as advanced.
    return (isNormal ? SummonUi::normal_Once : SummonUi::advanced_Once) + (isTenth ? 1 : 0);
}

void SummonUi::ConfirmAndBuyProduct(const ProductPtr& product, bool increasePopupConditionCount)
{
    const std::string question = shop::GetQuestion(*product, bool(FindTicket(GetGrade(*product))));
    // The product is captured by value, which keeps it alive if a new shop list arrives while the
    // question is open. The popup condition is counted in the answer, not when the question is
    // put.
    talk::Ask(*this, question, [this, product, increasePopupConditionCount] {
        if (increasePopupConditionCount) {
            PopupStatus::Get().IncreaseConditionCount(PopupConditionType::ADVANCED_SUMMON10);
            PopupStatus::Get().Save();
        }
        TryBuyShopProduct(product);
    });
}

void SummonUi::TryBuyShopProduct(const ProductPtr& product)
{
    const int grade = GetGrade(*product);
    // Looked up again instead of being handed over from the question, since the stack may have
    // changed in between.
    const auto ticket = FindTicket(grade);
    const bool isFree = ShopProductUtil::GetPrice(*product).amount == 0;
    // A free summon names the ticket type for the cards but sends 0 as ticketNo, so no ticket is
    // spent on it. Paid without a ticket, the type is None.
    const auto ticketUse = ticket || isFree ? GetTicketUse(grade) : StockItemUseType::None;
    shop::TryBuyShopProduct(*this,
        {.product = product,
            .ticketNo = ticket && !isFree ? ticket->itemNo : 0,
            .then = [=, this](const BuyShopProductResult& result) { ShowCards(product, int(ticketUse), result); }});
}

// A free one that is done again is paid for.
void SummonUi::ShowCards(const ProductPtr& product, int ticketUse, const BuyShopProductResult& result)
{
    ILotteryManager::Get().ApproachAdvancedSummonDiscountPercent(result.heroGachaCnt);
    SetNeedRefresh();

    const bool isFree = ShopProductUtil::GetPrice(*product).amount == 0;
    const std::span<const int> kind =
        IsIn(ILotteryManager::_normalList, *product) ? std::span<const int>(normalSummon) : ILotteryManager::_advancedList;
    // After a free summon the cards offer the paid one of the same kind for the next round; if the
    // shop has none, or this one was paid already, the same product is offered again.
    const ProductPtr paid = isFree ? FindPaid(kind) : nullptr, again = paid ? paid : product;
    GachaProgressUiParam cards;
    cards.rewards = result.basicRewards;
    cards.product = product;
    cards.productSecond = again;
    cards.type = StockItemUseType(ticketUse);
    // Passes false, so repeating from the cards doesn't add to the popup condition. The callback
    // holds this window and is therefore wrapped in IfOpen.
    cards.redoClickCb = IfOpen([this, again] { ConfirmAndBuyProduct(again, false); });
    GachaProgressUiParam::Show(std::move(cards));
}

void SummonUi::ShowFakeGachaProgressForTutorial()
{
    GachaProgressUiParam cards;
    cards.rewards = ITutorialManager::Get().GetGifts();
    Require(!cards.rewards.empty(), "ShowFakeGacha() the tutorial should have the TutorialReward.");
    GachaProgressUiParam::Show(std::move(cards));
}

// ---- Events ----

void SummonUi::UpdateEventUi()
{
    // The flag itself is left alone here. OnRefresh sets it, and until then each frame asks again.
    if (ILotteryManager::Get().IsHeroAdvancedSummonEventTime() != _displayEventUi)
        SetNeedRefresh();    // prices, too
}

void SummonUi::OnShowAdvancedSummonBonusEventUi()
{
    _advancedTenthDiscountDesc->SetText(ILotteryManager::Get().GetHeroAdvancedSummonDiscountEventDesc());
    const IChargingEventsManager& events = IChargingEventsManager::Get();
    const auto quest = events.GetItemAcquisitionEventByIndex(0);
    const QuestInfo* info = quest ? events.GetItemAcquisitionEventInfoById(quest->sheetId) : nullptr;
    const bool hasBonus = info && !events.IsCompleteAcquisitionEvent();
    _bonusEvent->SetActive(hasBonus);
    // Stands before the return, so that the banners come down again when the bonus has ended.
    LiftBanners(hasBonus && _displayEventUi);
    if (!info)
        return;
    _bonusEvent->LiftPosition(_displayEventUi);
    // The first soul among the rewards decides whose picture is shown; without one, or without its
    // definition, the figure stays as it was.
    const auto soul = std::ranges::find(info->rewards, int(RewardType::Soul), &Reward::type);
    const SoulstoneDef* stone = soul == info->rewards.end() ? nullptr : SoulstoneDB::Get().FindDef(soul->sheetId);
    if (stone)
        UpdateNPCModel(stone->baseCharId);
}

// Above the bonus, which stands above the discount.
void SummonUi::LiftBanners(bool lift)
{
    // The move is relative to where the banners are, so it may happen just once per change.
    // Without this check each refresh during the event would push them up by another length.
    if (std::exchange(_areBannersLifted, lift) == lift)
        return;
    Object& banners = _banners->GetObject();
    const float distance = GameConst::AdvancedSummonBonusUiLiftLengthY * (lift ? 1.f : -1.f);
    banners.SetLocalPosition(banners.GetLocalPosition() + Vec3{0, distance, 0});
}

void SummonUi::UpdateNPCModel(int characterId)
{
    const CharacterImageDef* image = CharacterImageDB::Get().FindDef(characterId);
    figure = image ? image->imageName : "";
}
