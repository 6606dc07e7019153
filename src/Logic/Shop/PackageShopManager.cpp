/*
 * Keeps a shelf for each package shop and decides what is shown, in which order and with which
 * marks. RequestShopInfo fetches a shop once, SetShopProductsResult files it and hides what is
 * above the player's level, and purchases and new icons sort the shown list again. The marks for
 * new things combine the server's word with the time the player last looked, kept in
 * GeneralOption, so a mark that was seen stays off until the server's next day.
 */
#include "Logic/Shop/PackageShopManager.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/PackageDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Player/GameUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ShopCommands.h"

#include <algorithm>
#include <tuple>

DATA_MANAGER(PackageShopManager)

// Whether the server's clock shows a later day than when the player last looked.
static bool IsNewDaySince(int64_t viewTime)
{
    const auto dayOf = [](int64_t time) { return ClockManager::TimestampToServerDateTime(time).GetDate(); };
    // Days are compared, not hours: seen at 23:50, it is a new day at 00:10, yet from 00:10 to
    // 23:50 it is not.
    return dayOf(ClockManager::serverTime()) > dayOf(ToPast(viewTime));
}

void PackageShopManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    _hasNewPackageShop_Server = status->packageShopNewIcon;
    // The server's word is kept apart, because viewing the shop clears only the client's flag.
    _hasNewPackageShop_Client = _hasNewPackageShop_Server && IsNewDaySince(GeneralOption::Get().packageShopLobbyBtViewTime);
}

// ---- What the shops offer ----

PackageShopManager::Shelf* PackageShopManager::FindShelf(ShopProductType shop)
{
    const auto found = _shelves.find(shop);
    return found == _shelves.end() ? nullptr : &found->second;
}

const GetShopProductsResult* PackageShopManager::GetShopInfo(ShopProductType shop) const
{
    const auto found = _shelves.find(shop);
    // Points into the shelf, so the next result for the same shop changes what the caller sees
    // through it.
    return found == _shelves.end() ? nullptr : &found->second.info;
}

ShopProducts PackageShopManager::GetDisplayList(ShopProductType shop) const
{
    const auto found = _shelves.find(shop);
    // A copy, so a caller can go through it while the shelf is sorted again.
    return found == _shelves.end() ? ShopProducts() : found->second.display;
}

void PackageShopManager::RequestShopInfo(ShopProductType shop, CallbackShopIdType onUpdateUis, bool forceRequest)
{
    // An empty callback is replaced once here, so both ways below can call it without a test.
    if (!onUpdateUis)
        onUpdateUis = [](ShopProductType) {};
    // A shelf that exists is good enough however old it is; only forceRequest fetches it again.
    if (!forceRequest && FindShelf(shop))
        return onUpdateUis(shop);
    NetSend(NetGetShopProducts(shop, 0, false), [shop, onUpdateUis](GetShopProductsResult& result) {
        // SetShopProductsResult files the shelf under this id, so it is taken from the request and
        // must be set before that call.
        result.shopId = int(shop);
        // Done before the result is stored, so the full list and the shown one both start from
        // what is left.
        ShopProductUtil::DropSoldOut(result);
        IPackageShopManager::Get().SetShopProductsResult(result);
        onUpdateUis(shop);
    });
}

void PackageShopManager::SetShopProductsResult(const GetShopProductsResult& result)
{
    const auto shop = ShopProductType(result.shopId);
    // The shelf holds the products twice: info keeps all of them, display only those for the
    // player's level.
    Shelf& shelf = _shelves[shop] = {result, result.products};
    // At level 10 a product with minLevel 10 stays and one with 11 goes. The level is read only
    // now, so a later level-up shows more products only after the next result.
    std::erase_if(
        shelf.display, [lv = IPlayerManager::Get().GetPlayerData().lv](const auto& product) { return product->minLevel > lv; });
    SortDisplayProducts(shop);
}

void PackageShopManager::SetProductStatus(ShopProductType shop, std::shared_ptr<ProductStatus> status)
{
    // Ignores a shop without a shelf and a null status. The shown list is not sorted here;
    // AddBoughtProductId does that, so a new status should be set before it is called.
    if (Shelf* shelf = FindShelf(shop); shelf && status)
        ShopProductUtil::SetStatus(shelf->info.productStatuses, std::move(status));
}

void PackageShopManager::AddBoughtProductId(ShopProductType shop, int productId)
{
    Shelf* shelf = FindShelf(shop);
    if (!shelf)
        return;
    // The result may have come without a shop status, and the bought id needs one to be written
    // into.
    if (!shelf->info.shopStatus)
        shelf->info.shopStatus = std::make_shared<ShopStatus>(ShopStatus{.shopId = int(shop)});
    shelf->info.shopStatus->boughtProductIds.push_back(productId);
    SortDisplayProducts(shop);
}

// What can still be bought comes first, of that what is new, then what sells well.
void PackageShopManager::SortDisplayProducts(ShopProductType shop)
{
    Shelf* shelf = FindShelf(shop);
    if (!shelf)
        return;
    // False sorts before true, so the wanted properties are negated. A new product gives (0, 0,
    // 1), one that only sells well (0, 1, 0) and a sold-out one (1, ...), in that order; sortKey
    // decides among equals, and full ties keep their places.
    std::ranges::stable_sort(shelf->display, {}, [&](const std::shared_ptr<ShopProduct>& product) {
        const ProductStatus* status = ShopProductUtil::FindStatus(shelf->info.productStatuses, product->_id);
        // A limit of 0 means none, so such a product is never sold out. With a limit of 3, the
        // third purchase moves it to the end.
        const bool isSoldOut = status && product->limit > 0 && status->boughtCountTotal >= product->limit;
        const ProductIcon* icon = FindIcon(product->_id);
        return std::tuple(isSoldOut, !(icon && icon->newIcon), !(icon && icon->hotIcon), product->sortKey);
    });
}

// ---- Marks ----

void PackageShopManager::RequestProductIcons(ShopProductType shop, std::function<void()> onUpdateIcons)
{
    NetSend(
        NetGetShopProductsIcon(int(shop)), [onUpdateIcons = std::move(onUpdateIcons)](const GetShopProductsIconResult& result) {
            // Stored before the callback runs, so the pages it updates already find the new icons.
            IPackageShopManager::Get().SetProductIcons(result);
            if (onUpdateIcons)
                onUpdateIcons();
        });
}

void PackageShopManager::SetProductIcons(const GetShopProductsIconResult& result)
{
    // Replaces the icons of the shop asked before; product icons of only one result are held at a
    // time.
    _icon = result;
    // Has to follow the assignment, because the sort key reads _icon.
    SortDisplayProducts(ShopProductType(result.shopId));
    for (const ShopIcon& icon : _icon.shopIcon) {
        // A shop without a tab is skipped by the range check below; a negative index becomes a
        // huge number and fails it as well.
        const auto tab = size_t(GameUtil::ShopId2PackageShopMenuIndex(icon.shopId));
        if (tab < tabs)
            _hasNewPackageShopSideMenu[tab] =
                icon.newIcon && IsNewDaySince(GeneralOption::Get().packageShopSideMenuBtViewTime.at(tab));
    }
}

void PackageShopManager::SaveNewProductViewTime(ShopProductType shop)
{
    const int64_t now = ClockManager::serverTime();
    GeneralOption& option = GeneralOption::Get();
    // The time is written only when a lit mark is put out, for the lobby button and for the tab
    // separately.
    if (_hasNewPackageShop_Client) {
        _hasNewPackageShop_Client = false;
        // With the time set to now, IsNewDaySince stays false for the rest of the server's day,
        // even if the server still reports something new.
        option.packageShopLobbyBtViewTime = now;
    }
    const auto tab = size_t(GameUtil::ShopId2PackageShopMenuIndex(int(shop)));
    if (tab < tabs && _hasNewPackageShopSideMenu[tab]) {
        _hasNewPackageShopSideMenu[tab] = false;
        option.packageShopSideMenuBtViewTime.at(tab) = now;
    }
    option.Save();
}

bool PackageShopManager::HasNew_SideMenuButton(ShopProductType shop) const
{
    const auto tab = size_t(GameUtil::ShopId2PackageShopMenuIndex(int(shop)));
    return tab < tabs && _hasNewPackageShopSideMenu[tab];
}

const ProductIcon* PackageShopManager::FindIcon(int productId) const
{
    const auto found = std::ranges::find(_icon.productIcon, productId, &ProductIcon::productId);
    // Points into _icon, so it must not be kept beyond the next SetProductIcons.
    return found == _icon.productIcon.end() ? nullptr : &*found;
}

bool PackageShopManager::HasHot_Product(ShopProductType shop, int productId) const
{
    // Icons held for another shop say nothing about this one, so the answer is then no.
    const ProductIcon* icon = _icon.shopId == int(shop) ? FindIcon(productId) : nullptr;
    return icon && icon->hotIcon;
}

bool PackageShopManager::HasNew_Product(ShopProductType shop, int productId) const
{
    // None stands for whichever shop the held icons belong to.
    const bool isKnown = shop == ShopProductType::None || _icon.shopId == int(shop);
    const ProductIcon* icon = isKnown ? FindIcon(productId) : nullptr;
    return icon && icon->newIcon;
}

bool PackageShopManager::HasBonusShop(ShopProductType shop) const
{
    const auto found = std::ranges::find(_icon.shopBonusIcon, int(shop), &ShopBonusIcon::shopId);
    return found != _icon.shopBonusIcon.end() && found->bonusEventIcon;
}

// The product id alone decides; the shop is not looked at.
bool PackageShopManager::HasBonusPackage(ShopProductType, int productId) const
{
    const auto found = std::ranges::find(_icon.productBonusIcon, productId, &ProductBonusIcon::productId);
    return found != _icon.productBonusIcon.end() && found->bonusEventIcon;
}

bool PackageShopManager::CanBuyCostume(int productId) const
{
    // Taken from the shown list, so a costume above the player's level cannot be bought. The local
    // copy must live on, as product points into it.
    const ShopProducts costumes = GetDisplayList(ShopProductType::Package_Costume);
    const auto product = std::ranges::find(costumes, productId, &ShopProduct::_id);
    if (product == costumes.end() || (*product)->rewards.empty())
        return false;
    // The first reward names the package; what is inside comes from PackageDB.
    const PackageDef* package = PackageDB::Get().FindDef((*product)->rewards[0].sheetId);
    const auto& heroes = ICharacterManager::Get().GetCharacterList();
    return package && std::ranges::any_of(package->rewards(), [&](const Reward& reward) {
        // A sheetId is looked up among the costumes only when the reward is one, as the same
        // number may mean something else for other types.
        const auto* costume = reward.type == int(RewardType::Costume) ? CostumeItemDB::Get().FindDef(reward.sheetId) : nullptr;
        return costume && std::ranges::any_of(heroes, [&](const auto& hero) {
            // The hero's id is brought down to that of his lowest rarity, the form baseCharId is
            // compared in, so a hero who has risen in rarity still matches. One owned hero for one
            // costume of the package is enough.
            return CharacterDB::CharIdToMinRarityCharId(hero->charId) == costume->baseCharId;
        });
    });
}
