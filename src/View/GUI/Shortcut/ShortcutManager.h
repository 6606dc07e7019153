#pragma once
#include "Ports/IShortcutManager.h"

#include <string>

struct StageDef;

// Knows how each destination is reached: what must be asked of the server before, and which page is meant.
class ShortcutManager : public IShortcutManager {
public:
    void GotoShortcut(int shortcut, bool openMaxStageIfChapterShortcut) override;
    void DoShortCutByLootingLocationID(int locationId) override;
    std::string CheckConstraint(const ShortcutDef* def) const override;
    void GoTo(int shortcutIndex) override;
    void GoToChapterMainUi(int shortcutIndex, int stageId) override;
    void GoToBattleReadyPopUpUi(int shortcutIndex, int stageId) override;
    void GoToGuildWarMainUi(int shortcutIndex) override;
    void GoToGuildTrainingCenter(int shortcutIndex) override;
    void GoToKingdomEnginner(int shortcutIndex, bool skipGuildLobbyUi) override;
    void GoToGuildAttentionPopupUi(std::function<void()> onClose) override;

private:
    bool IsOpen(int shortcutIndex) const;    // says why not
    void GoToChapter(int shortcutIndex, bool openMaxStage);
    bool GoToOwnScreenOf(const StageDef& stage);
    void GoToMapOf(int stageId, std::function<void()> onComplete);
};
