#include "Logic/Shop/StoreOrder.h"

#include "DB/I18N.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Option/GameOption.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Shop/PurchaseBook.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"
#include "Protocol/ShopCommands.h"

#include <algorithm>

namespace {
    // The orders of an account that may be paid and are not claimed yet.
    class UnclaimedOrders : public GameOptionBase<UnclaimedOrders> {
    public:
        std::vector<PortalOrderInfo> orders;

        void Add(const PortalOrderInfo& order)
        {
            orders.push_back(order);
            Save();
        }
        bool Has(const std::string& orderId) const { return std::ranges::count(orders, orderId, &PortalOrderInfo::orderId) > 0; }
        void Remove(const std::string& orderId)
        {
            if (std::erase_if(orders, [&](const auto& order) { return order.orderId == orderId; }) > 0)
                Save();
        }

    private:
        FIELDS_ON(UnclaimedOrders, GameOption, orders)
    };

    void Tell(const std::string& text) { INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"), .text = text}); }

    // The server has looked at the payment and will never give anything for it.
    bool IsRefused(int code)
    {
        return code >= ErrorCode::ERROR_ALREADY_USED_RECEIPT && code <= ErrorCode::ERROR_NOT_ALLOWED_MARKET;
    }

    // Without a server the goods stand in the saved game: an order goes only when they are there, whatever ends the game meanwhile.
    void Finish(const std::string& orderId)
    {
        if (!FrontInfo::_offlineTest() || GameStatusData::Save())
            UnclaimedOrders::Get().Remove(orderId);
    }

    using Then = std::function<void(ChargeProductResult&)>;

    void Claim(const PortalOrderInfo& order, Then then, IResponseErrorProcess onError)
    {
        NetSend(
            NetChargeProduct(order.orderId),
            [order, then = std::move(then)](ChargeProductResult& result) {
                if (!UnclaimedOrders::Get().Has(order.orderId))
                    return;    // it was claimed twice, and this is the second answer
                purchaseBook::Enter(order.gameProductId, result.productStatus);
                purchaseBook::EnterFund(order.gameProductId, result.buyWhether);
                Finish(order.orderId);
                if (then)
                    then(result);
            },
            [id = order.orderId, onError = std::move(onError)](const NetError& error) {
                if (IsRefused(error.code))
                    Finish(id);
                return onError ? onError(error) : NetErrorResult::None;
            });
    }

    PortalOrderInfo MakeOrder(const ShopProduct& product, const IPortal::Session& session)
    {
        PortalOrderInfo order{
            .gcode = product.codeGO, .acode = product.codeAP, .entCode = product.entProductId, .gameProductId = product._id};
        order.MakeOrederId(session.userName, ClockManager::serverTime());
        return order;
    }
}

void StoreOrder::Buy(const ShopProduct& product, Then then, IResponseErrorProcess onError)
{
    const IPortal::Session* session = IPortal::Get().GetSession();
    if (!session || session->userName.empty() || session->privateKey.empty())
        return Tell(Tr("KELMORA에_로그인후_다시_이용하시기_바랍니다."));
    const PortalOrderInfo order = MakeOrder(product, *session);
    UnclaimedOrders::Get().Add(order);    // before it is paid: the game may end while the player is in the store
    IPortal::Get().BuyInApp(order,
        [then = std::move(then), onError = std::move(onError)](
            const PortalOrderInfo& order, bool isPaid, const std::string& message) {
            if (isPaid)
                return Claim(order, then, onError);
            UnclaimedOrders::Get().Remove(order.orderId);
            if (!message.empty())    // who changed his mind knows it
                Tell(message);
        });
}

void StoreOrder::ClaimUnclaimed()
{
    for (const PortalOrderInfo& order : std::vector(UnclaimedOrders::Get().orders))    // an answer takes its order out
        Claim(order, {}, [](const NetError& error) { return error.code > 0 ? NetErrorResult::Discard : NetErrorResult::None; });
}
