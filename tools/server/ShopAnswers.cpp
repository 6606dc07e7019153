// Shops, and what else is paid for.
#include "DB/ShopDB.h"
#include "Net/Protocol/EntranceFeeCommands.h"
#include "Net/Protocol/ShopCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// An order's name ends in the product's number and its name at the portal.
static int FindProduct(const std::string& orderId)
{
    for (const ShopDef* def : ShopDB::Get().GetAllDefs())
        if (!def->codeGO.empty() && orderId.ends_with(std::to_string(def->id) + def->codeGO))
            return def->id;
    return 0;
}

static std::string ChargeProduct(std::string_view text)
{
    const int productId = FindProduct(FromJson<ChargeProductParam>(text).orderId);
    const auto purchase = std::make_shared<NetBuyShopProduct>(productId, 0, 0, 1);
    purchase->DoRequest();
    ChargeProductResult result;
    static_cast<DefaultResult&>(result) = purchase->result;
    result.productStatus = purchase->result.productStatus;
    result.buyWhether = true;
    return ToJson(result);
}

AT_START([] {
    Add(NetGetShopProducts(ShopProductType::Summon, 0, false));
    Add(NetGetAllShopProducts());
    Add(NetBuyShopProduct(0, 0, 0, 1));
    Add(NetHeroGachaRenew());
    Add(NetCheckPurchase(0, {}, {}, {}, 0));
    answers::All()["/shop/chargeProduct"] = ChargeProduct;
    Add(NetChargeStamina(false));
    Add(NetChargeArenaEnergy());
    Add(NetChargeGuildRaidEnergy());
})
