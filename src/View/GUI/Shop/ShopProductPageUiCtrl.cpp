#include "View/GUI/Shop/ShopProductPageUiCtrl.h"

#include "DB/CurrencyDescriptionDB.h"
#include "DB/I18N.h"
#include "DB/NobilityDB.h"
#include "DB/StockItemDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShopBonusEventsManager.h"
#include "Ports/IShopManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/BuyPackage.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/GUI/Tooltip/LocationTooltipUi.h"

#include <algorithm>

COMPONENT(ShopProductPageUiCtrl)

using enum ShopProductType;

// The shops that share a page: what they are called and what they take.
static constexpr struct {
    ShopProductType shop;
    std::string_view title;
    PriceUnitType currency;
} contentsShops[] = {{Guild, "왕국_상점", PriceUnitType::GuildCoin}, {Arena, "투기장_상점", PriceUnitType::ArenaCoin},
    {LostTower, "도전_상점", PriceUnitType::AncientCoin}};

static const auto* FindContents(ShopProductType shop)
{
    const auto found = std::ranges::find(contentsShops, shop, [](const auto& one) { return one.shop; });
    return found == std::end(contentsShops) ? nullptr : &*found;
}

// ---- Which shop ----

void ShopProductPageUiCtrl::ShowShop(ShopProductType shop, bool withNeighbours)
{
    const bool hasTabs = withNeighbours && FindContents(shop);
    _contentsTab->SetActive(hasTabs);
    _title->SetActive(!hasTabs);
    _title->SetText(Tr(shop == Gem ? "크리스탈" : shop == Gold ? "골드" : "오늘의_상품"));
    if (!hasTabs)
        return OpenShop(shop);
    _contentsTab->Clear();
    for (int i = 0; i < int(std::size(contentsShops)); i++)
        _contentsTab->Setup(i, Tr(contentsShops[i].title), TabState::Enable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                OpenShop(contentsShops[idx].shop);
        });
    _contentsTab->Show(0);
}

void ShopProductPageUiCtrl::OpenShop(ShopProductType shop)
{
    shopId = shop;
    _shopInfo = {};
    RequestProducts();
}

void ShopProductPageUiCtrl::ChangeTab(ShopProductType shop)
{
    if (const auto* contents = FindContents(shop))
        _contentsTab->Show(int(contents - contentsShops));
}

static void TidyUp(GetShopProductsResult& shop)
{
    ShopProductUtil::DropIncomplete(shop);
    if (shop.shopId == int(Gem))
        std::ranges::stable_sort(shop.products, {}, &ShopProduct::sortKey);
}

// What is known of the shop shows until it has answered.
void ShopProductPageUiCtrl::RequestProducts(int64_t itemNo, bool renew)
{
    const GetShopProductsResult* known = IShopManager::Get().GetShopInfo(shopId);
    if (_shopInfo.products.empty() && known) {
        _shopInfo = *known;
        TidyUp(_shopInfo);
    }
    _renewTime = UiUtil::GetRenewTime(DateUtil::TimestampToServerDateTime(ClockManager::serverTime()));
    Refresh();
    talk::Send(*this, NetGetShopProducts(shopId, itemNo, renew), [this, asked = shopId](GetShopProductsResult& result) {
        if (asked == shopId)    // else the player looks at another one
            TakeProducts(result);
    });
}

void ShopProductPageUiCtrl::TakeProducts(GetShopProductsResult& result)
{
    TidyUp(result);
    _shopInfo = std::move(result);
    if (shopId == Stock || FindContents(shopId)) {
        IShopManager::Get().SetShopProductsResult(_shopInfo);
        IShopRedMarkManager::Get().CheckShopRedMark();
    }
    if (onUpdateRedMark)
        onUpdateRedMark();
    SetNeedRefresh();
}

// ---- What it shows ----

bool ShopProductPageUiCtrl::IsBought(const ShopProduct& product) const
{
    return _shopInfo.shopStatus && std::ranges::count(_shopInfo.shopStatus->boughtProductIds, product._id) > 0;
}

bool ShopProductPageUiCtrl::IsTooNoble(const ShopProduct& product) const
{
    return shopId == Guild && IGuildManager::Get().GetMyNobility() < product.nobility;
}

int ShopProductPageUiCtrl::GetShownBonus(const ShopProduct& product) const
{
    if (shopId == Gold)
        return IShopBonusEventsManager::Get().HasGoldBonusEvent() ? product.rewards[0].quantity : 0;
    const auto bonus = shopId == Gem ? ShopProductUtil::GetBonus(int(Gem), product) : std::nullopt;
    const bool isSameKind = bonus && bonus->type == product.rewards[0].type && bonus->sheetId == product.rewards[0].sheetId;
    return isSameKind ? bonus->quantity : 0;
}

void ShopProductPageUiCtrl::OnRefresh(int)
{
    ShowBalance();
    ShowRedMarks();
    ShowRenewal();
    _banner->UpdateData(&_shopInfo);
    _emptyMark->SetActive(_shopInfo.products.empty() && !IsWaiting());
    _productListView->Rows<ShopGoodsListItem2>(
        _shopInfo.products,
        [this](ShopGoodsListItem2& cell, const std::shared_ptr<ShopProduct>& product) {
            cell.UpdateWith(*product,
                {.isSoldOut = IsBought(*product),
                    .isNeeded = IShopManager::Get().HaveToBuy(*product)._activateGreenLight,
                    .isPictured = shopId == Gem || shopId == Gold,
                    .bonus = GetShownBonus(*product),
                    .nobility = IsTooNoble(*product) ? product->nobility : 0});
        },
        [this](ShopGoodsListItem2&, int index) { OnClickProduct(size_t(index)); });
}

void ShopProductPageUiCtrl::ShowBalance()
{
    const auto* contents = FindContents(shopId);
    const PriceUnitType unit = contents ? contents->currency : PriceUnitType::Mileage;
    _balanceObj->SetActive(contents || shopId == Gem);
    _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(unit));
    _amount->SetText(I18N::Number(PlayerUtil::GetPlayerAmount(unit)));

    const auto nobilities = NobilityDB::Get().GetAllDefs();
    const int own = IGuildManager::Get().GetMyNobility();
    const bool isNoble = shopId == Guild && own > 0 && size_t(own) <= nobilities.size();
    _kingdomGrade->SetText(isNoble ? Tr("현재작위", Tr(nobilities[size_t(own) - 1]->peerageNameId)) : "");
}

void ShopProductPageUiCtrl::ShowRedMarks()
{
    for (size_t i = 0; i < std::min(std::size(contentsShops), _contentsTab->buttons.size()); i++)
        _contentsTab->buttons[i].button->ShowRedMark(IShopRedMarkManager::Get().HasRedMark(contentsShops[i].shop));
}

// Where the shop's coins come from.
void ShopProductPageUiCtrl::OnClickToolTip()
{
    const auto* contents = FindContents(shopId);
    const CurrencyDescriptionDef* def =
        contents ? CurrencyDescriptionDB::Get().FindDef(int(contents - contentsShops) + 1) : nullptr;
    if (def)
        LocationTooltipUi::ShowFor(_unit->GetObject(),
            {.name = Tr(def->name_key),
                .desc = Tr(def->desc_key),
                .iconWidget = Ref<UIWidget>(_unit.Get()),
                .spaceWithIcon = 10});
}

// The player may have earned coins elsewhere.
void ShopProductPageUiCtrl::OnEnableUI()
{
    if (shopId != None)
        SetNeedRefresh();
}

void ShopProductPageUiCtrl::OnDisableUI()
{
    if (LocationTooltipUi::Instance)
        LocationTooltipUi::Instance->Close();
}

// ---- Buying ----

void ShopProductPageUiCtrl::OnClickProduct(size_t index)
{
    const std::shared_ptr<ShopProduct> product = _shopInfo.products.at(index);
    if (IsTooNoble(*product))
        return talk::Tell(Tr("명예_부족"));
    if (IsBought(*product))
        return talk::Tell(product->title + "\n" + Tr("이미_구매한_상품입니다."));
    if (ShopProductUtil::GetLeftCount(*product, _shopInfo.productStatuses) == 0)
        return talk::Tell(product->title + "\n" + Tr("정해진_횟수를_초과하였습니다."));
    const auto [unit, price] = ShopProductUtil::GetPrice(*product);
    const bool isMoney = unit == int(PriceUnitType::Cash);
    ShopBuyPopUpUiParam param{.productName = product->title,
        .reward = product->rewards[0],
        .unit = PriceUnitType(unit),
        .pay = double(price),
        .indicatorInfo = IShopManager::Get().HaveToBuy(*product)};
    if (isMoney)
        param.formattedString = priceText::GetFor(*product);
    if (const auto bonus = shopId == Gem || shopId == Gold ? ShopProductUtil::GetBonus(int(shopId), *product) : std::nullopt)
        param.bonusReward = *bonus;
    if (!product->origRewards.empty())
        param.origReward = product->origRewards[0];
    OpenBox(std::move(param), [this, product, isMoney, slot = int(index)] {
        if (isMoney)
            BuyWithMoney(product);
        else
            Buy(product, slot);
    });
}

void ShopProductPageUiCtrl::Buy(const std::shared_ptr<ShopProduct>& product, int slot)
{
    shop::TryBuyShopProduct(*this, *product,
        [this, product](BuyShopProductResult& result) {
            if (result.productStatus)
                ShopProductUtil::SetStatus(_shopInfo.productStatuses, result.productStatus);
            FinishPurchase(
                product, RewardUtil::MergeRewards(true, true, {result.basicRewards, result.bonusRewards, result.extraRewards}));
        },
        {.slotIndex = slot});
}

// The store says only that it was paid.
void ShopProductPageUiCtrl::BuyWithMoney(const std::shared_ptr<ShopProduct>& product)
{
    packages::Buy(*this, {.product = product, .then = [this, product](const std::vector<Reward>& given) {
                              std::vector<Reward> rewards = given.empty() ? product->rewards : given;
                              if (const auto bonus = ShopProductUtil::GetBonus(int(shopId), *product); given.empty() && bonus)
                                  rewards.push_back(*bonus);
                              FinishPurchase(product, std::move(rewards));
                          }});
}

// Until the shop has answered, the product counts as bought.
void ShopProductPageUiCtrl::FinishPurchase(const std::shared_ptr<ShopProduct>& product, std::vector<Reward> given)
{
    const auto askAgain = [this, product, bought = shopId] {
        if (bought != shopId)
            return;
        if (_shopInfo.shopStatus) {
            _shopInfo.shopStatus->boughtProductIds.push_back(product->_id);
            IShopManager::Get().SetBoughtIds(shopId, _shopInfo.shopStatus->boughtProductIds);
        }
        RequestProducts();
    };
    if (given.empty() || !Open(RewardPopupUiParam{.rewardArray = std::move(given)}, [askAgain](const UiResult&) { askAgain(); }))
        askAgain();
}

// ---- New goods ----

void ShopProductPageUiCtrl::ShowRenewal()
{
    const int renewed = _shopInfo.shopStatus ? _shopInfo.shopStatus->renewCount : 0;
    const int payment = UiUtil::GetRenewPayment(renewed, shopId);
    _renewalObj->SetActive(payment > 0);
    if (payment <= 0)
        return;
    const bool hasTicket = bool(IItemManager::Get().FindStackItem(StockItemUseType::ShopInitialization));
    _renewUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(
        hasTicket ? PriceUnitType::ShopDisplayRight : UiUtil::GetRenewPriceUnitType(shopId)));
    _renewPrice->SetText(I18N::Number(hasTicket ? 1 : payment));
    OnLazyUpdate(LazyUpdateType::Every1s);
}

void ShopProductPageUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s || shopId == None || !_renewalObj->IsActiveSelf())
        return;
    const DateTime now = DateUtil::TimestampToServerDateTime(ClockManager::serverTime());
    if (now >= _renewTime && !IsWaiting())
        return RequestProducts();    // the goods that show are gone
    _resetTime->SetText(DateUtil::FormatTimeLeft_HHMMSS(UiUtil::GetRenewTime(now) - now, false));
}

void ShopProductPageUiCtrl::OnClickRenewBt()
{
    constexpr int renewalsOfADay = 10;
    const int renewed = _shopInfo.shopStatus ? _shopInfo.shopStatus->renewCount : 0;
    if (renewed >= renewalsOfADay)
        return talk::Tell(Tr("하루에_10번만_초기화할_수_있습니다."));
    if (const auto ticket = IItemManager::Get().FindStackItem(StockItemUseType::ShopInitialization))
        return OpenBox(ShopInitPopUpUiParam{.pay = 1, .initCnt = renewed, .unit = PriceUnitType::ShopDisplayRight},
            [this, itemNo = ticket->itemNo] { RequestProducts(itemNo, true); });
    const int payment = UiUtil::GetRenewPayment(renewed, shopId);
    const PriceUnitType unit = UiUtil::GetRenewPriceUnitType(shopId);
    OpenBox(
        ShopInitPopUpUiParam{.pay = payment, .initCnt = renewed, .unit = unit}, [this, payment, unit] { Renew(payment, unit); });
}

void ShopProductPageUiCtrl::Renew(int payment, PriceUnitType unit)
{
    if (PlayerUtil::GetPlayerAmount(unit) < payment)
        return talk::Tell(Tr("{0}이_부족합니다.", GameViewUtil::GetPriceUnitName(unit)));
    RequestProducts(0, true);
}
