/*
 * Records a purchase with everyone who sells the product. Enter first gathers all sellers into one
 * list: events, shops, step packages and the player's own record. Each brings its products, its
 * statuses and a function that writes a new status back to its keeper. Enter then goes through the
 * list and calls that function for each seller that has the product. EnterFund is a separate path,
 * which only marks level events as bought or not.
 */
#include "Logic/Shop/PurchaseBook.h"

#include "DB/ShopDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Event/EventQuestLists.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPackageShopManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShopManager.h"
#include "Ports/IStepPackageManager.h"

#include <algorithm>

namespace {
    // What somebody sells, what was bought of it, and how he hears of another purchase.
    struct Seller {
        // The lists are copies taken when the seller is added, so they don't follow what other
        // sellers enter meanwhile. The statuses behind the pointers are still shared.
        ShopProducts products;
        ProductStatuses statuses;
        std::function<void(const std::shared_ptr<ProductStatus>&)> enter;
    };

    void AddEvents(std::vector<Seller>& sellers)
    {
        ILobbyPopUpEventsManager& popups = ILobbyPopUpEventsManager::Get();
        IChargingEventsManager& events = IChargingEventsManager::Get();
        sellers.push_back({popups.GetPackageLimitedEditionProducts(), popups.GetPackageLimitedEditionProductsStatuses(),
            [&popups](const auto& status) { popups.OnPackageLimitedEditionBought(status); }});
        sellers.push_back(
            {popups.GetNewMercenaryEventProducts(), popups.GetNewMercenaryEventProductsStatues(), [&popups](const auto& status) {
                 // Fetches the list anew when the purchase is entered, changes the local copy and
                 // hands it back. Without the last call the change would be lost with the copy.
                 ProductStatuses statuses = popups.GetNewMercenaryEventProductsStatues();
                 ShopProductUtil::SetStatus(statuses, status);
                 popups.SetNewMercenaryEventProductsStatues(std::move(statuses));
             }});
        // Held in a variable because both iterators below must come from the same list. The range
        // also converts it to the list type that Seller wants.
        const BeginnerPackageStatuses beginner = events.GetUrgentBeginnerPackageProductStatues();
        sellers.push_back({events.GetUrgentBeginnerPackageProducts(), {beginner.begin(), beginner.end()},
            [&events](const auto& status) { events.OnBeginnerPackageBought(*status); }});
        const ProductStatuses intermediate = events.GetUrgentIntermediatePackageProductStatues();
        // The lambda owns a copy of the list, but its pointers lead to the same status objects. So
        // it overwrites the objects themselves instead of swapping pointers, which would change
        // only the copy.
        sellers.push_back({events.GetUrgentIntermediatePackageProducts(), intermediate, [intermediate](const auto& status) {
                               for (const auto& own : intermediate)
                                   if (own->productId == status->productId)
                                       *own = *status;
                           }});
    }

    void AddShops(std::vector<Seller>& sellers)
    {
        using enum ShopProductType;
        // A shop whose offer hasn't arrived yet has no info and is left out.
        for (const ShopProductType shop : {Gem, Gold, Stock, Guild, Arena, LostTower, Mileage})
            if (const GetShopProductsResult* info = IShopManager::Get().GetShopInfo(shop))
                sellers.push_back({info->products, info->productStatuses,
                    [shop](const auto& status) { IShopManager::Get().OnBought(shop, status); }});
        // Counts through the enum, so the package shops must keep consecutive values from
        // Package_Premium to Package_Costume.
        for (int shop = int(Package_Premium); shop <= int(Package_Costume); shop++)
            if (const GetShopProductsResult* info = IPackageShopManager::Get().GetShopInfo(ShopProductType(shop)))
                sellers.push_back({info->products, info->productStatuses, [shop = ShopProductType(shop)](const auto& status) {
                                       IPackageShopManager::Get().SetProductStatus(shop, status);
                                       IPackageShopManager::Get().AddBoughtProductId(shop, status->productId);
                                   }});
        IStepPackageManager& steps = IStepPackageManager::Get();
        ProductStatuses boughtSteps;
        // Steps without a status are skipped, because FindStatus looks into each entry of the list
        // and would stumble over a null one.
        for (const auto& product : steps.GetAllProducts())
            if (const auto status = steps.FindProductStatus(product->_id))
                boughtSteps.push_back(status);
        sellers.push_back(
            {steps.GetAllProducts(), boughtSteps, [&steps](const auto& status) { steps.SetProductStatus(status); }});
    }

    // What the login brings with the player himself.
    void AddPlayersOwn(std::vector<Seller>& sellers)
    {
        PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
        // Pairs of member pointers let one loop body serve both shops. The lambda refers to the
        // list inside the player's data, so the purchase lands there and not in the copy that the
        // seller holds.
        for (const auto& [products, statuses] :
            {std::pair{&PlayerStatus::productsInSummonShop, &PlayerStatus::productStatusesInSummonShop},
                {&PlayerStatus::productsInNobilityShop, &PlayerStatus::productStatusesInNobilityShop}})
            sellers.push_back({player.*products, player.*statuses,
                [&own = player.*statuses](const auto& status) { ShopProductUtil::SetStatus(own, status); }});
    }
}

// A product can stand in several places at once, so the loop doesn't stop at the first seller that
// has it.
void purchaseBook::Enter(int productId, std::shared_ptr<ProductStatus> status)
{
    std::vector<Seller> sellers;
    AddEvents(sellers);
    AddShops(sellers);
    AddPlayersOwn(sellers);
    for (const Seller& seller : sellers) {
        if (std::ranges::find(seller.products, productId, &ShopProduct::_id) == seller.products.end())
            continue;
        const ProductStatus* before = ShopProductUtil::FindStatus(seller.statuses, productId);
        // A given status is passed on to each seller as the same object. Without one, each seller
        // gets a count of its own, based on what he had before: if one knew 2 purchases of today
        // and another none, they get 3 and 1.
        seller.enter(status ? status : ShopProductUtil::CountOneMore(before, productId));
    }
}

void purchaseBook::EnterFund(int productId, bool isBought)
{
    IChargingEventsManager& events = IChargingEventsManager::Get();
    // Looks through the level events for the one whose product was bought. An event without a
    // product is passed over.
    for (const auto& event : eventQuests::levelEvents)
        if (const auto product = events.GetLevelInvestEventsCrystalProduct(event.type); product && product->_id == productId)
            events.SetLevelInvestEventsBuyWhether(event.type, isBought);
}
