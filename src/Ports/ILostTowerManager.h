#pragma once
#include "Framework/Port.h"

// How far the player got in the lost tower.
class ILostTowerManager : public Port<ILostTowerManager> {
public:
    virtual ~ILostTowerManager() = default;

    virtual int dayNo() const { return 0; }    // 0: not known yet
};
