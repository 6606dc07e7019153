/*
 * Holds the player's chargingPnt and looks up offers by the condition that opens them. The number
 * comes first from the player's status and is then kept current by later change notices. ShopUtil
 * compares it with an offer's bounds and tries the offers found for a condition one after another.
 */
#include "DB/PopUpDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IPersonalizedShopManager.h"

#include <algorithm>

namespace {
    // Knows which offers a condition may open, and how much the player has paid.
    class PersonalizedShopManager final : public EntityDataManager, public Fills<IPersonalizedShopManager> {
    public:
        PersonalizedShopManager() : EntityDataManager(DataKeeper::PersonalizedShopManager) {}

        void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override { _chargingPnt = status->chargingPnt; }
        void OnUnifiedChanged(const UnifiedChanged& changed) override
        {
            // A change that carries no chargingPnt leaves the last number standing.
            if (changed.chargingPnt)
                _chargingPnt = changed.chargingPnt->now;
        }

        int ChargingPnt() const override { return _chargingPnt; }
        std::vector<const PopUpDef*> FindDefListByCondition(int condition) const override
        {
            std::vector<const PopUpDef*> offers;
            // Keeps the order of the definitions, which matters because the caller opens the first
            // offer that it can.
            std::ranges::copy_if(PopUpDB::Get().GetAllDefs(), std::back_inserter(offers),
                [&](const PopUpDef* offer) { return offer->condition == condition; });
            return offers;
        }

    private:
        int _chargingPnt = 0;
    };
}

DATA_MANAGER(PersonalizedShopManager)
