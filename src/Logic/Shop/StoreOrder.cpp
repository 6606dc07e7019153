#include "Logic/Shop/StoreOrder.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Option/GameOption.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"

#include <algorithm>

namespace {
    // The orders of an account that may be paid and are not claimed yet.
    class UnclaimedOrders : public GameOptionBase<UnclaimedOrders> {
    public:
        std::vector<IPortal::Order> orders;

        void Add(const IPortal::Order& order)
        {
            orders.push_back(order);
            Save();
        }
        bool Remove(const std::string& orderId)    // false when it isn't there
        {
            const bool wasThere = std::erase_if(orders, [&](const auto& order) { return order.orderId == orderId; }) > 0;
            if (wasThere)
                Save();
            return wasThere;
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

    void Claim(const std::string& orderId, StoreOrder::Step book, StoreOrder::Step then, IResponseErrorProcess onError)
    {
        NetSend(
            NetChargeProduct(orderId),
            [orderId, book = std::move(book), then = std::move(then)](ChargeProductResult& result) {
                if (!UnclaimedOrders::Instance().Remove(orderId))
                    return;    // it was claimed twice, and this is the second answer
                if (book)
                    book(result);
                if (then)
                    then(result);
            },
            [orderId, onError = std::move(onError)](const NetError& error) {
                if (IsRefused(error.code))
                    UnclaimedOrders::Instance().Remove(orderId);
                return onError ? onError(error) : NetErrorResult::None;
            });
    }

    IPortal::Order MakeOrder(const ShopProduct& product, const IPortal::Session& session)
    {
        return {
            .orderId = Format("{0}_{1}_{2}_{3}", session.userName, ClockManager::serverTime(), product._id, product.entProductId),
            .gcode = product.codeGO,
            .acode = product.codeAP,
            .entCode = product.entProductId,
            .gameProductId = product._id};
    }
}

void StoreOrder::Buy(const ShopProduct& product, Step book, Step then, IResponseErrorProcess onError)
{
    const IPortal::Session* session = IPortal::Get().GetSession();
    if (!session || session->userName.empty() || session->privateKey.empty())
        return Tell(Tr("KELMORA에_로그인후_다시_이용하시기_바랍니다."));
    const IPortal::Order order = MakeOrder(product, *session);
    UnclaimedOrders::Instance().Add(order);    // before it is paid: the game may end while the player is in the store
    INetScreens::Get().ShowOverlay(INetScreens::Overlay::Connecting, true);
    IPortal::Get().BuyInApp(order,
        [id = order.orderId, book = std::move(book), then = std::move(then), onError = std::move(onError)](
            bool isPaid, const std::string& message) {
            INetScreens::Get().ShowOverlay(INetScreens::Overlay::Connecting, false);
            if (isPaid)
                return Claim(id, book, then, onError);
            UnclaimedOrders::Instance().Remove(id);
            Tell(message);
        });
}

void StoreOrder::ClaimUnclaimed()
{
    for (const IPortal::Order& order : UnclaimedOrders::Instance().orders)
        Claim(order.orderId, {}, {},
            [](const NetError& error) { return error.code > 0 ? NetErrorResult::Discard : NetErrorResult::None; });
}
