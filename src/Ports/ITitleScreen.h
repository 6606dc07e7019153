#pragma once
#include "Framework/Port.h"

// The title's main screen, while it is open.
class ITitleScreen : public Port<ITitleScreen> {
public:
    virtual ~ITitleScreen() = default;

    // False when there is no such screen.
    virtual bool ReInitialize() { return false; }      // begins anew with its first step
    virtual bool DoKelmoReLogin() { return false; }    // logs in to the portal anew

    static inline bool isPermissionGranted = false;    // for what the game needs of the phone
};
