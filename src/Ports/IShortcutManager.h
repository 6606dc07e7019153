#pragma once
#include "Framework/Port.h"

// Leads the player to a screen, wherever he is.
class IShortcutManager : public Port<IShortcutManager> {
public:
    virtual ~IShortcutManager() = default;

    // To the place that a row of ShortcutDB names. A number without a row is a stage.
    virtual void GotoShortcut(int /*shortcut*/, bool /*openMaxStageIfChapterShortcut*/ = false) {}

    virtual void GoToShopUi(int /*shortcutIndex*/) {}
    virtual void GoToInventoryUi(int /*shortcutIndex*/) {}
    virtual void GoToGuildWarMainUi(int /*shortcutIndex*/) {}
};
