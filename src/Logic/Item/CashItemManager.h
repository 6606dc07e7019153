#pragma once
#include "Net/Entity/Item.h"

// The paid tickets that the player holds, and how many of them each use takes.
namespace CashItemManager {
    // None: he has none.
    std::shared_ptr<Item> GetTrialDungeonResurrection();
    std::shared_ptr<Item> GetTrialDungeonRecovery();
    std::shared_ptr<Item> GetOptionChange();
    std::shared_ptr<Item> GetGearGachaFree1();
    std::shared_ptr<Item> GetGearGachaFree10();

    int GetTrialDungeonResurrectionNeedCount();
    int GetTrialDungeonRecoveryNeedCount();
    int GetGearGachaFree1NeedCount();
    int GetGearGachaFree10NeedCount();
    int GetOptionChangeCountByGrade(int rarity);
}
