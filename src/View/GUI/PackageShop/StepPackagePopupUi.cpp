/*
 * Sells packages in steps, one tab each, where a step opens after those before it are bought up.
 * The current step is not stored but counted from the purchase statuses, so each redraw follows
 * them. OnRefresh draws the tab in _currentTabIndex; status answers and purchases can also move on
 * to the next step through ShowNextStep. Once a second the end of the week is worked out anew, and
 * when it has moved, the statuses are asked for again.
 */
#include "View/GUI/PackageShop/StepPackagePopupUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Shop/ShopUtil.h"
#include "Net/ErrorCode.h"
#include "Ports/IStepPackageManager.h"
#include "Protocol/EventCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>

COMPONENT(StepPackagePopupUi)

static IStepPackageManager& Steps() { return IStepPackageManager::Get(); }

static DateTime GetWeekEnd()
{
    const MiscDB& misc = MiscDB::Get();
    return ShopUtil::CalculateWeeklyLimitTime(ClockManager::TimestampToServerDateTime(ClockManager::serverTime()),
        misc.resetShopProductWeeklyLimitDay(), misc.resetShopProductDailyLimitHour());
}

void StepPackagePopupUi::OnInit()
{
    _endTime = GetWeekEnd();
    _tabCtrl->Clear();
    // The smaller number counts: 5 products on 4 buttons give 4 tabs.
    for (int i = 0; i < int(std::min(Steps().GetAllProducts().size(), _tabCtrl->buttons.size())); i++)
        _tabCtrl->Setup(i, Tr("단계별패키지_단계_{0}", i + 1), TabState::Enable, [this](int tab, TabState state) {
            if (state != TabState::Enable)
                return;
            // Set before Refresh, which draws the step at this index.
            _currentTabIndex = tab;
            Refresh();
        });
    Listen(LogicEvents::onPlayerModified, [this] { SetNeedRefresh(); });
    ShowNextStep();
    ShowTime();
    // Comes last, because it remembers the tab that ShowNextStep has just chosen.
    RequestStatus();
}

// It may be the one that shows, with another count.
void StepPackagePopupUi::ShowNextStep()
{
    _tabCtrl->Show(GetPurchaseLevel());
    Refresh();
}

void StepPackagePopupUi::RequestStatus()
{
    talk::Send(*this, NetGetStepPackageStatus(), [this, tab = _currentTabIndex](const GetStepByPackageStatus&) {
        tab == _currentTabIndex ? ShowNextStep() : Refresh();    // unless he has chosen another one meanwhile
    });
}

// ---- The steps ----

int StepPackagePopupUi::GetLeft(const ShopProduct& product) const
{
    const auto status = Steps().FindProductStatus(product._id);
    if (status)    // the server may only tell of what was bought this week
        ShopUtil::AdjustProductStatusBuyCount(PackageResetTime::Weekly, *status);
    // Without a status the whole limit is left; a limit of 2 with 1 bought leaves 1.
    return std::max(0, product.limit - (status ? status->boughtCount : 0));
}

int StepPackagePopupUi::GetPurchaseLevel() const
{
    const ShopProducts products = Steps().GetAllProducts();
    const auto finished = std::ranges::count_if(products, [this](const auto& product) { return GetLeft(*product) == 0; });
    // Counts the steps that are bought up: 2 of 4 give index 2, the third step. All 4 would give
    // 4, so it stays at 3. An empty list gives 0, and the inner max keeps the upper bound from
    // falling below the lower, which clamp does not allow.
    return std::clamp(int(finished), 0, std::max(0, int(products.size()) - 1));
}

std::shared_ptr<ShopProduct> StepPackagePopupUi::GetShownProduct() const
{
    const ShopProducts products = Steps().GetAllProducts();
    return size_t(_currentTabIndex) < products.size() ? products[size_t(_currentTabIndex)] : nullptr;
}

void StepPackagePopupUi::ShowLine(const Line& line, const Reward* reward) const
{
    line.rewardGo->SetActive(reward);
    if (!reward)
        return;
    // The count is left out here because the label beside it writes it.
    line.entry->Setup(*reward, {.showCount = false});
    line.rewardLb->SetText(GameViewUtil::GetRewardName(*reward) + " " + I18N::Number(reward->quantity) + Tr("개"));
}

void StepPackagePopupUi::OnRefresh(int)
{
    const auto product = GetShownProduct();
    const std::vector<Reward> goods = product ? product->rewards : std::vector<Reward>();
    for (size_t i = 0; i < rewards.size(); i++)
        ShowLine(rewards[i], i < goods.size() ? &goods[i] : nullptr);
    ShowLine(bonusReward, product && !product->bonusRewards.empty() ? &product->bonusRewards[0] : nullptr);

    const bool isReview = FrontInfo::remotedClientType == ClientType::CLIENT_TYPE_SUBMISSION;    // where all of them are shown
    const int level = GetPurchaseLevel();
    for (size_t i = 0; i < stepOnGo.size(); i++)
        stepOnGo[i]->SetActive(int(i) <= level);
    const bool isReached = isReview || _currentTabIndex <= level;
    purchaseBt->SetActive(product && isReached);
    // The level counts from 0 and the text from 1: at level 1 the second step is named.
    _lockedLb->ShowText(isReached ? "" : Tr("단계별패키지_이전단계_필요", level + 1));
    // Cleared before the return, or the count of the last product would stay.
    countLb->SetText("");
    if (!product)
        return;
    countLb->SetText(Tr("주_구매가능_횟수", product->limit, product->limit - GetLeft(*product), product->limit));
    purchaseBt->SetText(priceText::GetWithUnit(product->price, product->price_us, priceText::HalfWon::Write));
    // Earlier steps still show the button, but disabled. After the last step is bought up the
    // level stays on it, so only the count of 0 turns the button off.
    purchaseBt->SetButtonEnabled((isReview || _currentTabIndex == level) && GetLeft(*product) > 0);
}

// ---- The week ----

void StepPackagePopupUi::ShowTime()
{
    ShowTimeLeft(*_remainDayLb, *_remainTimeLb, ClockManager::ServerDateTimeToTimestamp(_endTime));
}

void StepPackagePopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s || IsWaiting())
        return;
    const DateTime end = GetWeekEnd();
    // Stores the new end and compares the old one in one step, so a new week asks only once. While
    // an answer is waited for, the return above leaves _endTime alone, and a later tick notices
    // the change.
    if (std::exchange(_endTime, end) != end)
        RequestStatus();
    ShowTime();
}

// ---- Buying ----

void StepPackagePopupUi::OnClickPurchseBt()
{
    // The callback holds on to it, so the rewards shown are those of the step that was bought,
    // whichever tab is open by then.
    const auto product = GetShownProduct();
    if (IsWaiting())
        return;
    shop::Offer(*this,
        {.product = product,
            .then = [this, product](const BuyShopProductResult& result) { OnBought(*product, result); },
            .order = product ? shop::By(NetBuyStepPackageProduct(product->_id)) : shop::Order(),
            .comesByMail = true,
            .errors = GetErrors()},
        {.left = product ? GetLeft(*product) : 0});
}

std::vector<talk::OnError> StepPackagePopupUi::GetErrors()
{
    return {{ErrorCode::ERROR_INVALID_SELECT_STEPBY_PRODUCTID,    // the week is over
                [this] {
                    talk::Toast(Tr("초기화_알림"));
                    RequestStatus();
                }},
        {ErrorCode::ERROR_OVER_LIMIT_BOUGHT_COUNT, Tr("정해진_횟수를_초과하였습니다.")}};
}

void StepPackagePopupUi::OnBought(const ShopProduct& product, const BuyShopProductResult& result)
{
    const auto content = RewardUtil::MergeRewards({product.rewards, product.bonusRewards, product.nobleShopBonus});
    // The next step shows only when the reward popup reports back.
    Open(RewardPopupUiParam{.rewardArray = shop::GetGiven(result, content), .heroIntoMail = !FrontInfo::_offlineTest()},
        [this](const UiResult&) { ShowNextStep(); });
}
