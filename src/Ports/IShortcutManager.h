#pragma once
#include "Framework/Port.h"

// Leads the player to a screen, wherever he is.
class IShortcutManager : public Port<IShortcutManager> {
public:
    virtual ~IShortcutManager() = default;

    // To the place that a row of ShortcutDB names. A number without a row is a stage.
    virtual void GotoShortcut(int /*shortcut*/, bool /*openMaxStageIfChapterShortcut*/ = false) {}

    virtual void GoToShopUi(int /*shortcutIndex*/) {}
    virtual void DoShortCutByLootingLocationID(int /*locationId*/) {}    // a stage, or a place of LootingLocationDB
    virtual void GoToWorldMapUi(int /*shortcutIndex*/) {}
    virtual void GoToQuestUi(int /*shortcutIndex*/) {}
    virtual void GoToGuildWarMainUi(int /*shortcutIndex*/) {}
};
