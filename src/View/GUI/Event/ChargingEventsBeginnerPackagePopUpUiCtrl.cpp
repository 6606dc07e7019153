/*
 * Shows the first urgent beginner package with its price and the time left, and sells it. A
 * refresh fills the whole page from the events manager; in between, only the countdown is redrawn,
 * once a second. Buy asks the manager again for product and status, so a tap works with the
 * present state and not with what was drawn earlier.
 */
#include "View/GUI/Event/ChargingEventsBeginnerPackagePopUpUiCtrl.h"

#include "DB/I18N.h"
#include "Logic/Shop/StoreReceipts.h"
#include "Ports/INimboStore.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/PackageShop/ShopTerms.h"
#include "View/GUI/Shop/BuyProduct.h"

COMPONENT(ChargingEventsBeginnerPackagePopUpUiCtrl)

static IChargingEventsManager& Events() { return IChargingEventsManager::Get(); }

void ChargingEventsBeginnerPackagePopUpUiCtrl::ShowContent(bool)
{
    const ShopProducts products = Events().GetUrgentBeginnerPackageProducts();
    _desc0->SetText(Tr("초보자_패키지_설명_1"));
    // The level in this sentence comes from the product, so without one the sentence goes, too.
    _desc2->SetText(products.empty() ? "" : Tr("초보자_패키지_설명_2", products[0]->maxLevel));
    _applicationForm->SetActive(I18N::GetCurrentFileNameSuffix() == "Kor");    // the law there asks for it
    _restoreBt->SetActive(StoreReceipts::CanRestore());
    _card->SetActive(!products.empty());
    if (!products.empty()) {
        _card->UpdateData(*products[0], [this] { Buy(); });
        // A price from the store replaces the one on the card; an empty text leaves the card as
        // UpdateData filled it.
        if (const std::string price = priceText::GetInStore(*products[0]); !price.empty())
            _card->ShowPrice(price);
    }
    ShowTime();
}

void ChargingEventsBeginnerPackagePopUpUiCtrl::Buy()
{
    const ShopProducts products = Events().GetUrgentBeginnerPackageProducts();
    const BeginnerPackageStatuses statuses = Events().GetUrgentBeginnerPackageProductStatues();
    // No status at all counts as not bought.
    const bool isBought = !statuses.empty() && statuses[0]->boughtCountTotal > 0;
    // Signing in matters only when there is something to buy. With no product, or one already
    // bought, the tap goes on to shop::Offer, which then gets a null product or left = 0.
    if (!products.empty() && !isBought && !INimboStore::Get().IsSignedIn())
        return talk::Tell(Tr("구글플레이스토어_로그인후_다시_이용하시기_바랍니다."));
    shop::Offer(*this,
        {.product = products.empty() ? nullptr : products[0],
            .then =
                [this](const BuyShopProductResult&) {
                    Refresh();
                    talk::Tell(Tr("구매를_완료하였습니다"));
                },
            .isPaidByReceipt = true},
        {.left = isBought ? 0 : 1, .until = statuses.empty() ? 0 : statuses[0]->validTime, .storeAsks = true});
}

void ChargingEventsBeginnerPackagePopUpUiCtrl::RestorePurchase()
{
    StoreReceipts::Restore(IfOpen([this] { SetNeedRefresh(); }));
}

void ChargingEventsBeginnerPackagePopUpUiCtrl::ShowTime()
{
    const BeginnerPackageStatuses statuses = Events().GetUrgentBeginnerPackageProductStatues();
    ShowTimeLeft(*_day, *_time, statuses.empty() ? 0 : statuses[0]->validTime, "{0}:{1}:{2}");
}

void ChargingEventsBeginnerPackagePopUpUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        ShowTime();
}

void ChargingEventsBeginnerPackagePopUpUiCtrl::OnClickSubscription() { ShowShopTerms(); }
