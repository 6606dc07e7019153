#include "View/GUI/Shop/ShopPageUi.h"

#include "DB/I18N.h"
#include "DB/VIPLevelDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/ButtonId.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUiParam.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/GUI/Summon/GachaProgressUiParam.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(ProductEntryUiCtrl)
COMPONENT(ShopPageUi)

using enum ShopProductType;

// ---- A line ----

// A line is used for one product after the other.
void ProductEntryUiCtrl::ShowPlain(std::string_view title, std::string_view desc, PriceUnitType unit)
{
    _title->SetText(title);
    _desc->SetText(desc);
    _priceIcon->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(unit));
    _soldOut->SetActive(false);
    _bonusFrame->SetActive(false);
}

void ProductEntryUiCtrl::Setup(const ShopProduct& product, const Look& look)
{
    const auto [unit, price] = ShopProductUtil::GetPrice(product);
    // Has to come first: it hides the sold-out and bonus marks, which the lines below may turn on
    // again.
    ShowPlain(product.title, product.desc, PriceUnitType(unit));
    _frame->SetSpriteName(look.frame);
    TextureLoader::Load(*_illust, std::string(ResourcesPath::shopProductIllustRootDir) + product.illust);
    // No limit and none left both give an empty text, but only an actual 0 marks the line as sold
    // out, because an empty optional doesn't equal 0. A value of 3 shows the label with ": 3".
    _cntDesc->SetText(look.left.value_or(0) > 0 ? Format("{0} : {1}", Tr("남은_횟수"), *look.left) : "");
    _soldOut->SetActive(look.left == 0);
    _price->SetText(I18N::Number(price));
    _bonusFrame->SetActive(look.bonus > 0);
    _bonusQuantity->SetText(Format("+{0}", look.bonus));
}

void ProductEntryUiCtrl::SetupPremium(
    std::string_view title, int cntLeft, std::string_view illustName, std::string_view desc, int price)
{
    ShowPlain(title, desc, PriceUnitType::Cash);
    TextureLoader::Load(*_illust, ResourcesPath::shopProductIllustRootDir + std::string(illustName));
    _cntDesc->SetText(Tr("구매_가능_횟수_회", cntLeft));
    _price->SetText(Tr("원", I18N::Number(price)));
}

void ProductEntryUiCtrl::SetupGuildProduct(std::string_view title, const Reward& reward, int price)
{
    ShowPlain(title, "", PriceUnitType::GuildCoin);
    TextureLoader::Load(*_illust, GameViewUtil::GetRewardIconResPath(reward));
    // The count label carries the quantity of the reward here, not how often it can be bought.
    _cntDesc->SetText(std::to_string(reward.quantity));
    _price->SetText(I18N::Number(price));
}

// ---- The page ----

void ShopPageUi::OnTest()
{
    // The request is run offline, and its result is read right after the call.
    const auto shop = std::make_shared<NetGetShopProducts>(Gold, 0, false);
    shop->DoRequest({}, {}, OnlineModeOpt::Offline);
    ShopPageUiParam param;
    param.productType = Gold;
    param.shopProductsResult = shop->result;
    SetUiParam(std::move(param));
}

void ShopPageUi::OnInit()
{
    static constexpr std::string_view descriptions[] = {"새로운_영웅과_장비를_소환합니다.",
        "게임에서_유용하게_사용할_수_있는_보석을_구매합니다.", "게임의_기본_화폐인_골드를_구매합니다.",
        "게임_진행에_도움을_주는_다양한_아이템을_구매합니다."};
    // The value of the type is the index into the texts. A type beyond the four texts gets an
    // empty description.
    const auto type = size_t(_uiParam->productType);
    _desc->SetText(type < std::size(descriptions) ? Tr(descriptions[type]) : "");
    // A copy, so that the filtering below leaves the parameter as it was given.
    GetShopProductsResult shop = _uiParam->shopProductsResult;
    ShopProductUtil::DropIncomplete(shop);
    std::erase_if(shop.products, [&](const auto& product) { return product->type != int(_uiParam->productType); });
    // Products with the same sortKey keep the order in which they came.
    std::ranges::stable_sort(shop.products, {}, &ShopProduct::sortKey);
    _shopProducts = std::move(shop.products);
    _productsStatuses = std::move(shop.productStatuses);
    SetNeedRefresh();
}

int ShopPageUi::GetVipPoint(int level)
{
    int points = 0;
    // Each level adds its own needPoint: with 10, 20 and 30 for the first three, level 3 gives 60.
    // One missing level on the way makes the whole result 0, and a level below 1 gives 0 as well.
    for (int i = 1; i <= level; i++) {
        const VipLevelDef* def = VIPLevelDB::Get().FindDef(VIPLevelDB::BaseID + i);
        if (!def)
            return 0;
        points += def->needPoint;
    }
    return points;
}

std::optional<int> ShopPageUi::GetCurrentLeftCount(const ShopProduct& product) const
{
    // A daily limit of 0 means no limit. The empty result keeps such a product from passing for
    // one with 0 left.
    if (product.dailyLimit == 0)
        return std::nullopt;
    return ShopProductUtil::GetLeftCount(product, _productsStatuses, ShopProductUtil::GetDailyLimitBonus());
}

static std::string_view GetFrame(ShopProductType type, const ShopProduct& product)
{
    if (type != Summon)
        return "Frame_Bronze";
    // Among summons the picture's name decides: one that contains "Hero", in this spelling, gets
    // gold, the others silver.
    return product.illust.find("Hero") != product.illust.npos ? "Frame_Gold" : "Frame_Silver";
}

static int CalcBonusQuantity(const ShopProduct& product)
{
    // Only the first bonus counts, and only if it matches the first reward in type and sheetId.
    // 100 gold with 20 more gives 20; a bonus of another kind gives 0, as "+20" beside the goods
    // would mislead.
    const bool isSameKind = !product.bonusRewards.empty() && product.bonusRewards[0].type == product.rewards[0].type
        && product.bonusRewards[0].sheetId == product.rewards[0].sheetId;
    return isSameKind ? product.bonusRewards[0].quantity : 0;
}

void ShopPageUi::OnRefresh(int)
{
    _productListView->Rows<ProductEntryUiCtrl>(
        _shopProducts,
        [this](ProductEntryUiCtrl& row, const std::shared_ptr<ShopProduct>& product) {
            row.Setup(*product,
                {.frame = GetFrame(_uiParam->productType, *product),
                    .bonus = CalcBonusQuantity(*product),
                    .left = GetCurrentLeftCount(*product)});
        },
        [this](ProductEntryUiCtrl&, int index) { ConfirmAndBuyProduct(_shopProducts[size_t(index)]); });
}

// ---- Buying ----

void ShopPageUi::ConfirmAndBuyProduct(const std::shared_ptr<ShopProduct>& product)
{
    // Asked anew at each click, since a purchase changes the statuses. A product without a limit
    // gives no number and passes.
    if (GetCurrentLeftCount(*product) == 0)
        return talk::Tell(product->title + "\n" + Tr("정해진_횟수를_초과하였습니다."));
    talk::Ask(*this, shop::GetQuestion(*product), [this, product] {
        if (_uiParam->productType == Gem)
            PayWithDummyStore(*product);
        else
            TryBuyShopProduct(product);
    });
}

static void TellShort(UiCtrl& screen, PriceUnitType unit)
{
    static constexpr std::pair<PriceUnitType, std::string_view> shortages[] = {{PriceUnitType::Gem, "보석이_부족합니다."},
        {PriceUnitType::GuildCoin, "왕국주화가_부족합니다."}, {PriceUnitType::Gold, "골드가_부족합니다."}};
    const auto shortage = std::ranges::find(shortages, unit, [](const auto& each) { return each.first; });
    // Units in the table get a short toast; the others go to shop::OfferMore.
    shortage == std::end(shortages) ? shop::OfferMore(screen, unit) : talk::Toast(Tr(shortage->second));
}

void ShopPageUi::TryBuyShopProduct(const std::shared_ptr<ShopProduct>& product)
{
    // Success comes back through ShowPurchase, and a lack of currency through TellShort.
    shop::TryBuyShopProduct(*this,
        {.product = product,
            .then = [this, product](const BuyShopProductResult& result) { ShowPurchase(product, result); },
            .isSilent = true,
            .onShort = [this](PriceUnitType unit) { TellShort(*this, unit); }});
}

void ShopPageUi::ShowPurchase(const std::shared_ptr<ShopProduct>& product, const BuyShopProductResult& result)
{
    // The new status must be in place before the refresh, which counts what is left from it.
    // Without one, the old status stays.
    if (result.productStatus)
        ShopProductUtil::SetStatus(_productsStatuses, result.productStatus);
    SetNeedRefresh();
    if (_uiParam->productType != Summon)
        return talk::Tell(Tr("구매를_완료하였습니다"));
    GachaProgressUiParam cards;
    cards.rewards = result.basicRewards;
    cards.product = cards.productSecond = product;
    // Another go takes the whole way again, with limit and question. The button belongs to another
    // screen, so the call is bound to this page still being open.
    cards.redoClickCb = IfOpen([this, product] { ConfirmAndBuyProduct(product); });
    GachaProgressUiParam::Show(std::move(cards));
}

// Builds without a store ask here in its place.
void ShopPageUi::PayWithDummyStore(const ShopProduct& product)
{
    const Ref<UiCtrl> store = Open(UiId::DummyBillingUi,
        MsgBoxUiParam{.title = product.title, .msg = Tr("원", I18N::Number(ShopProductUtil::GetPrice(product).amount))});
    // The answer comes after this method has returned, when the reference to the product may no
    // longer hold, so the id is copied.
    if (store)
        store->SetResultCb(*this, [this, id = product._id](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                talk::Send(*this, NetCheckPurchase(id, {}, {}, {}, 0),
                    [](const DefaultResult&) { talk::Tell(Tr("구매를_완료하였습니다")); });
        });
}
