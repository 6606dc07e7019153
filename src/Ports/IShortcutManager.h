#pragma once
#include "Framework/Port.h"

// Leads the player to a screen, wherever he is.
class IShortcutManager : public Port<IShortcutManager> {
public:
    virtual ~IShortcutManager() = default;

    virtual void GotoShortcut(int /*shortcut*/) {}    // of the shortcut table; any other number is a stage
    virtual void GoToShopUi(int /*shortcutIndex*/) {}
    virtual void GoToGuildWarMainUi(int /*shortcutIndex*/) {}
};
