// Shops, and what else is paid for.
#include "DB/ShopDB.h"
#include "Engine/Base/Numbers.h"
#include "Net/Protocol/EntranceFeeCommands.h"
#include "Net/Protocol/ShopCommands.h"
#include "tools/server/Answers.h"

#include <algorithm>

using answers::Add;

// An order's name ends in 13 digits of time and the product's number.
static std::string ChargeProduct(std::string_view text)
{
    const std::string order = FromJson<ChargeProductParam>(text).orderId;
    const size_t time = order.find_last_not_of("0123456789") + 1;
    const auto productId = ParseInt(std::string_view(order).substr(std::min(time + 13, order.size())));
    const auto purchase = std::make_shared<NetBuyShopProduct>(int(productId.value_or(0)), 0, 0, 1);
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
