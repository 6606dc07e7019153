/*
 * Shows the first urgent beginner package with its remaining time and count, and sells it. OnInit
 * takes the product and its status once and keeps them; the card, the count and the purchase work
 * from these two, and either may be null. The clock is redrawn every second. The close button and
 * the escape key take one path, which may ask first, while a purchase closes the popup directly
 * after its message.
 */
#include "View/GUI/PackageShop/StarterPackagePopupUi.h"

#include "DB/I18N.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/Shop/BuyProduct.h"

COMPONENT(StarterPackagePopupUi)

static IChargingEventsManager& Events() { return IChargingEventsManager::Get(); }

void StarterPackagePopupUi::OnInit()
{
    const ShopProducts products = Events().GetUrgentBeginnerPackageProducts();
    const BeginnerPackageStatuses statuses = Events().GetUrgentBeginnerPackageProductStatues();
    _product = products.empty() ? nullptr : products[0];
    _productStatus = statuses.empty() ? nullptr : statuses[0];
    _descLb->SetText(Tr("신규유저_스타터_패키지_설명"));
    _warningLb->SetText(Tr("신규유저_스타터_패키지_주의사항"));
    ShowTime();
    Refresh();
}

int StarterPackagePopupUi::GetLeft() const
{
    // Without a product or a status nothing is left; more bought than the limit allows still gives
    // 0.
    return _product && _productStatus ? std::max(0, _product->limit - _productStatus->boughtCountTotal) : 0;
}

void StarterPackagePopupUi::OnRefresh(int)
{
    _card->SetActive(bool(_product));
    if (_product)
        _card->UpdateData(*_product, [this] { Buy(); });
    _buyCountLb->SetText(Tr("구매_가능_횟수_회", GetLeft()));
}

void StarterPackagePopupUi::Buy()
{
    // Without a status the offer carries no product, and its count is 0 as well.
    shop::Offer(*this,
        {.product = _productStatus ? _product : nullptr,
            .then =
                [this](const BuyShopProductResult&) {
                    Refresh();
                    talk::Tell(*this, Tr("구매를_완료하였습니다"), [this] { Close(); });
                }},
        {.left = GetLeft(), .until = _productStatus ? _productStatus->validTime : 0});
}

void StarterPackagePopupUi::ShowTime()
{
    // A missing or zero time becomes 1, a moment long past, so ShowTimeLeft never gets 0.
    ShowTimeLeft(*_dayLb, *_remainingTimeLb, _productStatus ? std::max<int64_t>(1, _productStatus->validTime) : 1, "{0}:{1}:{2}");
}

void StarterPackagePopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        ShowTime();
}

// ---- Leaving ----

void StarterPackagePopupUi::OnClickCloseBt()
{
    GeneralOption& option = GeneralOption::Get();
    if (_uiParam->openType != StarterPackageOpenType::ByClearQuest || option.isCloseStarterPackagePopup)
        return Close();
    talk::Ask(*this, Tr("신규유저_스타터_패키지_경고"), [this, &option] {
        // Set only once the player agrees to leave, so one who stays is asked again the next time.
        option.isCloseStarterPackagePopup = true;
        option.Save();
        Close();
    });
}

EscapeKey StarterPackagePopupUi::OnEscapeKey()
{
    OnClickCloseBt();
    return EscapeKey::Taken;
}
