// Shops, what else is paid for, and events.
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/EventCommands.h"
#include "Protocol/ShopCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

AT_START([] {
    Add(NetGetShopProducts(ShopProductType::Summon, 0, false));
    Add(NetGetAllShopProducts());
    Add(NetBuyShopProduct(0, 0, 0, 1));
    Add(NetHeroGachaRenew());
    Add(NetCheckPurchase(0, {}, {}, {}, 0));
    Add(NetChargeProduct({}));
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
