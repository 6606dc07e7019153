/*
 * Points the platform ports back at the real singletons after a test has put its own object there.
 */
#pragma once
#include "Logic/Platform/NimboFriends.h"
#include "Logic/Platform/NimboLogic.h"
#include "Logic/Platform/PortalLogic.h"

// For tests that took its place.
inline void RestorePlatform()
{
    IPortal::Fill(&PortalLogic::Get());
    ILocalPush::Fill(&NimboLogic::Get());
    INimboStore::Fill(&NimboLogic::Get());
    INimboFriends::Fill(&NimboFriends::Get());
}
