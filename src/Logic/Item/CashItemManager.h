#pragma once
#include "Entity/Item.h"

#include <functional>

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

    // A ticket calls a hero back who has fallen in the lost tower. The callback comes only when it worked.
    void RequestRevivalLostTower(int64_t charNo, std::function<void()> onUpdateByRequest = {});
}
