/*
 * Takes receipts from the phone's store, has the server check them and closes the purchase with
 * the store after the answer. Buying and restoring end in the same check, which turns the store's
 * product code into the game's number and sends it with the receipt. An accepted check finishes
 * the purchase, tells the player and runs the caller's callback; a final refusal finishes it as
 * failed and tells the reason.
 */
#include "Logic/Shop/StoreReceipts.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Ports/IInAppProductsManager.h"
#include "Ports/INetScreens.h"
#include "Ports/INimboFriends.h"
#include "Ports/INimboStore.h"
#include "Ports/IPortal.h"
#include "Protocol/ShopCommands.h"

#include <algorithm>

using Receipt = INimboStore::ReceiptData;

static void Tell(std::string_view text) { INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"), .text = Tr(text)}); }

// ---- What was bought ----

// The game's number of a product that the store knows by another name. 0: none.
static int FindProduct(const std::string& storeCode)
{
    // The stores have separate codes for a product, so the field to compare is picked once by
    // platform. An empty code matches nothing; otherwise it would hit the first product whose own
    // code is blank.
    const auto code = QvApplication::IsMobileIPhone() ? &InAppProductInfo::apCode : &InAppProductInfo::goCode;
    for (const auto& product : IInAppProductsManager::Get().GetProducts())
        if (!storeCode.empty() && (*product).*code == storeCode)
            return product->id;
    return 0;
}

// ---- The check ----

static NetErrorResult OnRefused(const NetError& error)
{
    static constexpr std::pair<int, std::string_view> reasons[] = {{ErrorCode::ERROR_ALREADY_USED_RECEIPT, "사용된_영수증"},
        {ErrorCode::ERROR_MASMATCHED_RECEIPT_APP_ID, "해당_앱_영수증_아님"},
        {ErrorCode::ERROR_CHECK_RECEIPT_FAIL, "영수증_검증_실패"}, {ErrorCode::ERROR_NOT_ALLOWED_MARKET, "구매_가능_마켓_아님"}};
    if (IsSentAgain(error))    // it may still be granted
        return NetErrorResult::None;
    INimboStore::Get().FinishInApp(false);
    // An error code that is not in the table gets the general message.
    const auto reason = std::ranges::find(reasons, error.code, [](const auto& each) { return each.first; });
    Tell(reason == std::end(reasons) ? "영수증_검증_오류" : reason->second);
    return NetErrorResult::None;
}

static void Check(const Receipt& receipt, StoreReceipts::Then then)
{
    const int productId = FindProduct(receipt.productId);
    // With 0 it ends here: nothing is sent, the store is not told to finish, and `then` does not
    // run.
    if (productId == 0)
        return QvDebug::Log("inApp == null");
    QvDebug::Log("pid = " + std::to_string(productId));
    NetSend(
        NetCheckPurchase(productId, receipt.receipt, receipt.signature, receipt.currency, receipt.price),
        [then = std::move(then)](const DefaultResult&) {
            INimboStore::Get().FinishInApp(true);
            Tell("구매를_완료하였습니다");
            if (then)
                then();
        },
        &OnRefused);
}

void StoreReceipts::Buy(const ShopProduct& product, Then then)
{
    const IPortal::Session* session = IPortal::Get().GetSession();
    if (!session || session->userName.empty() || session->privateKey.empty())
        return Tell("KELMORA에_로그인후_다시_이용하시기_바랍니다.");
    // One piece is bought, so the first receipt is the one checked. An empty list ends it without
    // a message or `then`.
    INimboStore::Get().BuyInApp(product.codeAP, 1, [then = std::move(then)](const std::vector<Receipt>& receipts) {
        if (!receipts.empty())
            Check(receipts[0], then);
    });
}

bool StoreReceipts::CanRestore()
{
    const std::string loginType = INimboFriends::Get().GetLoginType();
    return QvApplication::IsMobile() && INimboStore::Get().IsSignedIn() && (loginType == "platform" || loginType == "guest");
}

void StoreReceipts::Restore(Then then)
{
    if (!CanRestore())
        return;
    QvDebug::Log("NimboLogic.RestoreInApp");
    // Each receipt gets its own check with a copy of `then`, so one that is refused does not stop
    // the others.
    INimboStore::Get().RestoreInApp([then = std::move(then)](const std::vector<Receipt>& receipts) {
        QvDebug::Log("NimboLogic.RestoreInApp Delegate");
        if (receipts.empty())
            QvDebug::Log("Restore: Can not find receipt");
        for (const Receipt& receipt : receipts)
            Check(receipt, then);
    });
}
