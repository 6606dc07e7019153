#pragma once
#include "Net/Entity/Shop.h"
#include "View/GUI/Base/Talk.h"

#include <functional>
#include <limits>

class UiCtrl;

// Buys packages, one at a time. What costs money is paid in the phone's store; where there is none, the ordinary purchase takes its
// place, as it does for everything that costs crystals or gold.
namespace packages {
    struct Purchase {
        std::shared_ptr<ShopProduct> product;    // null: the offer is gone
        int slotIndex = -1;                      // its place in a shop whose goods change
        // Enters the count of purchases where it is kept. Runs even when the screen has closed meanwhile.
        std::function<void(std::shared_ptr<ProductStatus>)> book = {};
        // Only while the screen is open. What was given; a store's purchase doesn't say.
        std::function<void(const std::vector<Reward>& given)> then = {};
        std::vector<talk::OnError> errors = {};    // of the store's purchase that the screen expects
        // In place of the ordinary purchase, and of the portal's.
        std::function<void()> buyWithoutStore = {}, buyInStore = {};
    };
    void Buy(UiCtrl& screen, Purchase purchase);
    void BuyByMail(UiCtrl& screen, Purchase purchase);    // unless the mailbox is full

    // What must hold before the player is asked.
    struct Terms {
        int left = std::numeric_limits<int>::max();    // how many he may still buy
        int64_t until = 0;                             // when the offer ends; 0: never
        bool comesByMail = false;                      // needs room in the mailbox
        bool storeAsks = false;                        // a phone's store asks the player, and the game doesn't
    };
    // Asks first, or says why it can't be bought.
    void Offer(UiCtrl& screen, Purchase purchase, Terms terms = {});

    // Its goods, and the mileage that comes with them.
    struct Content {
        std::vector<Reward> goods;
        int mileage = 0;
    };
    Content GetContent(const std::vector<Reward>& rewards);
}
