#pragma once
#include "Entity/LostTower.h"
#include "Entity/Quest.h"
#include "Framework/Port.h"

// The player's way through the lost tower, as the last reply told it.
class ILostTowerManager : public Port<ILostTowerManager> {
public:
    virtual ~ILostTowerManager() = default;

    virtual std::shared_ptr<LostTowerStatus> GetLostTowerStatus() const { return std::make_shared<LostTowerStatus>(); }
    virtual void SetLostTowerStatus(const std::shared_ptr<LostTowerStatus>&) {}    // null changes nothing
    virtual bool HasStatusReceived() const { return false; }
    int GetDayNo() const { return GetLostTowerStatus()->dayNo; }
    int dayNo() const { return GetDayNo(); }

    virtual Quests GetQuestList() const { return {}; }    // its achievements
    virtual bool HasRewardToGet() const { return false; }

    static int CalcNpcPartyPower(const LostTowerEnemy& enemy);
    int currentEnemiesPower = 0;    // that the chosen battle asks for
};

inline int ILostTowerManager::CalcNpcPartyPower(const LostTowerEnemy& enemy)
{
    int power = 0;
    for (const LostTowerCharacter& hero : enemy.party)
        power += hero.power;
    return power;
}
