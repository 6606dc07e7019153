// Shops, and what else is paid for.
#include "DB/ShopDB.h"
#include "Net/Protocol/EntranceFeeCommands.h"
#include "Net/Protocol/ShopCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

AT_START([] {
    Add(NetGetShopProducts(ShopProductType::Summon, 0, false));
    Add(NetGetAllShopProducts());
    Add(NetBuyShopProduct(0, 0, 0, 1));
    Add(NetHeroGachaRenew());
    Add(NetCheckPurchase(0, {}, {}, {}, 0));
    Add(NetChargeStamina(false));
    Add(NetChargeArenaEnergy());
    Add(NetChargeGuildRaidEnergy());
})
