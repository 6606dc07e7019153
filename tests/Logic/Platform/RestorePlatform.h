#pragma once
#include "Logic/Platform/NimboFriends.h"
#include "Logic/Platform/NimboLogic.h"
#include "Logic/Platform/PortalLogic.h"

// For tests that took its place.
inline void RestorePlatform()
{
    IPortal::Fill(&PortalLogic::Instance());
    ILocalPush::Fill(&NimboLogic::Instance());
    INimboStore::Fill(&NimboLogic::Instance());
    INimboFriends::Fill(&NimboFriends::Instance());
}
