/*
 * Runs the summon page whose twelve rewards lie on a turning disc. An answer from the shop comes
 * in through UpdateGachaInfo, which reads the board, finds the two products and sets the buttons.
 * Buy either plays the tutorial's gift or makes the purchase, and both lead to StartReveal, which
 * locks the page. From there the clip's events drive the steps: a prize is shown and turned to,
 * and the section repeats while rewards are left. OnFinishAnimationEvent opens the popup, whose
 * closing unlocks the page and asks for the board again.
 */
#include "View/GUI/Summon/SummonGearUi.h"

#include "DB/GachaDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Scene/AnimUtil.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/PopupStatus.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/LotteryRedMarker.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>
#include <cmath>
#include <numbers>

COMPONENT(SummonGearUi)

namespace {
    // Twelve places of 30 degrees fill the circle.
    constexpr float degreesPerPlace = 30;

    // The tickets that pay for a summon, when there are enough.
    struct Tickets {
        std::shared_ptr<Item> item;
        int needed = 0;
        PriceUnitType unit{};
        bool CanPay() const { return item && item->stack >= needed; }
    };
    Tickets FindTickets(int summonCount)
    {
        if (summonCount == 1)
            return {CashItemManager::GetGearGachaFree1(), CashItemManager::GetGearGachaFree1NeedCount(),
                PriceUnitType::ItemSummonTicket1};
        return {CashItemManager::GetGearGachaFree10(), CashItemManager::GetGearGachaFree10NeedCount(),
            PriceUnitType::ItemSummonTicket10};
    }

    // What the tutorial lets the player win, or none.
    std::optional<Reward> FindTutorialReward()
    {
        const ITutorialManager& tutorials = ITutorialManager::Get();
        const std::vector<Reward> rewards =
            tutorials.HasTrick(TutorialTrickType::FakeGacha) ? tutorials.GetGifts() : std::vector<Reward>{};
        return rewards.empty() ? std::nullopt : std::optional(rewards[0]);
    }
}

void SummonGearUi::OnTest()
{
    const auto shop = std::make_shared<NetGetShopProducts>(ShopProductType::GearGacha, 0, false);
    shop->DoRequest({}, {}, OnlineModeOpt::Offline);
    info = shop->result;
}

void SummonGearUi::OnInit()
{
    constexpr float toRadians = std::numbers::pi_v<float> / 180;
    for (size_t i = 0; i < _entries.size(); i++) {
        // Place 0 is at the bottom, at (0, -radius); place 3 has the angle -270 and lands at
        // (-radius, 0), so the places run clockwise when y points up.
        const float angle = -(float(i) * degreesPerPlace + 180);
        Object& entry = _entries[i]->GetObject();
        entry.SetLocalPosition({-std::sin(angle * toRadians) * _radius, std::cos(angle * toRadians) * _radius, 0});
    }
    SetAngle(_angle);
    InterLocking = false;
    ShowRevealEffects(false);
    EnableButtons(false);    // until there is a board
    // If the tutorial is skipped while its gift lies on the board, the board is read again from
    // the answer already held.
    Listen(LogicEvents::onTutorialSkip, [this](int) {
        if (_gachaRewardReplacedByTutorial)
            UpdateGachaInfo(&info, {}, 0);
    });
    if (info.shopStatus)
        UpdateGachaInfo(&info, {}, 0);
}

static DateTime GetServerDate() { return DateUtil::TimestampToServerDateTime(ClockManager::serverTime()); }

// ---- The board ----

void SummonGearUi::UpdateGachaInfo(const GetShopProductsResult* shop, std::function<void()> onUpdateRedMark, int index)
{
    // The base keeps its earlier callback when it gets an empty one, so the calls from within this
    // class can pass {}.
    SummonBaseUi::UpdateGachaInfo(shop, std::move(onUpdateRedMark), index);
    // Unlike in the base, shop must point to an answer here; it may be info itself.
    info = *shop;
    _renewTime = UiUtil::GetRenewTime(GetServerDate());
    std::vector<Reward> board = info.shopStatus ? ReadBoard(*info.shopStatus) : std::vector<Reward>{};
    // A board that is not complete is refused as a whole and gachaItems keeps what it had;
    // EnableButtons checks the size again before it allows a summon.
    if (board.size() == maxGachaItemCount)
        gachaItems = std::move(board);
    else
        QvDebug::Log("The summon of materials has no board of twelve rewards.");
    for (SummonGearProduct* summon : {&_once, &_ten}) {
        const auto found = std::ranges::find(info.products, summon->_id, &ShopProduct::_id);
        // A product without a price counts as none: its button stays disabled and ShowProduct
        // leaves its price alone.
        summon->product = found == info.products.end() || (*found)->priceRewards.empty() ? nullptr : *found;
        ShowProduct(*summon);
    }
    ShowBoard();
    // An answer may arrive during a reveal, which must not give the buttons back.
    EnableButtons(!InterLocking);

    LotteryRedMarker& marks = LotteryRedMarker::Get();
    marks.CheckItemSummonRedMark();
    _once.button->ShowRedMark(marks.hasOnceSummonItemRedMark);
    _ten.button->ShowRedMark(marks.hasTenthSummonItemRedMark);
    UpdateRedMarks();
}

std::vector<Reward> SummonGearUi::ReadBoard(const ShopStatus& status)
{
    std::vector<Reward> board;
    for (int id : status.visibleProductIds) {
        const GachaDef* entry = GachaDB::Get().FindDef(id);
        const std::vector<Reward> rewards = entry ? entry->rewards() : std::vector<Reward>{};
        // Ids without an entry or a reward are left out, so one such among twelve leaves eleven
        // and the board is refused.
        if (!rewards.empty() && board.size() < maxGachaItemCount)
            board.push_back(rewards[0]);
    }
    const auto tutorial = FindTutorialReward();
    _gachaRewardReplacedByTutorial = tutorial && !board.empty();
    // The gift takes the last place, which keeps the count of the board as it is.
    if (_gachaRewardReplacedByTutorial)
        board.back() = *tutorial;
    return board;
}

void SummonGearUi::ShowBoard()
{
    for (size_t i = 0; i < std::min(_entries.size(), gachaItems.size()); i++)
        _entries[i]->Setup(gachaItems[i]);
    ShowRenewal();
}

void SummonGearUi::ShowProduct(SummonGearProduct& summon)
{
    const Tickets tickets = FindTickets(summon._summonCount);
    const bool byTicket = tickets.CanPay();
    // Tickets count here when they suffice: with 3 of 10 needed the label says 0 and the price is
    // the product's.
    summon.ticket->SetText(Tr("보유_이용권", byTicket ? tickets.item->stack : 0));
    if (!summon.product)
        return;
    const auto [unit, price] = ShopProductUtil::GetPrice(*summon.product);
    summon.unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(byTicket ? tickets.unit : PriceUnitType(unit)));
    summon.price->SetText(std::to_string(byTicket ? tickets.needed : price));
}

// ---- Another board: free at first, then for a price ----

int SummonGearUi::GetRenewPrice() const
{
    const std::vector<int>& prices = MiscDB::Get().gearGachaRenewGold();
    const int made = info.shopStatus ? info.shopStatus->renewCount : 0;
    // Renewals past the end of the list cost as much as its last: with prices 0, 0, 50 a count of
    // 1 gives 0 and a count of 7 gives 50. An empty list gives 0.
    return prices.empty() ? 0 : prices[size_t(std::clamp(made, 0, int(prices.size()) - 1))];
}

void SummonGearUi::ShowRenewal()
{
    const std::vector<int>& prices = MiscDB::Get().gearGachaRenewGold();
    const int price = GetRenewPrice(), made = info.shopStatus ? info.shopStatus->renewCount : 0;
    const bool isFree = price < 1;
    _renewPrice->SetActive(!isFree);
    _renewUnit->SetActive(!isFree);
    _renewFree->SetActive(isFree);
    _renewCount->SetActive(isFree);
    _renewPrice->SetText(std::to_string(price));
    _renewUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(MiscDB::Get().gearGachaRenewUnitType())));
    const auto firstPaid = std::ranges::find_if(prices, [](int cost) { return cost >= 1; });
    const auto freeOnes = firstPaid == prices.end() ? 0 : std::max<ptrdiff_t>(0, firstPaid - prices.begin() - 1);
    _renewCount->SetText(Format("{0}/{1}", made, int(freeOnes)));
}

static void TellShort(PriceUnitType unit) { talk::Tell(Tr("{0}이_부족합니다.", GameViewUtil::GetPriceUnitName(unit))); }

void SummonGearUi::OnClickRenewBt()
{
    const auto unit = PriceUnitType(MiscDB::Get().gearGachaRenewUnitType());
    if (PlayerUtil::GetPlayerAmount(unit) < GetRenewPrice())
        return TellShort(unit);
    RequestBoard(true);
}

void SummonGearUi::OnLazyUpdate(LazyUpdateType type)
{
    // Asks for the board without a renewal once _renewTime has passed, but not during a reveal or
    // while an answer is awaited.
    if (type == LazyUpdateType::Every1s && info.shopStatus && !InterLocking && !IsWaiting() && GetServerDate() >= _renewTime)
        RequestBoard(false);
}

void SummonGearUi::RequestBoard(bool renew)
{
    _renewTime = UiUtil::GetRenewTime(GetServerDate());    // a refused one is not asked for each second
    talk::Send(*this, NetGetShopProducts(ShopProductType::GearGacha, 0, renew),
        [this](const GetShopProductsResult& shop) { UpdateGachaInfo(&shop, {}, 0); });
}

// ---- Buying ----

void SummonGearUi::EnableButtons(bool enabled)
{
    // A summon needs a full board and its product; a renewal needs a price left in the list, so a
    // list of 5 allows 5.
    const bool hasBoard = enabled && gachaItems.size() == maxGachaItemCount;
    _once.button->SetButtonEnabled(hasBoard && _once.product);
    _ten.button->SetButtonEnabled(hasBoard && _ten.product);
    const int made = info.shopStatus ? info.shopStatus->renewCount : 0;
    _renewBt->SetButtonEnabled(enabled && made < int(MiscDB::Get().gearGachaRenewGold().size()));
}

bool SummonGearUi::TryFakeSummon(const SummonGearProduct& summon)
{
    const auto tutorial = summon._summonCount == 1 ? FindTutorialReward() : std::nullopt;
    // The gift is revealed without a purchase, so the shop is not asked to sell anything.
    if (tutorial)
        StartReveal({*tutorial}, SummonMode::Summon_Once);
    return tutorial.has_value();
}

void SummonGearUi::Buy(const SummonGearProduct& summon)
{
    if (!summon.product || IsWaiting() || InterLocking)
        return;
    // Dropped before the reveal: a tutorial skipped meanwhile would otherwise rebuild the board
    // under the turning disc.
    if (summon._summonCount == 1)
        _gachaRewardReplacedByTutorial = false;
    if (TryFakeSummon(summon))
        return;
    const Tickets tickets = FindTickets(summon._summonCount);
    const bool isTenth = summon._summonCount > 1;
    const auto show = [this, isTenth](const BuyShopProductResult& result) {
        StartReveal(result.basicRewards, isTenth ? SummonMode::Summon_Tenth : SummonMode::Summon_Once);
        if (isTenth) {
            PopupStatus::Get().IncreaseConditionCount(PopupConditionType::ITEM_SUMMON10);
            PopupStatus::Get().Save();
        }
    };
    // ticketNo is 0 unless the tickets suffice. A lack of gems leads to an offer, another lack to
    // a short message.
    shop::TryBuyShopProduct(*this,
        {.product = summon.product,
            .ticketNo = tickets.CanPay() ? tickets.item->itemNo : 0,
            .then = show,
            .isSilent = true,
            .onShort = [this](
                           PriceUnitType unit) { unit == PriceUnitType::Gem ? shop::OfferMore(*this, unit) : TellShort(unit); }});
}

// ---- The reveal. Its clip has a section that is played again for each of ten rewards ----

void SummonGearUi::StartReveal(std::vector<Reward> won, SummonMode revealMode)
{
    // Stays set until the popup has closed; it holds back Buy, the timed board request and the
    // buttons.
    InterLocking = true;
    EnableButtons(false);
    selectItems = std::move(won);
    mode = revealMode;
    repeatCount = 0;
    ShowRevealEffects(true);
    _selectItem->SetActive(false);
    AnimUtil::PlayAnimForward(*GetObject().Get<Animation>());
}

void SummonGearUi::ShowRevealEffects(bool isShown)
{
    _gachaGlower->SetActive(isShown);
    _gachaHoleEffect->SetActive(isShown);
    _selectItem->SetActive(isShown);
}

void SummonGearUi::OnGachaItemStartSoundEvent() { SoundManager::Get().PlaySoundId("sfx_gacha_item1"); }
void SummonGearUi::OnGachaItemFinishSoundEvent() { SoundManager::Get().PlaySoundId("sfx_gacha_item2"); }

void SummonGearUi::OnStartRepeatAnimationEvent()
{
    SoundManager::Get().PlaySoundId("sfx_gacha_item_get");
    if (repeatCount >= selectItems.size())
        return OnFinishAnimationEvent();
    const Reward& won = selectItems[repeatCount++];
    // Matched by sheetId alone, so of equal ones the first place is taken; a prize that is not on
    // the board is shown without turning the disc.
    const auto place = std::ranges::find(gachaItems, won.sheetId, &Reward::sheetId);
    if (place != gachaItems.end())
        TurnTo(int(place - gachaItems.begin()));
    _selectItem->SetActive(true);
    _selectItem->Setup(won);
}

// The shorter way round.
void SummonGearUi::TurnTo(int place)
{
    // The target brings the place from the bottom to the top, hence the 180. std::remainder keeps
    // the way between -180 and 180: from place 0, at angle 180, to place 11 it is 330 + 180 - 180
    // = 330, which becomes -30.
    const float way = std::remainder(float(place) * degreesPerPlace + 180 - _angle, 360.f);
    tweens::Number(AnyRef(&GetObject()), _angle, _angle + way, [this](float angle) { SetAngle(angle); },
        {.duration = 0.3f, .ease = Ease::CubicOut});
}

// What lies on the disc stays upright, so that its count can be read.
void SummonGearUi::SetAngle(float angle)
{
    _angle = angle;
    _rotaryTable->SetLocalRotation(Quat::Euler({0, 0, angle}));
    for (const auto& entry : _entries)
        entry->GetObject().SetLocalRotation(Quat::Euler({0, 0, -angle}));
}

void SummonGearUi::OnFinishRepeatAnimationEvent()
{
    constexpr float repeatFrom = 0.3f;    // of the clip
    // With ten rewards the clip jumps back nine times: the count is 1 after the first prize and 10
    // after the last, when it may run on to its end.
    if (mode != SummonMode::Summon_Tenth || repeatCount >= selectItems.size())
        return;
    Animation& animation = *GetObject().Get<Animation>();
    ClipState& state = *AnimUtil::GetFirstAnimState(animation);
    state.time = repeatFrom * state.GetLength();
    animation.Play();    // the rest of this frame's events is dropped
}

void SummonGearUi::OnFinishAnimationEvent()
{
    // The clip's end and the emptied list can both lead here; a second call finds Summon_None and
    // does nothing, so one popup opens.
    if (mode == SummonMode::Summon_None)
        return;
    GetObject().Get<Animation>()->Stop();
    mode = SummonMode::Summon_None;
    repeatCount = 0;
    ShowRevealEffects(false);
    const auto end = [this] {
        // Unlocked before the request, as UpdateGachaInfo would otherwise disable the buttons
        // again.
        InterLocking = false;
        EnableButtons(true);
        RequestBoard(false);
    };
    // Without a popup nothing would report its closing, and the page would stay locked.
    if (!Open(RewardPopupUiParam{.rewardArray = selectItems}, [end](const UiResult&) { end(); }))
        end();
}
