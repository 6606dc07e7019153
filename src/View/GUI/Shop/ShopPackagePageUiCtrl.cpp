/*
 * Shows the goods of one shop as a list and sells them. ShowShop sets the shop and requests its
 * products; the reply goes into the shop manager, and OnRefresh rebuilds the list from there, so
 * the screen draws from stored data and never straight from a reply. A click passes the limit
 * check, then a question, then the purchase, and closing the reward popup requests the products
 * again. Once a second the page looks for counts that have started anew and otherwise only renews
 * the time texts.
 */
#include "View/GUI/Shop/ShopPackagePageUiCtrl.h"

#include "DB/I18N.h"
#include "DB/PackageDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShopManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/GUI/Tooltip/LocationTooltipUi.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(ShopPackageListItem)
COMPONENT(ShopPackagePageUiCtrl)

// ---- A product ----

void ShopPackageListItem::UpdateProductInfo(const ShopProduct& product, const ProductStatus* status)
{
    // Kept as a copy, because ShowTime is called again every second without a product.
    _product = product;
    const PackageDef* package = packagePurchase::FindPackage(product);
    _productName->SetText(package ? package->Name() : product.title);
    _productIcon->SetActive(package);
    _entry->SetActive(!package);
    // A package has an icon of its own. Anything else is drawn by its first reward, so it must
    // have at least one.
    if (package)
        TextureLoader::Load(*_productIcon, ResourcesPath::itemIconRootDir + package->icon);
    else
        _entry->Setup(product.rewards[0]);
    _entry->EnableTouch(false);

    // No status counts as nothing bought yet.
    const int bought = status ? status->boughtCountTotal : 0;
    const bool isPeriodic = product.packageResetTime != int(PackageResetTime::None);
    _repeat->SetText(packagePurchase::GetLimitText(product, bought));
    _eventTag->SetActive(isPeriodic);
    // Without a reset period, a limit below 1 means no limit, and the row is never dimmed. With a
    // limit of 3 it is dimmed from the third purchase on.
    _dimmer->SetActive((isPeriodic || product.limit >= 1) && bought >= product.limit);
    ShowPrice(product);
    ShowTime();
}

void ShopPackageListItem::ShowPrice(const ShopProduct& product)
{
    const auto [unit, price] = ShopProductUtil::GetPrice(product);
    const bool isMoney = unit == int(PriceUnitType::Cash);
    // The former price is stored as a reward with a negative quantity: -300 becomes 300. Without
    // such an entry it is 0, and the label below stays hidden.
    const int before = product.origRewards.empty() ? 0 : -product.origRewards[0].quantity;
    _mileage->SetActive(!isMoney);
    if (!isMoney)
        _mileage->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(unit)));
    _amount->SetText(isMoney ? priceText::GetFor(product) : I18N::Number(price));
    _originalAmount->SetActive(!isMoney && before > 0);
    _originalAmount->SetText("[s]" + I18N::Number(before) + "[/s]");
}

void ShopPackageListItem::ShowTime()
{
    // Three cases: a product with a reset period shows its time, one without a period but with a
    // limit says that time doesn't matter, and one with neither shows nothing.
    const bool isForGood = _product.packageResetTime == int(PackageResetTime::None);
    _timeLimit->SetText(!isForGood ? packagePurchase::GetTimeText(_product) : _product.limit >= 1 ? Tr("제한_없음") : "");
}

// ---- The shelf ----

void ShopPackagePageUiCtrl::ShowShop(ShopProductType shop)
{
    shopId = shop;
    _productListView->ResetPosition();
    RequestProducts();
}

void ShopPackagePageUiCtrl::RequestProducts()
{
    // The shop is captured as it is now, since shopId may have changed when the reply comes. The
    // result is then still filed under the shop that was asked for.
    const auto take = [this, asked = shopId](GetShopProductsResult& result) {
        result.shopId = int(asked);
        IShopManager::Get().SetShopProductsResult(result);
        SetNeedRefresh();
    };
    talk::Send(*this, NetGetShopProducts(shopId, 0, false), take, [this](const NetError&) {
        SetNeedRefresh();    // an unknown shop now says that it has nothing
        return NetErrorResult::None;
    });
    // Draws what is already known at once, without waiting for the reply.
    SetNeedRefresh();
}

void ShopPackagePageUiCtrl::OnRefresh(int)
{
    _imageUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType::Mileage));
    _amount->SetText(I18N::Number(PlayerUtil::GetPlayerAmount(PriceUnitType::Mileage)));
    const GetShopProductsResult* known = IShopManager::Get().GetShopInfo(shopId);
    // Sold-out goods are dropped from the page's own list, so the manager's list keeps them. A
    // shop that isn't known yet gives an empty one.
    _shopInfo = known ? *known : GetShopProductsResult();
    ShopProductUtil::DropSoldOut(_shopInfo);
    _banner->UpdateData(&_shopInfo);
    const int level = IPlayerManager::Get().GetPlayerData().lv;
    displayProducts = _shopInfo.products;
    // A product shows from its minLevel on: at level 20, one with minLevel 20 stays and one with
    // 21 goes.
    std::erase_if(displayProducts, [level](const auto& product) { return product->minLevel > level; });
    // While a request is under way, an empty list may only mean that the goods haven't come yet.
    _emptyMark->SetActive(displayProducts.empty() && !IsWaiting());
    // The row number that a click reports is used as an index into displayProducts, so the rows
    // must come from that same list.
    _productListView->Rows<ShopPackageListItem>(
        displayProducts,
        [this](ShopPackageListItem& row, const std::shared_ptr<ShopProduct>& product) {
            row.UpdateProductInfo(*product, ShopProductUtil::FindStatus(_shopInfo.productStatuses, product->_id));
            row.UpdateBonusMark(ShopProductUtil::CalcBonusQuantity(int(shopId), *product));
        },
        [this](ShopPackageListItem&, int index) { OnClickProduct(size_t(index)); });
}

// Counts begin anew while the player looks.
void ShopPackagePageUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    // `|=` doesn't stop at the first hit, so the remaining matching statuses are adjusted as well
    // before the list is drawn again.
    bool hasReset = false;
    for (const auto& product : displayProducts)
        for (const auto& status : _shopInfo.productStatuses)
            hasReset |= status->productId == product->_id
                && ShopUtil::AdjustProductStatusBuyCount(PackageResetTime(product->packageResetTime), *status);
    if (hasReset)
        return SetNeedRefresh();
    // Nothing has reset, so it is enough to renew the time on the rows in view.
    for (const Ref<ShopPackageListItem>& row : _productListView->GetVisibleEntries<ShopPackageListItem>())
        row->ShowTime();
}

void ShopPackagePageUiCtrl::OnDisableUI()
{
    if (LocationTooltipUi::Instance)
        LocationTooltipUi::Instance->Close();
}

void ShopPackagePageUiCtrl::OnClickToolTip()
{
    if (!LocationTooltipUi::CheckFastReOpen(_imageUnit->GetObject().GetInstanceId()))
        Open(LocationTooltipUiParam{.name = Tr("주화"),
            .desc = Tr("주화 파먹는 위치"),
            .iconWidget = Ref<UIWidget>(_imageUnit.Get()),
            .spaceWithIcon = 10});
}

// ---- Buying ----

void ShopPackagePageUiCtrl::OnClickProduct(size_t index)
{
    // The copied pointer keeps the product alive while a question is open, even if a refresh
    // replaces displayProducts meanwhile. An index out of range throws.
    const std::shared_ptr<ShopProduct> product = displayProducts.at(index);
    if (ShopProductUtil::GetLeftCount(*product, _shopInfo.productStatuses) == 0)
        return talk::Tell(Tr("정해진_횟수를_초과하였습니다."));
    Confirm(product, int(index));
}

void ShopPackagePageUiCtrl::Confirm(const std::shared_ptr<ShopProduct>& product, int slot)
{
    // Both kinds of question below end here, and only Ok leads to a purchase.
    const auto buy = [this, product, slot](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            Buy(product, slot);
    };
    // A package gets the popup that takes the whole product and its status. Single goods are
    // described by their first reward, price and bonus.
    if (packagePurchase::FindPackage(*product)) {
        const ProductStatus* status = ShopProductUtil::FindStatus(_shopInfo.productStatuses, product->_id);
        Open(PackageShopBuyPopUpUiParam{.product = *product, .status = status ? *status : ProductStatus()}, buy);
        return;
    }
    const auto [unit, price] = ShopProductUtil::GetPrice(*product);
    ShopBuyPopUpUiParam param{
        .productName = product->title, .reward = product->rewards[0], .unit = PriceUnitType(unit), .pay = double(price)};
    if (const auto bonus = ShopProductUtil::GetBonus(int(shopId), *product))
        param.bonusReward = *bonus;
    if (!product->origRewards.empty())
        param.origReward = product->origRewards[0];
    // A money price is shown as text. For other units the number in pay is enough.
    if (param.unit == PriceUnitType::Cash)
        param.formattedString = priceText::GetFor(*product);
    Open(std::move(param), buy);
}

std::vector<Reward> ShopPackagePageUiCtrl::GetContent(const ShopProduct& product) const
{
    // The order is that of the list: the package's rewards, then the shop's bonus if there is one,
    // then the noble shop bonuses.
    std::vector<Reward> content = packagePurchase::MakeRewardsInPackage(product, false);
    if (const auto bonus = ShopProductUtil::GetBonus(int(shopId), product))
        content.push_back(*bonus);
    std::ranges::copy(product.nobleShopBonus, std::back_inserter(content));
    return content;
}

void ShopPackagePageUiCtrl::Buy(const std::shared_ptr<ShopProduct>& product, int slot)
{
    // Runs after the purchase. The products are requested again only when the reward popup closes,
    // which brings the new counts.
    const auto show = [this, product](const BuyShopProductResult& result) {
        Open(RewardPopupUiParam{.rewardArray = shop::GetGiven(result, GetContent(*product)),
                 .heroIntoMail = !FrontInfo::_offlineTest()},
            [this](const UiResult&) { RequestProducts(); });
    };
    shop::TryBuyShopProduct(*this, {.product = product, .slotIndex = slot, .then = show, .comesByMail = true});
}
