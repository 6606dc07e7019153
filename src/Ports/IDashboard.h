#pragma once
#include "Framework/Port.h"
#include "Ports/DashboardModification.h"

struct ButtonFindParam;

// The bar at the top, as the screens know it. The bar itself fills it in while it exists.
class IDashboard : public Port<IDashboard> {
public:
    virtual ~IDashboard() = default;

    virtual bool Exists() const { return false; }
    virtual bool IsShown() const { return false; }
    virtual void Hide() {}
    virtual void Apply(const DashboardModification&) {}
    virtual std::string GetGoodsQuantityText(DashboardGoodsType) const { return {}; }    // as the bar writes it
    virtual void SetTempConsumedGold(int /*gold*/) {}     // spent on the screen, not yet confirmed; 0 ends it
    virtual void SetInterLocking(bool /*isLocked*/) {}    // while a summon runs nothing on the bar answers
    virtual void StartParkingAnimation(bool /*isParking*/) {}
    virtual void SetBattleTimer(int64_t /*serverTime*/) {}    // when the battle began, in ms
    virtual bool FindButtonForTutorial(ButtonFindParam&) { return false; }
};
