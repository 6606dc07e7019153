#include "View/GUI/Shop/ShopProductPageUiCtrl.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/NobilityDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/IGuildManager.h"
#include "Ports/IShopManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>

COMPONENT(ShopGoodsListItem2)
COMPONENT(ShopProductPageUiCtrl)

using enum ShopProductType;
static constexpr ShopProductType contentsShops[] = {Guild, Arena, LostTower};
static constexpr std::string_view contentsTitles[] = {"왕국_상점", "투기장_상점", "도전_상점"};

// What the shop takes, where it is shown above the goods.
static PriceUnitType GetCurrency(ShopProductType shopId)
{
    switch (shopId) {
    case Guild: return PriceUnitType::GuildCoin;
    case Arena: return PriceUnitType::ArenaCoin;
    case LostTower: return PriceUnitType::AncientCoin;
    default: return PriceUnitType::Mileage;
    }
}

static bool HasCurrency(ShopProductType shopId) { return shopId != Stock && shopId != Gold; }
static bool IsContents(ShopProductType shopId) { return std::ranges::count(contentsShops, shopId) > 0; }

// ---- A product ----

void ShopGoodsListItem2::UpdateWith(const ShopProduct& product, const Look& look)
{
    const auto price = ShopProductUtil::GetPrice(product);
    const bool isRealMoney = price.unit == int(PriceUnitType::Cash);
    const int before = product.origRewards.empty() ? 0 : -product.origRewards.front().quantity;
    _productName->SetText(product.title);
    _priceUnit->SetActive(!isRealMoney);
    if (!isRealMoney)
        _priceUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(price.unit)));
    _price->SetText(isRealMoney ? "₩ " + I18N::Number(product.price)
            : price.amount == 0 ? Tr("무료")
                                : I18N::Number(price.amount));
    _originalPrice->SetText(before > price.amount ? "[s]" + I18N::Number(before) + "[/s]" : "");
    _itemCtrl->SetActive(!product.rewards.empty());
    if (!product.rewards.empty())
        _itemCtrl->Setup(product.rewards.front(), true, false, false);
    _itemCtrl->EnableTouch(false);
    _soldout->SetActive(look.isSoldOut);
    _greenMark->SetActive(look.isNeeded && !look.isSoldOut);
    _kingdomProduct->SetActive(look.nobility > 0);
    const auto nobilities = NobilityDB::Inst().GetAllDefs();
    if (look.nobility > 0 && size_t(look.nobility) <= nobilities.size())
        _kingdomGrade->SetText(Tr(nobilities[size_t(look.nobility) - 1]->peerageNameId));
}

// ---- The shelf ----

void ShopProductPageUiCtrl::OnInit()
{
    _contentsTab->Clear();
    for (int i = 0; i < int(std::size(contentsShops)); i++)
        _contentsTab->Setup(i, Tr(contentsTitles[i]), TabState::Enable, [this](int idx, TabState state) {
            if (state != TabState::Enable)
                return;
            shopId = contentsShops[idx];
            RequestProducts();
        });
}

void ShopProductPageUiCtrl::ShowShop(ShopProductType shop, bool withNeighbours)
{
    shopId = shop;
    const bool hasTabs = withNeighbours && IsContents(shop);
    _contentsTab->SetActive(hasTabs);
    if (hasTabs && _contentsTab->GetCurrIdx() != 0)
        _contentsTab->Show(0);
    else
        RequestProducts();
}

void ShopProductPageUiCtrl::ChangeTab(ShopProductType shop)
{
    if (IsContents(shop))
        _contentsTab->Show(int(std::ranges::find(contentsShops, shop) - contentsShops));
}

void ShopProductPageUiCtrl::RequestProducts(bool renew)
{
    _shopInfo = {};
    Refresh();
    talk::Send(*this, NetGetShopProducts(shopId, 0, renew), [this, asked = shopId](GetShopProductsResult& result) {
        if (asked != shopId)
            return;    // the player looks at another one
        _shopInfo = std::move(result);
        std::ranges::stable_sort(_shopInfo.products, {}, &ShopProduct::sortKey);
        SetNeedRefresh();
    });
}

bool ShopProductPageUiCtrl::IsBought(const ShopProduct& product) const
{
    return _shopInfo.shopStatus && std::ranges::count(_shopInfo.shopStatus->boughtProductIds, product._id) > 0;
}

void ShopProductPageUiCtrl::OnRefresh(int)
{
    _balanceObj->SetActive(HasCurrency(shopId));
    if (HasCurrency(shopId)) {
        _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(GetCurrency(shopId)));
        _amount->SetText(I18N::Number(PlayerUtil::GetPlayerAmount(GetCurrency(shopId))));
    }
    ShowRenewal();
    _emptyMark->SetActive(_shopInfo.products.empty() && !IsWaiting());
    _productListView->Rows<ShopGoodsListItem2>(
        _shopInfo.products,
        [this](ShopGoodsListItem2& cell, const std::shared_ptr<ShopProduct>& product) {
            const bool isTooHigh = shopId == Guild && IGuildManager::Get().GetMyNobility() < product->nobility;
            cell.UpdateWith(*product,
                {.isSoldOut = IsBought(*product),
                    .isNeeded = IShopManager::Get().HaveToBuy(*product)._activateGreenLight,
                    .nobility = isTooHigh ? product->nobility : 0});
        },
        [this](ShopGoodsListItem2&, int index) { OnClickProduct(size_t(index)); });
}

// ---- Buying ----

void ShopProductPageUiCtrl::OnClickProduct(size_t index)
{
    const std::shared_ptr<ShopProduct> product = _shopInfo.products.at(index);
    if (shopId == Guild && IGuildManager::Get().GetMyNobility() < product->nobility)
        return talk::Tell(Tr("명예_부족"));
    if (IsBought(*product))
        return talk::Tell(product->title + Tr("이미_구매한_상품입니다."));
    if (ShopProductUtil::GetLeftCount(*product, _shopInfo.productStatuses) == 0)
        return talk::Tell(product->title + Tr("정해진_횟수를_초과하였습니다."));
    if (product->rewards.empty())
        return;
    const auto price = ShopProductUtil::GetPrice(*product);
    if (price.unit == int(PriceUnitType::Cash))
        return talk::Tell(Tr("결제_휴대폰_전용"));    // the stores are on phones
    ShopBuyPopUpUiParam param{.productName = product->title,
        .reward = product->rewards.front(),
        .unit = PriceUnitType(price.unit),
        .pay = double(price.amount),
        .indicatorInfo = IShopManager::Get().HaveToBuy(*product)};
    if (!product->origRewards.empty())
        param.origReward = product->origRewards.front();
    OpenBox(std::move(param), [this, product, slot = int(index)] { Buy(product, slot); });
}

void ShopProductPageUiCtrl::Buy(const std::shared_ptr<ShopProduct>& product, int slot)
{
    shop::TryBuyShopProduct(*this, *product,
        [this](BuyShopProductResult& result) {
            if (result.productStatus)
                ShopProductUtil::SetStatus(_shopInfo.productStatuses, result.productStatus);
            std::vector<Reward> rewards = std::move(result.basicRewards);
            std::ranges::copy(result.bonusRewards, std::back_inserter(rewards));
            if (!rewards.empty())
                Open(RewardPopupUiParam{.rewardArray = std::move(rewards)});
            SetNeedRefresh();
        },
        {.slotIndex = slot});
}

// ---- New goods ----

void ShopProductPageUiCtrl::ShowRenewal()
{
    const int renewed = _shopInfo.shopStatus ? _shopInfo.shopStatus->renewCount : 0;
    const int payment = UiUtil::GetRenewPayment(renewed, shopId);
    _renewalObj->SetActive(payment > 0);
    if (payment <= 0)
        return;
    _renewUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(UiUtil::GetRenewPriceUnitType(shopId)));
    _renewPrice->SetText(I18N::Number(payment));
}

void ShopProductPageUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s || !_renewalObj->IsActiveSelf())
        return;
    const DateTime now = DateUtil::TimestampToServerDateTime(ClockManager::serverTime());
    _resetTime->SetText(DateUtil::FormatTimeLeft_HHMMSS(UiUtil::GetRenewTime(now) - now, false));
}

void ShopProductPageUiCtrl::OnClickRenewBt()
{
    constexpr int renewalsOfADay = 10;
    const int renewed = _shopInfo.shopStatus ? _shopInfo.shopStatus->renewCount : 0;
    if (renewed >= renewalsOfADay)
        return talk::Tell(Tr("하루에_10번만_초기화할_수_있습니다."));
    const int payment = UiUtil::GetRenewPayment(renewed, shopId);
    const PriceUnitType unit = UiUtil::GetRenewPriceUnitType(shopId);
    OpenBox(ShopInitPopUpUiParam{.pay = payment, .initCnt = renewed, .unit = unit}, [this, payment, unit] {
        if (PlayerUtil::GetPlayerAmount(unit) < payment)
            return talk::Tell(Tr("{0}이_부족합니다.", GameViewUtil::GetPriceUnitName(unit)));
        RequestProducts(true);
    });
}
