/*
 * Shows one offered package and lets the player buy or decline it. The parameter carries all that
 * varies: the popup's definition, the product, its status and two callbacks that can replace the
 * popup's own closing and buying. OnInit places the figure once, while OnRefresh rebuilds texts,
 * rewards and the count from the parameter.
 */
#include "View/GUI/PackageShop/CustomPackagePopupUi.h"

#include "DB/I18N.h"
#include "DB/PackageDB.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/DollOnPivot.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Shop/BuyProduct.h"

COMPONENT(CustomPackagePopupUi)

void CustomPackagePopupUi::OnTest()
{
    auto product = std::make_shared<ShopProduct>();
    product->_id = 601;
    product->type = int(ShopProductType::Package_Premium);
    product->limit = 3;
    product->price = 5500;
    product->price_us = 4.99f;
    product->rewards = {Reward(RewardType::PackageProduct, 1, 1)};
    SetUiParam(CustomPackagePopupParam{.popupDef = PopUpDB::Get().FindDef(1), .product = product});
}

void CustomPackagePopupUi::OnInit()
{
    ShowDoll(*_dollPivot, _uiParam->popupDef ? _uiParam->popupDef->image : "");
    Refresh();
}

// A product without a limit may be bought again and again.
std::optional<int> CustomPackagePopupUi::FindLeft() const
{
    // An empty result means no limit, or no product at all. With limit 3 and 1 bought, 2 are left;
    // with 4 bought, max() makes it 0 rather than -1.
    const auto& [product, status] = std::tie(_uiParam->product, _uiParam->status);
    if (!product || product->limit < 1)
        return {};
    return std::max(0, product->limit - (status ? status->boughtCountTotal : 0));
}

void CustomPackagePopupUi::OnRefresh(int)
{
    const auto& product = _uiParam->product;
    // Either may be null: without a package the title falls back to the product's own, and without
    // a product the buy button is hidden.
    const PackageDef* package = product ? packagePurchase::FindPackage(*product) : nullptr;
    const packagePurchase::Content content = packagePurchase::GetContent(package ? package->rewards() : std::vector<Reward>());
    const std::optional<int> left = FindLeft();
    titleLb->SetText(package ? package->Name() : product ? product->title : "");
    descriptionLb->SetText(package ? package->Desc() : "");
    missionRewards::ShowIn(_entries, content.goods);
    mileageGo->SetActive(content.mileage > 0);
    mileageLb->SetText("+" + std::to_string(content.mileage));
    purchaseBt->SetActive(bool(product));
    buyCountLb->SetText(left ? Tr("구매_가능_횟수_회", *left) : "");
    if (product)
        purchaseBt->SetText(priceText::GetWithUnit(product->price, product->price_us));
}

void CustomPackagePopupUi::OnClickCloseButton()
{
    // The callback takes the place of Close(), so it must close the popup itself if that is
    // wanted.
    if (_uiParam->closeBtCb)
        _uiParam->closeBtCb(*this);
    else
        Close();
}

void CustomPackagePopupUi::OnClickPurchaseButton()
{
    // This callback replaces the whole purchase, with the checks below.
    if (_uiParam->purchaseBtCb)
        return _uiParam->purchaseBtCb();
    const auto product = _uiParam->product;
    if (!product)
        return talk::Tell(Tr("이벤트_상품_정보가_없습니다."));
    const auto shopId = ShopProductType(product->type);
    // `then` holds its own pointer to the product, which keeps it alive until the answer. Close()
    // is handed on to FinishPurchase, so the popup stays until the reward window has returned its
    // result.
    shop::Offer(*this,
        {.product = product,
            .then =
                [this, product, shopId](const BuyShopProductResult& result) {
                    packagePurchase::FinishPurchase(*this, shopId, *product, result, [this] { Close(); });
                },
            .comesByMail = true},
        {.left = FindLeft().value_or(1)});
}
