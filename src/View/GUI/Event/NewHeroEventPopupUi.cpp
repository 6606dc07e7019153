/*
 * Runs the popup of a new hero: the hero on display, two summon buttons, the ranking and the boxes
 * that points open. OnInit draws what is known locally, then asks the server for the player's
 * status and draws again. Purchases and opened boxes write their results into the same _status,
 * and OnRefresh rebuilds buttons, ranking and boxes from it. A timer keeps the remaining time
 * current and chooses the products anew when their purchase counts are reset.
 */
#include "View/GUI/Event/NewHeroEventPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/GUI/Summon/GachaProgressUiParam.h"
#include "View/GUI/Tooltip/GeneralTextTooltipUi.h"
#include "View/Model/BackdropManager.h"

#include <algorithm>

COMPONENT(NewHeroEventRankingInfoEntryUi)
COMPONENT(NewHeroEventRankingRewardInfoEntryUi)
COMPONENT(NewHeroEventPopupUi)

static ILobbyPopUpEventsManager& Events() { return ILobbyPopUpEventsManager::Get(); }

// ---- The lists ----

void NewHeroEventRankingInfoEntryUi::UpdateData(int ranking, const std::string& name, int point)
{
    // Ranks count from 0, so 0 reads as the first. A negative rank and a score below 1 both show a
    // dash.
    _rank->SetText(ranking < 0 ? "-" : Tr("위", ranking + 1));
    _userName->SetText(PlayerText::ToPlain(name));
    _point->SetText(point < 1 ? "-" : I18N::Number(point));
}

void NewHeroEventRankingRewardInfoEntryUi::UpdateData(const NewMercenaryRankingRewardInfo& info)
{
    // Only the two ends of the list are read, so the ranks must be in order. With 3 to 9 it shows
    // "4~10", with a lone 3 just 4.
    const int first = info.ranking.empty() ? 0 : info.ranking.front(), last = info.ranking.empty() ? 0 : info.ranking.back();
    _rank->SetText(Tr("위", first == last ? std::to_string(first + 1) : Format("{0}~{1}", first + 1, last + 1)));
    missionRewards::ShowIn(_rewards, info.rewards);
    _limitPoint->SetText(Tr("{0}_포인트_이상_획득_필요", info.limitPoint));
}

// ---- What it shows ----

// The hero of the first rank, as it is in the beginning. None: no hero is to be won.
static const CharacterDef* FindHero()
{
    for (const auto& info : Events().GetNewMercenaryEventRewardInfo())
        for (const Reward& reward : info.rewards)
            if (reward.type == int(RewardType::Character))
                return CharacterDB::Get().FindDef(CharacterDB::CharIdToMinRarityCharId(reward.sheetId));
    return nullptr;
}

void NewHeroEventPopupUi::OnInit()
{
    _event = Events().GetEventListByType(CashEventType::NewHero);
    // Forgets the status of an earlier opening. Until the answer comes there are no box states, so
    // GetBoxCount gives 0 and the boxes stay hidden.
    _status = {};
    _title->SetText(_event ? _event->title : "");
    _subTitle->SetText(_event ? _event->subTitle : "");
    ShowHero();
    ChooseProducts();
    ShowTime();
    Refresh();
    talk::Send(*this, NetGetNewMercenaryStatus(), [this](const GetNewMercenaryStatus& result) {
        if (result.status)
            _status = *result.status;
        // Also runs if the answer has no status; the popup then goes on with the empty one.
        Refresh();
    });
}

void NewHeroEventPopupUi::ShowHero()
{
    const Ref<Sfx> backdrop = BackdropManager::BindSfx(*this, "SfxNewHeroPortraitBackdrop");
    const Ref<HeroViewWithViewport> view = backdrop ? backdrop->GetObject().FindDown<HeroViewWithViewport>(true) : nullptr;
    // The click on the battle type reads _hero without a check, so the plate is hidden when there
    // is none.
    _hero = FindHero();
    _viewportDrag->heroView = view;
    _heroPlate->SetActive(_hero);
    if (view && _hero) {
        view->AllowZoom(false);
        view->SetCharId(_hero->id);
        view->PlayAnim(AnimatorStateId::Idle);
        view->SetViewport(_viewportTopLeft, _viewportBottomRight);
    }
    if (!_hero)
        return;
    _heroName->SetText(_hero->Name());
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(_hero->battle));
    _battleType->SetColor(JobTypeS::GetTypeColor(_hero->job));
    // The model stands there at its lowest rarity, but the skills are those of its highest.
    const CharacterDef& best = *CharacterUtil::GetMaxRarityCharDef(_hero->id);
    _skillIcons->Show(best, best, view);
}

void NewHeroEventPopupUi::OnClickBattleTypeBt()
{
    GeneralTextTooltipUi::Show(
        Format("[aaaaaa]{0}[-] [ffffff]{1}[-]\n[aaaaaa]{2}[-] [ffffff]{3}[-]", Tr("용병_적성"),
            JobTypeS::GetTypeString(_hero->job), Tr("배틀타입"), BattleTypeS::GetTypeString(_hero->battle)),
        Ref<UIWidget>(_battleType), 10, TooltipAlignDirection::Right);
}

void NewHeroEventPopupUi::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::NewHeroEvent); }

// The free summon comes before the paid one until it is taken.
void NewHeroEventPopupUi::ChooseProducts()
{
    // The price alone tells the buttons apart: from this amount on a product goes behind the
    // button for ten.
    constexpr int tenfoldPrice = 300;
    _single = _tenfold = nullptr;
    for (const Product& product : Events().GetNewMercenaryEventProducts()) {
        const int price = ShopProductUtil::GetPrice(*product).amount;
        const ProductStatuses statuses = Events().GetNewMercenaryEventProductsStatues();
        const ProductStatus* status = ShopProductUtil::FindStatus(statuses, product->_id);
        // Take a free product, one for 30 and one for 300. While the free one is not yet bought it
        // becomes _single, and the one for 30 finds the place taken. Once it is bought it is
        // passed over and the one for 30 moves in. If the paid one comes first in the list, the
        // free one still replaces it.
        if (price >= tenfoldPrice)
            _tenfold = product;
        else if (price > 0 ? !_single : !status || status->boughtCount < 1)
            _single = product;
    }
}

void NewHeroEventPopupUi::OnRefresh(int)
{
    const auto showPrice = [](UISmartButton& button, const Product& product) {
        const int price = product ? ShopProductUtil::GetPrice(*product).amount : 0;
        button.SetActive(bool(product));
        // A price of 0 shows the word for free. A missing product gets it too, but its button is
        // hidden.
        button.SetText(price > 0 ? I18N::Number(price) : Tr("무료"));
    };
    showPrice(*_buy1Bt, _single);
    showPrice(*_buy10Bt, _tenfold);
    ShowRanking();
    ShowBoxes();
}

void NewHeroEventPopupUi::ShowRanking()
{
    const auto rewards = Events().GetNewMercenaryEventRewardInfo();
    _rankingInfoListView->Rows<NewHeroEventRankingInfoEntryUi>(
        _status.rankings, [](NewHeroEventRankingInfoEntryUi& row, const NewMercenaryRankingData& player) {
            row.UpdateData(player.rank, player.name, player.point);
        });
    _rankingRewardInfoListView->Rows<NewHeroEventRankingRewardInfoEntryUi>(rewards,
        [](NewHeroEventRankingRewardInfoEntryUi& row, const NewMercenaryRankingRewardInfo& info) { row.UpdateData(info); });
    // The last reward row is taken as the one with the lowest demand, so the rows must run from
    // the best rank down. Below its points the player's own row shows a dash for the rank, but
    // still his score.
    const bool isRanked = !rewards.empty() && _status.accPoint >= rewards.back().limitPoint;
    _myRanking->UpdateData(isRanked ? _status.myRanking : -1, IPlayerManager::Get().GetPlayerData().name, _status.accPoint);
}

void NewHeroEventPopupUi::ShowTime()
{
    // Without an event the end is 1, a moment long past, so the popup shows it as over. An end of
    // 0 or less means that there is no limit.
    const int64_t end = _event ? _event->validTime : 1;
    const bool isRunning = end <= 0 || ClockManager::serverTime() <= end;
    _onEndEvent->SetActive(isRunning);
    _onEndNotice->SetActive(!isRunning);
    ShowTimeLeft(*_day, *_remainingTime, end);
}

void NewHeroEventPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    ShowTime();
    bool hasReset = false;
    // The |= calls the adjustment for every status. A short-circuiting || would stop at the first
    // one that was reset.
    for (const auto& status : Events().GetNewMercenaryEventProductsStatues())
        hasReset |= ShopUtil::AdjustProductStatusBuyCount(MiscDB::Get().shopSummonResetTime(), *status);
    if (!hasReset)
        return;
    ChooseProducts();
    Refresh();
}

// ---- The boxes ----

// Thresholds, rewards and states come from different places: the shortest list decides.
size_t NewHeroEventPopupUi::GetBoxCount() const
{
    // Whoever indexes the points, rewards or states of the boxes must stay below this count. It is
    // 0 until the server has sent the states.
    return std::min({_boxes.size(), _status.accPntReward.size(), MiscDB::Get().newMercenaryBoxRewardPnt().size(),
        MiscDB::Get().newMercenaryBoxReward().size()});
}

void NewHeroEventPopupUi::ShowBoxes()
{
    const std::vector<int>& points = MiscDB::Get().newMercenaryBoxRewardPnt();
    const size_t count = GetBoxCount();
    float gauge = 0;
    int before = 0;
    for (size_t i = 0; i < _boxes.size(); i++) {
        const Box& box = _boxes[i];
        box._button->SetActive(i < count);
        if (i >= count)
            continue;
        const bool isReached = _status.accPoint >= points[i], isOpened = isReached && _status.accPntReward[i] > 0;
        const auto& rewards = MiscDB::Get().newMercenaryBoxReward()[i];
        box._pointLb->SetText(std::to_string(points[i]));
        box._reward->SetActive(!rewards.empty());
        if (!rewards.empty())
            box._reward->Setup(rewards[0]);
        box._reward->EnableTouch(false);
        box._blinker->SetActive(isReached && !isOpened);
        box._opened->SetActive(isOpened);
        // Each box owns an equal part of the gauge, however far apart the thresholds are. With
        // thresholds of 10 and 30 and a score of 20, the first box gives 0.5 and the second half
        // of its 0.5, so the gauge stands at 0.75. The clamp keeps boxes further on from taking
        // something away, as their step is negative.
        const float step = isReached ? 1 : float(_status.accPoint - before) / float(points[i] - before);
        gauge += std::clamp(step, 0.f, 1.f) / float(count);
        before = points[i];
    }
    _pointGauge->SetValue(gauge);
    _pointLabel->SetText(I18N::Number(_status.accPoint));
}

void NewHeroEventPopupUi::OnClickTreasureBoxBt()
{
    // The id is the box's index from 0. A negative one turns into a huge size_t and fails the
    // check below.
    const auto index = size_t(std::atoi(UISmartButton::current->_btId.c_str()));
    if (index >= GetBoxCount() || IsWaiting())
        return;
    const std::vector<Reward> rewards = MiscDB::Get().newMercenaryBoxReward()[index];
    // A box that is out of reach or already open only shows what it holds, without a request.
    if (_status.accPoint < MiscDB::Get().newMercenaryBoxRewardPnt()[index] || _status.accPntReward[index] > 0) {
        Open(CommonRewardPopupUiParam{.rewardArray = rewards});
        return;
    }
    talk::Send(*this, NetNewMercenaryCheck(int(index)), [this, rewards](const NewMercenaryBoxRewardResult& result) {
        // The server says which box changed and to what. Storing it here makes the Refresh below
        // show the box as opened, and a second click then only shows its contents.
        if (result.accPntReward && size_t(result.accPntReward->idx) < _status.accPntReward.size())
            _status.accPntReward[size_t(result.accPntReward->idx)] = result.accPntReward->now;
        Open(RewardPopupUiParam{.rewardArray = rewards});
        Refresh();
    });
}

// ---- Summons ----

void NewHeroEventPopupUi::Ask(const Product& product)
{
    // The lambda copies the product, because the reference may be to _single or _tenfold, and the
    // timer can change those while the question is open.
    if (product && !IsWaiting())
        talk::Ask(*this, shop::GetQuestion(*product), [this, product] { Buy(product); });
}

void NewHeroEventPopupUi::Buy(const Product& product)
{
    // Asked again, since another request may have started while the player was reading the
    // question.
    if (IsWaiting())
        return;
    // The reply to this order also brings the new score and ranking. They go into _status, from
    // where a Refresh shows them.
    const auto takePoints = [this](const BuyNewMercenaryProductResult& result) {
        _status.accPoint = result.accPoint;
        _status.myRanking = result.myRanking;
        _status.rankings = result.rankings;
    };
    shop::TryBuyShopProduct(*this,
        {.product = product,
            .then = [this, product](const BuyShopProductResult& result) { OnBought(product, result); },
            .order = shop::By(NetNewMercenaryBuyProduct(product->_id), takePoints)});
}

void NewHeroEventPopupUi::OnBought(const Product& product, const BuyShopProductResult& result)
{
    Refresh();
    const Product before = std::exchange(_single, nullptr);
    ChooseProducts();    // what comes after a free summon
    // Decides what the cards offer next. After the free summon that is the new _single, such as
    // the paid one; after any other it is the same product again.
    const Product next = product == before ? _single : product;
    _single = before;    // shows until the cards are gone
    const Ref<UiCtrl> cards = GachaProgressUiParam::Show(
        {.rewards = result.basicRewards, .product = product, .productSecond = next, .redoClickCb = IfOpen([this, next] {
             Ask(next);
         })});
    if (cards)
        cards->SetResultCb(*this, [this](const UiResult&) {
            // Only when the cards report their result do the buttons move on to the products that
            // are now due.
            ChooseProducts();
            Refresh();
        });
}
