#pragma once
#include "Framework/Port.h"

// Leads the player to a screen, wherever he is.
class IShortcutManager : public Port<IShortcutManager> {
public:
    virtual ~IShortcutManager() = default;

    virtual void GoToShopUi(int /*shortcutIndex*/) {}
    virtual void GoToInventoryUi(int /*shortcutIndex*/) {}
    virtual void GoToGuildWarMainUi(int /*shortcutIndex*/) {}
};
