/*
 * Fills the list of one package shop and keeps it right while it is open. UpdatePageData picks the
 * shop, draws what is already known and asks the server; the answer leads to another OnRefresh,
 * which takes the display list and has the list entries draw their products. Once a second the
 * page looks for purchase counts that have begun anew, and otherwise only redraws the remaining
 * times. A click hands the product to the purchase flow, which gets a callback that refreshes the
 * page.
 */
#include "View/GUI/PackageShop/PackageShopPageUi.h"

#include "DB/I18N.h"
#include "DB/PackageDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/Util/TextureLoader.h"

#include <utility>

COMPONENT(PackageShopProductListItem)
COMPONENT(PackageShopPageUi)

static IPackageShopManager& Shops() { return IPackageShopManager::Get(); }

// ---- A package ----

void PackageShopProductListItem::UpdateProductInfo(ShopProductType shopId, std::shared_ptr<ShopProduct> product)
{
    _product = std::move(product);
    const PackageDef* package = packagePurchase::FindPackage(*_product);
    // Without a package definition the first reward stands in for the icon; a product with neither
    // shows no picture.
    const bool isSingle = !package && !_product->rewards.empty();
    _productName->SetText(package ? package->Name() : _product->title);
    _productIcon->SetActive(package);
    if (package)
        TextureLoader::Load(*_productIcon, ResourcesPath::itemIconRootDir + package->icon);
    _entry->SetActive(isSingle);
    if (isSingle)
        _entry->Setup(_product->rewards[0]);
    _entry->EnableTouch(false);

    const auto left =
        packagePurchase::GetCurrentLeftCount(shopId, *_product);    // may forget old purchases: before they are counted
    const auto status = Shops().FindProductStatusById(shopId, _product->_id);
    _repeat->SetText(packagePurchase::GetLimitText(*_product, status ? status->boughtCountTotal : 0));
    _dimmer->SetActive(left == 0);
    _newRibbon->SetActive(Shops().HasNew_Product(shopId, _product->_id));
    _hot->SetActive(Shops().HasHot_Product(shopId, _product->_id));
    _bonus->SetActive(Shops().HasBonusPackage(shopId, _product->_id));
    packagePurchase::ShowPrices(_priceBtCtx, *_product);
    ShowTime();
}

void PackageShopProductListItem::ShowTime()
{
    const std::string text = packagePurchase::GetTimeText(*_product);
    _limitPeriod->SetActive(!text.empty());
    _timeLimit->SetText(text);
}

// ---- The shelf ----

void PackageShopPageUi::UpdatePageData(ShopProductType shopId)
{
    // Set before Refresh, which reads it. The answer is compared with it too: after a quick change
    // from one tab to another, a late answer for the first is dropped.
    _shopId = shopId;
    _isAnotherShop = true;
    Shops().SaveNewProductViewTime(shopId);
    Refresh();
    Shops().RequestShopInfo(shopId, IfOpen([this](ShopProductType answered) {
        if (answered == _shopId)
            SetNeedRefresh();
    }));
}

void PackageShopPageUi::OnRefresh(int)
{
    _products = Shops().GetDisplayList(_shopId);
    _balanceObj->SetActive(_shopId != ShopProductType::Package_Costume);
    _amountLb->SetText(I18N::Number(PlayerUtil::GetPlayerAmount(PriceUnitType::Mileage)));
    // An empty list only counts once the shop info is there; before that it may merely not be
    // loaded yet.
    _emptyMark->SetActive(_products.empty() && Shops().GetShopInfo(_shopId));
    _bannersUi->UpdateData(Shops().GetShopInfo(_shopId));
    const auto fill = [this](Object& entry, int index) {
        layouts::FindPart<PackageShopProductListItem>(entry)->UpdateProductInfo(_shopId, _products.at(size_t(index)));
    };
    // The flag is read and cleared in one step: the first fill after a change of shop passes false
    // here, later ones true.
    _productListView->Init(
        int(_products.size()), fill, {}, [this](Object&, int index) { OnClickProduct(size_t(index)); },
        !std::exchange(_isAnotherShop, false));
}

// Counts begin anew while the player looks.
void PackageShopPageUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    bool hasReset = false;
    for (const auto& product : _products) {
        const auto status = Shops().FindProductStatusById(_shopId, product->_id);
        // Kept because the call below is made for its side effect: it may set the count of this
        // same status object back, say from 2 to 0, and the comparison after it notices that.
        const int before = status ? status->boughtCountTotal : 0;
        packagePurchase::GetCurrentLeftCount(_shopId, *product);
        hasReset |= status && status->boughtCountTotal != before;
    }
    if (hasReset)
        return SetNeedRefresh();
    for (const Ref<PackageShopProductListItem>& item : _productListView->GetVisibleEntries<PackageShopProductListItem>())
        item->ShowTime();
}

void PackageShopPageUi::OnClickProduct(size_t index)
{
    packagePurchase::StartBuyProc(*this, _shopId, _products.at(index), [this] { SetNeedRefresh(); });
}
