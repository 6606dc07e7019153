/*
 * Takes a package from the offer to the booked purchase. Offer checks the terms, asks the player
 * if need be, and goes on to Buy, or to BuyByMail, which has the mailbox checked first. Buy then
 * chooses between a callback of the caller, the phone's store and the game server. When the store
 * or the server answers with success, the count is booked before the caller's `then` runs, so
 * whatever that redraws can already show the new count.
 */
#include "View/GUI/PackageShop/BuyPackage.h"

#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/StoreOrder.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/IMailManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/NetErrorHelper.h"

// A store's answer may lack the count of the first purchase.
static std::shared_ptr<ProductStatus> OrFirst(std::shared_ptr<ProductStatus> status, int productId)
{
    // For product 601 without a status this makes an entry with both counts at 1, so `book` is
    // never handed null.
    return status
        ? status
        : std::make_shared<ProductStatus>(ProductStatus{.productId = productId, .boughtCount = 1, .boughtCountTotal = 1});
}

// Each of its prices must be there.
static bool CanPay(const ShopProduct& product)
{
    for (const Reward& price : product.priceRewards) {
        // Prices are kept as negative changes, so the sign is turned for the check: a quantity of
        // -300 is checked as 300. The first price that fails ends the loop.
        if (!shop::CheckBalance(price.sheetId, -price.quantity))
            return false;
        if (price.sheetId == int(PriceUnitType::Gold))
            SoundManager::Get().PlaySoundId("sfx_coin_buy");
        else if (price.sheetId <= int(PriceUnitType::Gem))
            SoundManager::Get().PlaySoundId("sfx_gem_buy");
    }
    return true;
}

void packages::Buy(UiCtrl& screen, Purchase purchase)
{
    if (screen.IsWaiting())
        return;
    const ShopProduct& product = *purchase.product;
    // Shared by the callbacks below, so that it outlives this call and lasts as long as one of
    // them is still held.
    const auto waiting = std::make_shared<UiCtrl::Waiting>(screen);
    // The id is copied because `product` is a reference, and the answer may come after what it
    // refers to is gone.
    const auto book = [book = purchase.book, id = product._id](std::shared_ptr<ProductStatus> status) {
        if (book)
            book(OrFirst(std::move(status), id));
    };
    // Ends the waiting in any case, but calls the screen's own `then` only while `life` says that
    // the screen still exists. `life` is taken now, since a closed screen can't be asked later.
    const auto then = [then = purchase.then, waiting, life = screen.Opening().GetLife()](const std::vector<Reward>& given) {
        waiting->End();
        if (then && life.IsAlive())
            then(given);
    };
    // Cash on a phone goes to the store. Cash elsewhere falls through to the ordinary purchase,
    // together with the other currencies.
    if (QvApplication::IsMobile() && ShopProductUtil::GetPrice(product).unit == int(PriceUnitType::Cash)) {
        if (purchase.buyInStore) {
            // Ended before the handover: the caller's own purchase may come back to this screen,
            // and Buy turns away a screen that is waiting.
            waiting->End();
            return purchase.buyInStore();
        }
        return StoreOrder::Buy(
            product,
            [book](const ChargeProductResult& result) {
                SoundManager::Get().PlaySoundId("sfx_gem_buy");
                book(result.productStatus);
            },
            [then](const ChargeProductResult&) { then({}); }, talk::HandleErrors(screen, purchase.errors));
    }
    if (!CanPay(product))
        return;
    if (purchase.buyWithoutStore) {
        waiting->End();
        return purchase.buyWithoutStore();
    }
    NetSend(
        NetBuyShopProduct(product._id, purchase.slotIndex, 0, 1),
        [book, then](const BuyShopProductResult& result) {
            book(result.productStatus);
            then(RewardUtil::MergeRewards(true, true, {result.basicRewards, result.bonusRewards, result.extraRewards}));
        },
        [waiting](const NetError& error) {
            const std::string title = Tr("알림"), text = Tr("이미_구매한_상품입니다.");
            return NetErrorHelper::ShowErrorMsg(error,
                {{ErrorCode::ERROR_ALREADY_PURCHASED_PRODUCT, title, text},
                    {ErrorCode::ERROR_OVER_LIMIT_BOUGHT_COUNT, title, text}});
        });
}

void packages::BuyByMail(UiCtrl& screen, Purchase purchase)
{
    // The answer comes through a callback, and `screen` is a bare reference, so `life` is tested
    // before it is used. A closed screen gets neither the message nor the purchase.
    IMailManager::Get().CheckMailCntLimitForPurchase(
        [&screen, life = screen.Opening().GetLife(), purchase = std::move(purchase)](bool hasRoom) {
            if (life.IsAlive() && !hasRoom)
                talk::Tell(Tr("우편_최대개수_초과_에러"));
            else if (life.IsAlive())
                Buy(screen, purchase);
        });
}

void packages::Offer(UiCtrl& screen, Purchase purchase, Terms terms)
{
    if (!purchase.product)
        return talk::Tell(Tr("이벤트_상품_정보가_없습니다."));
    // The last moment still counts: with `until` at 1000 the offer stands at 1000 and is refused
    // at 1001.
    if (terms.until > 0 && ClockManager::serverTime() > terms.until)
        return talk::Tell(Tr("이벤트_종료됨"));
    if (terms.left < 1)
        return talk::Tell(Tr("정해진_횟수를_초과하였습니다."));
    const auto buy = [&screen, purchase, terms] { terms.comesByMail ? BuyByMail(screen, purchase) : Buy(screen, purchase); };
    // Away from a phone there is no store to ask the player, so the game asks there even when
    // `storeAsks` is set.
    if (terms.storeAsks && QvApplication::IsMobile())
        buy();
    else
        talk::Ask(screen, Tr("{0}을_구매하시겠습니까", purchase.product->title), buy);
}

packages::Content packages::GetContent(const std::vector<Reward>& rewards)
{
    // The mileage is set and not summed, so of several mileage entries the last one counts. The
    // goods keep their order.
    Content content;
    for (const Reward& reward : rewards)
        if (RewardUtil::IsMileageReward(reward))
            content.mileage = reward.quantity;
        else
            content.goods.push_back(reward);
    return content;
}
