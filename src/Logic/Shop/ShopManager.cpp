/*
 * Asks for the shops after the login, keeps their offers by shop id and answers questions about
 * prices and missing materials. The answer to the login request is split by Keep, which passes
 * package shops and the lottery shop to other managers and the rest to this one. Purchases come
 * back through OnBought and change the kept offer in place. HaveToBuy reads no offer that is kept
 * here: it compares a product with the heroes of the current party and their items.
 */
#include "Logic/Shop/ShopManager.h"

#include "DB/CurrencyCodeDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/UpgradeDB.h"
#include "Entity/Inventory.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/StoreOrder.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IPackageShopManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/ShopCommands.h"

#include <algorithm>
#include <cmath>
#include <utility>

DATA_MANAGER(ShopManager)

using enum ShopProductType;

// ---- What the shops offer ----

void ShopManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>&)
{
    // Runs at each player status, whereas the request below goes out only at the first one.
    StoreOrder::ClaimUnclaimed();
    // The exchange sets the flag and returns its old value in one step, so a second status can't
    // start a second request.
    if (!std::exchange(_hasAsked, true))
        RequestAllShopProducts();
}

// Each shop goes to whoever keeps it.
static void Keep(const GetShopProductsResult& shop)
{
    const auto id = ShopProductType(shop.shopId);
    // A shop that fits none of the three groups is dropped without a word, so a new login shop
    // must be added here too.
    constexpr ShopProductType ownShops[] = {Gem, Stock, Guild, Arena, LostTower};
    if (id >= Package_Premium && id <= Package_Costume)
        IPackageShopManager::Get().SetShopProductsResult(shop);
    else if (id == PowerGacha)
        ILotteryManager::Get().SetLotteriesByJob(shop);
    else if (std::ranges::count(ownShops, id) > 0)
        IShopManager::Get().SetShopProductsResult(shop);
}

void ShopManager::RequestAllShopProducts()
{
    NetSend(NetGetAllShopProducts(), [](const GetLoginShopResult& result) {
        // The configured ids decide which shops are kept and in which order. An id that the answer
        // lacks is skipped, as is a shop in the answer that isn't configured.
        for (int shopId : MiscDB::Get().loginShopIds())
            if (const auto shop = std::ranges::find(result.loginShop, shopId, &GetShopProductsResult::shopId);
                shop != result.loginShop.end())
                Keep(*shop);
        // Comes after the loop, since the check should see all the shops of this answer.
        IShopRedMarkManager::Get().CheckShopRedMark();
    });
}

const GetShopProductsResult* ShopManager::GetShopInfo(ShopProductType shop) const
{
    const auto found = _shopInfos.find(int(shop));
    return found == _shopInfos.end() ? nullptr : &found->second;
}

void ShopManager::SetShopProductsResult(const GetShopProductsResult& result)
{
    // The reference is to the stored copy, so the next line thins out what is kept and leaves the
    // caller's result as it was. An earlier offer of the same shop is replaced as a whole.
    GetShopProductsResult& shop = _shopInfos[result.shopId] = result;
    ShopProductUtil::DropIncomplete(shop);
}

void ShopManager::RequestShopProducts(ShopProductType shop, std::function<void()> afterFunc)
{
    // Stores the offer before it calls back, so afterFunc can already read it with GetShopInfo.
    NetSend(NetGetShopProducts(shop, 0, false), [afterFunc = std::move(afterFunc)](const GetShopProductsResult& result) {
        IShopManager::Get().SetShopProductsResult(result);
        if (afterFunc)
            afterFunc();
    });
}

void ShopManager::SetBoughtIds(ShopProductType shop, std::vector<int> productIds)
{
    // Does nothing for a shop that isn't kept or that came without a shopStatus.
    if (const auto found = _shopInfos.find(int(shop)); found != _shopInfos.end() && found->second.shopStatus)
        found->second.shopStatus->boughtProductIds = std::move(productIds);
}

void ShopManager::OnBought(ShopProductType shop, std::shared_ptr<ProductStatus> status)
{
    const auto found = _shopInfos.find(int(shop));
    if (found == _shopInfos.end())
        return;
    GetShopProductsResult& info = found->second;
    constexpr ShopProductType changing[] = {Stock, Guild, Arena, LostTower};    // each of their goods is sold once
    // Must read the product id before the status is moved away below.
    if (info.shopStatus && std::ranges::count(changing, shop) > 0)
        info.shopStatus->boughtProductIds.push_back(status->productId);
    ShopProductUtil::SetStatus(info.productStatuses, std::move(status));
}

// ---- Prices in money ----

CurrencyPrice ShopManager::GetCurrencyPriceString(
    const std::string& formattedString, const std::string& currencyCode, double price) const
{
    const auto& currencies = CurrencyCodeDB::Get().GetAllDefs();
    const auto currency = std::ranges::find(currencies, currencyCode, &CurrencyCodeDef::code);
    // An unknown or empty code gives no unit, and the price is still shown.
    const std::string unit = currency == currencies.end() || currencyCode.empty() ? "" : (*currency)->unit;
    constexpr double wonWithTax = 1.1;
    // Won goes its own way even if the store gave a formatted string: the tax is added and the sum
    // rounded to a whole number, so 1000 becomes 1100.
    if (currencyCode == "KRW")
        return {unit, I18N::Number(int64_t(std::llround(price * wonWithTax)))};
    if (formattedString.empty())
        return {unit, Format("{0:F2}", price)};
    // The store's string already stands for the whole price, so no unit is set beside it.
    return {.price = formattedString};
}

// ---- What the party lacks ----

// How many more the hero needs: the last thing that he lacks it for decides.
static int CountMissing(const Character& hero, int itemId)
{
    const int held = IItemManager::Get().GetStackItemQuantity(itemId);
    int missing = 0;
    // Each unmet need overwrites the one before, and a met one changes nothing. With 3 held, needs
    // of 5 and then 10 give 7; needs of 10 and then 5 give 2.
    const auto need = [&](int id, int count) {
        if (id == itemId && held < count)
            missing = count - held;
    };
    // The upgrade's materials count only once the hero is at the level limit. lv is one below the
    // number compared, so a limit of 30 is reached at lv 29.
    if (const UpgradeDef* next = UiUtil::GetUpgradeDef(hero); next && hero.lv + 1 >= next->limitLevel) {
        need(next->mat1Id, next->mat1Num);
        need(next->mat2Id, next->mat2Num);
        need(next->mat3Id, next->mat3Num);
        need(next->mat4Id, next->mat4Num);
    }
    // An item number of 0 is an empty slot. Items without a definition are skipped as well.
    for (const int64_t itemNo : hero.equipItems)
        if (const auto item = itemNo ? IItemManager::Get().FindItem(itemNo) : nullptr; item && item->itemDefCache())
            for (const auto& material : item->itemDefCache()->evolveMtrls)
                need(material.itemId, material.cnt);
    return missing;
}

GreenIndicatorInfo ShopManager::HaveToBuy(const ShopProduct& product) const
{
    GreenIndicatorInfo info;
    if (product.rewards.empty())
        return info;
    for (const int64_t charNo : IPartyManager::Get().GetCurrParty().charNos) {
        const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
        if (!hero)
            continue;
        // Only the product's first reward is compared, even if it gives more.
        const int missing = CountMissing(*hero, product.rewards.front().sheetId);
        info._partyInfo.push_back({charNo, hero->charId, hero->lv, hero->grade, missing});
        // One hero who lacks something is enough for the light. Heroes who lack nothing are still
        // listed, with 0.
        info._activateGreenLight |= missing > 0;
    }
    return info;
}
