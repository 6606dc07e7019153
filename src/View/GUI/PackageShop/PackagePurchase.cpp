/*
 * Explains package products and leads the player through buying them. StartBuyProc asks for the
 * shop's data, checks what is left and opens the confirmation; on OK, Pay sends the purchase and
 * FinishPurchase shows what came. Other screens can enter at FinishPurchase after a purchase of
 * their own. The counts and bonuses come from the package shop manager, so they are read once its
 * data has arrived. The remaining functions turn a product into contents, texts and price buttons.
 */
#include "View/GUI/PackageShop/PackagePurchase.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/PackageDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/MultiPriceBuyButtonCtx.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>

static IPackageShopManager& Shops() { return IPackageShopManager::Get(); }

// ---- What a package is ----

const PackageDef* packagePurchase::FindPackage(const ShopProduct& product)
{
    // The first reward decides: if it is of type PackageProduct, its sheetId is the key into the
    // package table. For single goods the rewards are the goods themselves.
    const bool isPackage = !product.rewards.empty() && product.rewards[0].type == int(RewardType::PackageProduct);
    return isPackage ? PackageDB::Get().FindDef(product.rewards[0].sheetId) : nullptr;
}

std::vector<Reward> packagePurchase::MakeRewardsInPackage(const ShopProduct& product, bool hasBonusPackage)
{
    const PackageDef* package = FindPackage(product);
    // A copy, so adding the bonus below changes neither the table nor the product.
    std::vector<Reward> rewards = package ? package->rewards() : product.rewards;
    if (hasBonusPackage)
        for (const Reward& bonus : product.bonusRewards)
            for (Reward& reward : rewards)
                if (reward.type == bonus.type && reward.sheetId == bonus.sheetId)
                    reward.quantity += bonus.quantity;
    return rewards;
}

packagePurchase::Content packagePurchase::GetContent(const std::vector<Reward>& rewards)
{
    // Mileage is kept apart because the screens show it in a label of its own, and it would
    // otherwise take up a reward slot.
    Content content;
    for (const Reward& reward : rewards)
        if (RewardUtil::IsMileageReward(reward))
            content.mileage = reward.quantity;
        else
            content.goods.push_back(reward);
    return content;
}

std::optional<int> packagePurchase::GetCurrentLeftCount(ShopProductType shopId, const ShopProduct& product)
{
    // The status may be null, and GetLeftCount then gets null as well.
    const auto status = Shops().FindProductStatusById(shopId, product._id);
    // The order matters: the counts are first adjusted to the reset period, then the count is
    // cleared if nothing was bought today, and only then is the rest worked out. The corrections
    // are written into the status object that was found, so this is more than a query.
    if (status)
        ShopUtil::AdjustProductStatusBuyCount(PackageResetTime(product.packageResetTime), *status);
    if (status && !ShopProductUtil::IsBoughtToday(*status))
        status->boughtCount = 0;
    return ShopProductUtil::GetLeftCount(product, status.get());
}

// ---- Buying ----

static void Pay(UiCtrl& screen, ShopProductType shopId, const std::shared_ptr<ShopProduct>& product, std::function<void()> then)
{
    // Tested before anything is sent: a costume that the manager says can't be bought ends here
    // with a message.
    if (shopId == ShopProductType::Package_Costume && !Shops().CanBuyCostume(product->_id))
        return talk::Tell(Tr("코스튬_구매_불가_영웅없음"));
    // The callback holds the shared pointer, since FinishPurchase takes the product by reference
    // and the answer comes later.
    shop::TryBuyShopProduct(screen,
        {.product = product,
            .then =
                [&screen, shopId, product, then = std::move(then)](const BuyShopProductResult& result) {
                    packagePurchase::FinishPurchase(screen, shopId, *product, result, then);
                },
            .comesByMail = true});
}

void packagePurchase::StartBuyProc(
    UiCtrl& screen, ShopProductType shopId, const std::shared_ptr<ShopProduct>& product, std::function<void()> onUpdateUis)
{
    // All that follows waits for the answer, and IfOpen guards the callback because it holds a
    // bare reference to the screen.
    Shops().RequestShopInfo(shopId,    // whoever starts it may not have asked the shop yet
        screen.IfOpen([&screen, product, then = std::move(onUpdateUis)](ShopProductType shopId) {
            // An empty count doesn't equal 0, so a product without a limit passes.
            if (GetCurrentLeftCount(shopId, *product) == 0)
                return talk::Tell(Tr("정해진_횟수를_초과하였습니다."));
            const auto status = Shops().FindProductStatusById(shopId, product->_id);
            // The popup gets copies of the product and its status, with an empty status if nothing
            // is recorded. The shared pointer goes on separately to Pay.
            screen.Open(PackageShopBuyPopUpUiParam{.product = *product,
                            .status = status ? *status : ProductStatus(),
                            .hasPackagBonus = Shops().HasBonusPackage(shopId, product->_id)},
                [&screen, shopId, product, then](const UiResult& result) {
                    // Any other button ends the matter without a purchase.
                    if (result.btId == ButtonId::Ok)
                        Pay(screen, shopId, product, then);
                });
        }));
}

void packagePurchase::FinishPurchase(UiCtrl& screen, ShopProductType shopId, const ShopProduct& product,
    const BuyShopProductResult& result, std::function<void()> onUpdateUis)
{
    // The contents are worked out here with the bonus, and GetGiven combines them with the
    // server's result for the reward window.
    const auto content = MakeRewardsInPackage(product, Shops().HasBonusPackage(shopId, product._id));
    screen.Open(RewardPopupUiParam{.rewardArray = shop::GetGiven(result, content), .heroIntoMail = !FrontInfo::_offlineTest()},
        [onUpdateUis = std::move(onUpdateUis)](const UiResult&) {
            // Runs when the reward window returns its result, so the screen behind it changes
            // after the player has seen the rewards. The callback may be empty.
            if (onUpdateUis)
                onUpdateUis();
        });
}

// ---- How it is shown ----

std::string packagePurchase::GetLimitText(const ShopProduct& product, int boughtCount)
{
    static constexpr std::string_view texts[] = {
        "계정_구매가능_횟수", "일_구매가능_횟수", "주_구매가능_횟수", "월_구매가능_횟수"};
    // The reset period is the index into the texts. The cast turns a negative value into a huge
    // one, so the single test below catches both ends.
    const auto period = size_t(product.packageResetTime);
    if (period >= std::size(texts))
        return {};
    // Period 0 with a limit below 1 has a text of its own. Otherwise the limit is passed twice,
    // around the count: period 2, limit 3 and 1 bought give the third text with 3, 1, 3.
    return period == 0 && product.limit < 1 ? Tr("구매제한_없음") : Tr(texts[period], product.limit, boughtCount, product.limit);
}

std::string packagePurchase::GetTimeText(const ShopProduct& product)
{
    const MiscDB& misc = MiscDB::Get();
    // Server time, so that a wrong clock on the device doesn't shift the countdown.
    const DateTime now = DateUtil::TimestampToServerDateTime(ClockManager::serverTime());
    const int hour = misc.resetShopProductDailyLimitHour();
    const auto inDays = [now](DateTime reset) { return Tr("남은 기간_일시", (reset - now).GetDays(), (reset - now).GetHours()); };
    switch (PackageResetTime(product.packageResetTime)) {
    // The daily text goes down to seconds, so its caller has to renew it each second to keep it
    // right. The weekly and monthly ones stop at hours.
    case PackageResetTime::Daily: {
        const TimeSpan left = ShopUtil::CalculateDailyLimitTime(now, hour) - now;
        return Tr("남은 기간_시분초", left.GetHours(), left.GetMinutes(), left.GetSeconds());
    }
    case PackageResetTime::Weekly:
        return inDays(ShopUtil::CalculateWeeklyLimitTime(now, misc.resetShopProductWeeklyLimitDay(), hour));
    case PackageResetTime::Monthly: return inDays(ShopUtil::CalculateMonthlyLimitTime(now, hour));
    default: return product.limit > 1 ? Tr("제한_없음") : "";
    }
}

void packagePurchase::ShowPrices(const MultiPriceBuyButtonCtx& button, const ShopProduct& product)
{
    // Goes by the button's entries: with two entries and one price the second is hidden, and
    // prices beyond the last entry aren't shown.
    for (size_t i = 0; i < button.entries.size(); i++) {
        const MultiPriceBuyButtonCtx::Entry& entry = button.entries[i];
        const bool isUsed = i < product.priceRewards.size();
        entry.frameSp->SetActive(isUsed);
        if (!isUsed)
            continue;
        const Reward& price = product.priceRewards[i];
        // Money has no icon, and its text comes from the product's own price; the quantity isn't
        // used then.
        const bool isMoney = price.sheetId == int(PriceUnitType::Cash);
        entry.unitSp->SetActive(!isMoney);
        if (!isMoney)
            entry.unitSp->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(price.sheetId)));
        // Costs are negative, so -300 is shown as 300, and a quantity of 0 as free.
        entry.priceLb->SetText(isMoney ? priceText::GetFor(product)
                : price.quantity == 0  ? Tr("무료")
                                       : I18N::Number(-price.quantity));
    }
}
