/*
 * Holds the parts of the shop commands that need more than their header: filling a purchase check,
 * explaining a refused trade reward, and entering purchases in the purchase book once a reply has
 * come.
 */
#include "Protocol/ShopCommands.h"

#include "DB/I18N.h"
#include "Logic/Shop/PurchaseBook.h"
#include "Net/NetLog.h"
#include "Ports/INetScreens.h"

NetCheckPurchase::NetCheckPurchase(int productId, std::string receipt, std::string signature, std::string currency, double price)
    : NetProtocolGeneric(RestUri2::CheckPurchase)
{
    param.productId = productId;
    param.receipt = std::move(receipt);
    param.signature = std::move(signature);
    param.currency = std::move(currency);
    param.price = price;
    timeout = 15;    // the server asks the store
}

NetErrorResult NetAllTradeReward::DefaultErrorProcess(const NetError& error)
{
    static constexpr std::pair<int, std::string_view> reasons[] = {
        {ErrorCode::ERROR_TRADE_REWARD_NOT_ENOUGH_BOUGHT_COUNT, "보상은_모든_상품을"},
        {ErrorCode::ERROR_TRADE_REWARD_TIME_OVER, "이미_보상을_받았습니다"}};
    // These two refusals are told to the player, and Discard is returned. Other errors are logged
    // and answered with None.
    for (const auto& [code, text] : reasons)
        if (code == error.code) {
            INetScreens::Get().ShowSystemMsgBox({.title = Tr("거래_완료_보상"), .text = Tr(text)});
            return NetErrorResult::Discard;
        }
    NetLog::Warn(error.description);
    return NetErrorResult::None;
}

void NetBuyShopProduct::HandleResult() { purchaseBook::Enter(param.productId, result.productStatus); }
// The reply to this check is a plain DefaultResult without a product status, so there is none to
// hand over.
void NetCheckPurchase::HandleResult() { purchaseBook::Enter(param.productId, nullptr); }
void NetNewMercenaryBuyProduct::HandleResult() { purchaseBook::Enter(param.productId, result.productStatus); }
