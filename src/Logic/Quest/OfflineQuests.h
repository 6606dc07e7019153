#pragma once
#include "Logic/DataManager.h"
#include "Ports/IChargingEventsManager.h"

#include <optional>

// Without a server nobody else sees how far the player's missions and achievements are: this looks once a second.
class OfflineQuests final : public DataManager {
public:
    OfflineQuests();
    void OnEverySeconds() override;

private:
    struct Deed {
        int (*count)();                             // how often the player has done it
        std::vector<int> missions, achievements;    // that ask for it
        std::optional<CashEventType> event = {};    // all of its quests do
        int last = -1;                              // not counted yet
    };
    static void Advance(const Deed& deed, int times);
    static void LookAtHeroes();
    static void LookAtOpenEvent();

    std::vector<Deed> _deeds;
};
