/*
 * Works out which shops get a red mark. CheckShopRedMark goes through four shops and stores those
 * with at least one product to buy; HasRedMark and HasRedMark_Contents read that stored set, so
 * their answers are as old as the last check. The marks of the sidebar are worked out at each call
 * from the bonus events and a time kept in the options.
 */
#include "DB/ShopDB.h"
#include "Entity/Shop.h"
#include "Framework/Fills.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/DataManager.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShopBonusEventsManager.h"
#include "Ports/IShopManager.h"

#include <algorithm>
#include <set>

using enum ShopProductType;

namespace {
    // Points to the shops that sell something that the present party needs, as far as the client has seen their products.
    class ShopRedMarkManager final : public DataManager, public Fills<IShopRedMarkManager> {
    public:
        void CheckShopRedMark() override
        {
            _marked.clear();
            for (ShopProductType shop : {Stock, Guild, Arena, LostTower})
                if (SellsWhatIsNeeded(shop))
                    _marked.insert(shop);
        }
        bool HasRedMark(ShopProductType shop) const override { return _marked.contains(shop); }
        bool HasRedMark_Contents() const override { return HasRedMark(Guild) || HasRedMark(Arena) || HasRedMark(LostTower); }

        bool HasSidebarRedMark(ShopProductType shop) const override
        {
            const bool isGold = shop == Gold;
            // Every shop other than Gold is treated as the one for crystals.
            const auto event =
                IShopBonusEventsManager::Get().FindBonusEvent(isGold ? CashEventType::GoldBonus : CashEventType::CrystalBonus);
            const GeneralOption& option = GeneralOption::Get();
            const int64_t now = ClockManager::serverTime(), hiddenUntil = isGold ? option.shopGoldTabTime : option.shopGemTabTime;
            // The begin counts and the end does not: an event from 100 to 200 shows from 100 to
            // 199, and with a hidden time of 150 only from 151.
            return event && event->beginTime <= now && now < event->endTime && hiddenUntil < now;
        }

    private:
        static bool SellsWhatIsNeeded(ShopProductType shop)
        {
            const GetShopProductsResult* info = IShopManager::Get().GetShopInfo(shop);
            return info && std::ranges::any_of(info->products, [&](const std::shared_ptr<ShopProduct>& product) {
                // Without a status nothing counts as bought.
                const bool isBought =
                    info->shopStatus && std::ranges::count(info->shopStatus->boughtProductIds, product->_id) > 0;
                // Only the guild's shop asks for nobility: a product of nobility 3 is closed to a
                // player of nobility 2.
                const bool isOpen = shop != Guild || IGuildManager::Get().GetMyNobility() >= product->nobility;
                return !isBought && isOpen && IShopManager::Get().HaveToBuy(*product)._activateGreenLight;
            });
        }

        std::set<ShopProductType> _marked;
    };
}

DATA_MANAGER(ShopRedMarkManager)
