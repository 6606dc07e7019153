#pragma once
#include "Entity/Shop.h"
#include "View/GUI/Base/Talk.h"

#include <limits>

enum class PriceUnitType : int;

// The one door to buy, whatever a screen sells: for what the player has in the game, for tickets, or for money in the phone's store.
// It says why when he can't. How often he has bought it is entered by the answer itself (Logic/Shop/PurchaseBook.h), also when the
// screen has closed meanwhile.
//
//   shop::TryBuyShopProduct(*this, {.product = product, .then = [this](const BuyShopProductResult& result) { … }});
namespace shop {
    // Sends the command that buys.
    using Order = std::function<void(
        UiCtrl& screen, std::function<void(const BuyShopProductResult&)> then, std::vector<talk::OnError> errors)>;

    struct Purchase {
        std::shared_ptr<ShopProduct> product;
        int count = 1;
        int slotIndex = -1;      // its place in a shop whose goods change
        int64_t ticketNo = 0;    // of the item that pays for it
        // Only while the screen is open. A store's purchase may not say what it gave: see GetGiven.
        std::function<void(const BuyShopProductResult&)> then = {};
        Order order = {};            // for what is not bought from a shop: shop::By(NetBuyStepPackageProduct(id))
        bool comesByMail = false;    // needs room in the mailbox
        bool isPaidByReceipt =
            false;                // on an iPhone: its store hands out a receipt, and the screen is refreshed in place of `then`
        bool isSilent = false;    // no coins clink
        // In place of the words that all shops share. With `onShort` also currencies are looked at that those don't know.
        std::function<void(PriceUnitType)> onShort = {};
        std::vector<talk::OnError> errors = {};
    };
    void TryBuyShopProduct(UiCtrl& screen, Purchase purchase);

    // What must hold before the player is asked.
    struct Terms {
        int left = std::numeric_limits<int>::max();    // how many he may still buy
        int64_t until = 0;                             // when the offer ends; 0: never
        bool storeAsks = false;                        // a phone's store asks the player, and the game doesn't
    };
    // Asks first, or says why it can't be bought. Without a product the offer is gone.
    void Offer(UiCtrl& screen, Purchase purchase, Terms terms = {});

    // The question before it is bought, with what it costs.
    std::string GetQuestion(const ShopProduct& product, bool isPaidByTicket = false);

    // All in one list. When a store's purchase doesn't say what the product brought: its content, then.
    std::vector<Reward> GetGiven(const BuyShopProductResult& result, const std::vector<Reward>& content);

    // The way to more of it.
    void OfferMore(UiCtrl& screen, PriceUnitType unit);

    // Whether it is cheaper now because the player has summoned so often. Only ten high summons at once are.
    bool HasSummonDiscount(const ShopProduct& product);

    // With `also` for what the answer has besides.
    template<class Command> Order By(Command command, std::function<void(const typename Command::Result&)> also = {})
    {
        return [command = std::move(command), also = std::move(also)](
                   UiCtrl& screen, std::function<void(const BuyShopProductResult&)> then, std::vector<talk::OnError> errors) {
            talk::Send(
                screen, command,
                [then = std::move(then), also](const typename Command::Result& result) {
                    if (also)
                        also(result);
                    then(result);
                },
                std::move(errors));
        };
    }
}
