#include "View/GUI/PackageShop/SupportPackagePopupUi.h"

#include "DB/I18N.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/BuyPackage.h"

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
    for (size_t i = 0; i < _packageEntries.size(); i++) {
        _packageEntries[i]->SetActive(i < products.size());
        if (i < products.size())
            _packageEntries[i]->UpdateData(*products[i], [this, product = products[i]] { Buy(product); });
    }
}

void SupportPackagePopupUi::Buy(const std::shared_ptr<ShopProduct>& product)
{
    const auto left = ShopProductUtil::GetLeftCount(*product, _bought);
    packages::Offer(*this,
        {.product = product,
            .book =
                [this, life = Opening().GetLife(), shop = ShopProductType(product->type)](
                    const std::shared_ptr<ProductStatus>& status) {
                    Shops().SetProductStatus(shop, status);
                    if (life.IsAlive())
                        ShopProductUtil::SetStatus(_bought, status);
                }},
        {.left = left.value_or(1), .comesByMail = true});
}

void SupportPackagePopupUi::OnClickCloseBt()
{
    talk::Ask(*this, Tr("신규유저_스타터_패키지_경고"), [this] { Close(); });
}
