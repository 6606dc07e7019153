#pragma once
#include "Framework/Port.h"

#include <vector>

struct PopUpDef;

// Offers that pop up for the right player.
class IPersonalizedShopManager : public Port<IPersonalizedShopManager> {
public:
    virtual ~IPersonalizedShopManager() = default;

    virtual int ChargingPnt() const { return 0; }    // grows with what the player pays
    // Those of a PopupConditionType, in the order of their table.
    virtual std::vector<const PopUpDef*> FindDefListByCondition(int /*condition*/) const { return {}; }
};
