#pragma once
#include "Logic/DataManager.h"
#include "Ports/IChargingEventsManager.h"

// Without a server nobody else sees how far the player's missions and achievements are: this looks once a second.
class OfflineQuests final : public DataManager {
public:
    OfflineQuests();
    void OnEverySeconds() override;

private:
    struct Counter {
        int64_t (*count)();                        // how often the player has done it
        std::vector<int> missions;                 // that ask for it
        std::vector<CashEventType> events = {};    // all of their quests do
        int place = 0;                             // where it is done: achievements that lead there ask for it
        int openType = 0;                          // of the opening event's missions that ask for it, none: 0
    };
    static void Advance(const Counter& counter, int times);
    static void LookAtLevel();
    static void LookAtHeroes();
    static void LookAtOpenEvent();

    std::vector<Counter> _counters;
};
