/*
 * Shows a package in full before the player confirms the purchase. OnInit fills everything once
 * from the parameter, which holds the product, its status and whether a bonus applies. After that
 * the one thing that changes is the countdown, renewed each second for products whose count
 * resets.
 */
#include "View/GUI/PackageShop/PackageShopBuyPopUpUi.h"

#include "DB/PackageDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/RewardNames.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/TextureLoader.h"

COMPONENT(PackageShopBuyPopUpUi)

void PackageShopBuyPopUpUi::OnTest()
{
    ShopProduct product{._id = 601, .limit = 3, .packageResetTime = 2, .price = 5500, .price_us = 4.99f};
    product.priceRewards = {Reward(RewardType::General, -1, 0)};
    product.rewards = {Reward(RewardType::PackageProduct, 1, 5)};
    SetUiParam(PackageShopBuyPopUpUiParam{.product = product});
}

void PackageShopBuyPopUpUi::OnInit()
{
    const ShopProduct& product = _uiParam->product;
    const PackageDef* package = packagePurchase::FindPackage(product);
    _newTag->SetActive(IPackageShopManager::Get().HasNew_Product(ShopProductType::None, product._id));
    // The icon and texts come from the package if there is one; single goods have no icon here and
    // use the product's own title and description.
    _packageIcon->SetActive(package);
    if (package)
        TextureLoader::Load(*_packageIcon, ResourcesPath::itemIconRootDir + package->icon);
    _packageName->SetText(package ? package->Name() : product.title);
    _packageDesc->SetText(package ? package->Desc() : product.desc);
    const std::string limit = packagePurchase::GetLimitText(product, _uiParam->status.boughtCountTotal);
    // The two labels share the work: a periodic product shows its limit in the first and the time
    // left in the second. Any other leaves the first empty and shows the limit in the second.
    _packageLimit->SetText(IsPeriodic() ? limit : "");
    _expiredTime->SetText(IsPeriodic() ? packagePurchase::GetTimeText(product) : limit);
    packagePurchase::ShowPrices(_priceBtCtx, product);

    // The bonus is added before the split, so goods and mileage both include it.
    const auto content = packagePurchase::GetContent(packagePurchase::MakeRewardsInPackage(product, _uiParam->hasPackagBonus));
    _mileageGo->SetActive(content.mileage > 0);
    _mileageAmount->SetText(std::to_string(content.mileage));
    std::vector<Ref<RewardEntryUiCtrl>> slots;
    // Every slot is collected, used or not, while lines without goods are hidden. With five lines
    // and three goods, two lines disappear and ShowIn still gets all five slots.
    for (size_t i = 0; i < _rewards.size(); i++) {
        slots.push_back(_rewards[i]._reward);
        _rewards[i]._line->SetActive(i < content.goods.size());
        if (i < content.goods.size())
            _rewards[i]._name->SetText(GameViewUtil::GetRewardName(content.goods[i]));
    }
    missionRewards::ShowIn(slots, content.goods);
}

void PackageShopBuyPopUpUi::OnLazyUpdate(LazyUpdateType type)
{
    // Without the test for a periodic product this would overwrite the limit that OnInit put into
    // the same label.
    if (type == LazyUpdateType::Every1s && IsPeriodic())
        _expiredTime->SetText(packagePurchase::GetTimeText(_uiParam->product));
}
