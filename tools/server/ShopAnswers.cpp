// Shops, what else is paid for, and events.
#include "Logic/Shop/PurchaseBook.h"
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/EventCommands.h"
#include "Protocol/ShopCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// A client enters what an order brought when it has the answer. So does the server's player.
static void EnterClaimedOrders()
{
    // The empty request is built only for its protocolId, the key of the entry. Holding the entry
    // by reference lets the line below replace it in place.
    answers::Answer& claim = answers::All()[NetChargeProduct({}).protocolId];
    // The old answer is copied into the lambda before the assignment overwrites the entry.
    // Captured by reference, it would call itself without end.
    claim = [answer = claim](std::string_view param) {
        const std::string reply = answer(param);
        // The status is read back from the finished reply, so the book gets what the client will
        // read. A reply without productStatus enters nothing.
        if (const auto status = FromJson<ChargeProductResult>(reply).productStatus)
            purchaseBook::Enter(status->productId, status);
        return reply;
    };
}

AT_START([] {
    Add(NetGetShopProducts(ShopProductType::Summon, 0, false));
    Add(NetGetAllShopProducts());
    Add(NetBuyShopProduct(0, 0, 0, 1));
    Add(NetHeroGachaRenew());
    Add(NetCheckPurchase(0, {}, {}, {}, 0));
    Add(NetChargeProduct({}));
    // Has to follow the Add of NetChargeProduct, whose answer it wraps.
    EnterClaimedOrders();
    Add(NetChargeStamina(false));
    Add(NetChargeArenaEnergy());
    Add(NetChargeGuildRaidEnergy());

    Add(NetGetNewMercenaryStatus());
    Add(NetNewMercenaryBuyProduct(0));
    Add(NetNewMercenaryCheck(0));
    Add(NetGetStepPackageStatus());
    Add(NetBuyStepPackageProduct(0));
    Add(NetBuyLvInvestProduct(0));
    Add(NetGetCrystalBoosterStatus());
    Add(NetGetPrivateCrystalBoosterStatus());
    Add(NetGetCrystalBoosterAction());
    Add(NetCrystalPrivateBoosterActionResult());
    Add(NetGetPlayTimeStatus());
    Add(NetGetPlayTimeRewards(0, 0));
})
