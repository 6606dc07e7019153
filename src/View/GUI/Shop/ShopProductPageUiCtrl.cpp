#include "View/GUI/Shop/ShopProductPageUiCtrl.h"

#include "DB/CurrencyDescriptionDB.h"
#include "DB/I18N.h"
#include "DB/NobilityDB.h"
#include "DB/StockItemDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShopBonusEventsManager.h"
#include "Ports/IShopManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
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
    _productListView->ResetPosition();
    RequestProducts();
}

void ShopProductPageUiCtrl::ChangeTab(ShopProductType shop)
{
    if (const auto* contents = FindContents(shop))
        _contentsTab->Show(int(contents - contentsShops));
}

// What is known of the shop shows until it has answered.
void ShopProductPageUiCtrl::RequestProducts(int64_t itemNo, bool renew)
{
    _renewTime = UiUtil::GetRenewTime(DateUtil::TimestampToServerDateTime(ClockManager::serverTime()));
    const auto take = [this, asked = shopId](GetShopProductsResult& result) {
        result.shopId = int(asked);
        IShopManager::Get().SetShopProductsResult(result);
        IShopRedMarkManager::Get().CheckShopRedMark();
        if (onUpdateRedMark)
            onUpdateRedMark();
        SetNeedRefresh();
    };
    talk::Send(*this, NetGetShopProducts(shopId, itemNo, renew), take, [this](const NetError&) {
        SetNeedRefresh();    // an unknown shop now says that it has nothing
        return NetErrorResult::None;
    });
    Refresh();
}

const GetShopProductsResult& ShopProductPageUiCtrl::GetShop() const
{
    static const GetShopProductsResult unknown;
    const GetShopProductsResult* known = IShopManager::Get().GetShopInfo(shopId);
    return known ? *known : unknown;
}

// ---- What it shows ----

bool ShopProductPageUiCtrl::IsBought(const ShopProduct& product) const
{
    const auto& status = GetShop().shopStatus;
    return status && std::ranges::count(status->boughtProductIds, product._id) > 0;
}

bool ShopProductPageUiCtrl::IsTooNoble(const ShopProduct& product) const
{
    return shopId == Guild && IGuildManager::Get().GetMyNobility() < product.nobility;
}

int ShopProductPageUiCtrl::GetShownBonus(const ShopProduct& product) const
{
    if (shopId == Gold)
        return IShopBonusEventsManager::Get().HasGoldBonusEvent() ? product.rewards[0].quantity : 0;
    return shopId == Gem ? ShopProductUtil::CalcBonusQuantity(int(Gem), product) : 0;
}

void ShopProductPageUiCtrl::OnRefresh(int)
{
    ShowBalance();
    ShowRedMarks();
    ShowRenewal();
    _banner->UpdateData(&GetShop());
    _products = GetShop().products;
    if (shopId == Gem)
        std::ranges::stable_sort(_products, {}, &ShopProduct::sortKey);
    _emptyMark->SetActive(_products.empty() && !IsWaiting());
    _productListView->Rows<ShopGoodsListItem2>(
        _products,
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
    const std::shared_ptr<ShopProduct> product = _products.at(index);
    if (IsTooNoble(*product))
        return talk::Tell(Tr("명예_부족"));
    if (IsBought(*product))
        return talk::Tell(product->title + "\n" + Tr("이미_구매한_상품입니다."));
    if (ShopProductUtil::GetLeftCount(*product, GetShop().productStatuses) == 0)
        return talk::Tell(product->title + "\n" + Tr("정해진_횟수를_초과하였습니다."));
    const auto [unit, price] = ShopProductUtil::GetPrice(*product);
    ShopBuyPopUpUiParam param{.productName = product->title,
        .reward = product->rewards[0],
        .unit = PriceUnitType(unit),
        .pay = double(price),
        .indicatorInfo = IShopManager::Get().HaveToBuy(*product)};
    if (param.unit == PriceUnitType::Cash)
        param.formattedString = priceText::GetFor(*product);
    if (const auto bonus = shopId == Gem || shopId == Gold ? ShopProductUtil::GetBonus(int(shopId), *product) : std::nullopt)
        param.bonusReward = *bonus;
    if (!product->origRewards.empty())
        param.origReward = product->origRewards[0];
    OpenBox(std::move(param), [this, product, slot = int(index)] { Buy(product, slot); });
}

void ShopProductPageUiCtrl::Buy(const std::shared_ptr<ShopProduct>& product, int slot)
{
    shop::TryBuyShopProduct(
        *this, {.product = product, .slotIndex = slot, .then = [this, product](const BuyShopProductResult& result) {
                    std::vector<Reward> content = product->rewards;
                    if (const auto bonus = ShopProductUtil::GetBonus(int(shopId), *product))
                        content.push_back(*bonus);
                    Open(RewardPopupUiParam{.rewardArray = shop::GetGiven(result, content)},
                        [this](const UiResult&) { RequestProducts(); });
                }});
}

// ---- New goods ----

int ShopProductPageUiCtrl::GetRenewCount() const { return GetShop().shopStatus ? GetShop().shopStatus->renewCount : 0; }

void ShopProductPageUiCtrl::ShowRenewal()
{
    const bool canRenew = shopId == Stock || FindContents(shopId);
    _renewalObj->SetActive(canRenew);
    if (!canRenew)
        return;
    const int payment = UiUtil::GetRenewPayment(GetRenewCount(), shopId);
    const bool hasTicket = bool(IItemManager::Get().FindStackItem(StockItemUseType::ShopInitialization));
    _renewUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(
        hasTicket ? PriceUnitType::ShopDisplayRight : UiUtil::GetRenewPriceUnitType(shopId)));
    _renewPrice->SetText(hasTicket ? "1" : payment > 0 ? I18N::Number(payment) : Tr("무료"));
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
    const int renewed = GetRenewCount();
    if (renewed >= ShopInitPopUpUiParam::renewalsOfADay)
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
