#pragma once
#include "Framework/Port.h"

// The title's main screen, while it is open.
class ITitleScreen : public Port<ITitleScreen> {
public:
    virtual ~ITitleScreen() = default;

    virtual bool ReInitialize() { return false; }    // begins anew with its first step; false when there is no such screen
};
