#pragma once
#include "Framework/Port.h"

#include <functional>
#include <string>

struct ShortcutDef;

// Leads the player to a screen, wherever he is. What he has not opened yet says why. The numbers are those of ShortcutIndexer.
class IShortcutManager : public Port<IShortcutManager> {
public:
    virtual ~IShortcutManager() = default;

    // To the place that a row of ShortcutDB names. A number without a row is a stage.
    virtual void GotoShortcut(int /*shortcut*/, bool /*openMaxStageIfChapterShortcut*/ = false) {}
    virtual void DoShortCutByLootingLocationID(int /*locationId*/) {}               // a stage, or a place of LootingLocationDB
    virtual std::string CheckConstraint(const ShortcutDef*) const { return {}; }    // why it is closed, or nothing

    virtual void GoTo(int /*shortcutIndex*/) {}    // wherever the number leads
    void GoToShopUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToPackageShopUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToSummonUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToInventoryUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToQuestUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToWorldMapUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToArenaUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToRaidUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToGuildWarUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GoToLostInAbyssUi(int shortcutIndex) { GoTo(shortcutIndex); }
    void GotoBossMapMainUi() { GoTo(2); }
    void GoToMaxEnterableStageBattleReadyPopUpUi(int shortcutIndex) { GoTo(shortcutIndex); }

    // Index -1: no shortcut stands behind it, only the stage counts.
    virtual void GoToChapterMainUi(int /*shortcutIndex*/, int /*stageId*/) {}
    virtual void GoToBattleReadyPopUpUi(int /*shortcutIndex*/, int /*stageId*/) {}
    virtual void GoToGuildWarMainUi(int /*shortcutIndex*/) {}
    virtual void GoToGuildTrainingCenter(int /*shortcutIndex*/) {}
    virtual void GoToKingdomEnginner(int /*shortcutIndex*/, bool /*skipGuildLobbyUi*/) {}    // the makers of siege weapons
    virtual void GoToGuildAttentionPopupUi(std::function<void()> /*onClose*/ = {}) {}
};
