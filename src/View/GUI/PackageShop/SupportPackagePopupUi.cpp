/*
 * Shows the packages it was given on its cards and sells them. OnInit gathers the statuses that
 * exist into _bought; from then on the popup keeps its own account there and adds each purchase.
 * That account limits further buying and decides whether leaving asks first.
 */
#include "View/GUI/PackageShop/SupportPackagePopupUi.h"

#include "DB/I18N.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Shop/BuyProduct.h"

COMPONENT(SupportPackagePopupUi)

static IPackageShopManager& Shops() { return IPackageShopManager::Get(); }

void SupportPackagePopupUi::OnTest()
{
    SetUiParam(SupportPackagePopupParam{.products = ILobbyPopUpEventsManager::Get().GetPackageLimitedEditionProducts()});
}

void SupportPackagePopupUi::OnInit()
{
    const ShopProducts& products = _uiParam->products;
    _bought.clear();
    for (const auto& product : products)
        if (const auto status = Shops().FindProductStatusById(ShopProductType(product->type), product->_id))
            _bought.push_back(status);
    // Cards beyond the products are hidden; products beyond the cards do not show.
    for (size_t i = 0; i < _packageEntries.size(); i++) {
        _packageEntries[i]->SetActive(i < products.size());
        if (i >= products.size())
            continue;
        _packageEntries[i]->UpdateData(*products[i], [this, product = products[i]] { Buy(product); });
        _packageEntries[i]->ShowPrice(priceText::GetWithUnit(products[i]->price, products[i]->price_us, priceText::HalfWon::Cut));
    }
}

void SupportPackagePopupUi::Buy(const std::shared_ptr<ShopProduct>& product)
{
    // When this yields no count, the offer below goes by one.
    const auto left = ShopProductUtil::GetLeftCount(*product, _bought);
    shop::Offer(*this,
        {.product = product,
            .then =
                [this, id = product->_id](const BuyShopProductResult&) {
                    // Counted here at once, so that the next Buy reckons with it and closing no
                    // longer asks.
                    const ProductStatus* before = ShopProductUtil::FindStatus(_bought, id);
                    ShopProductUtil::SetStatus(_bought, ShopProductUtil::CountOneMore(before, id));
                },
            .comesByMail = true},
        {.left = left.value_or(1)});
}

void SupportPackagePopupUi::OnClickCloseBt()
{
    // Any status at all, from before or from now, lets the player leave unasked.
    if (!_bought.empty())
        return Close();
    talk::Ask(*this, Tr("신규유저_스타터_패키지_경고"), [this] { Close(); });
}
