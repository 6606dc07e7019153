#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Ports/IPortal.h"
#include "View/GUI/Base/UiCtrl.h"

// What the account's page and the player's profile have in common.
namespace account {
    void ShowExperience(const Ref<UILabel>& text, const Ref<UIProgressBar>& gauge);
    // Builds without the publisher's portal say so, instead of doing nothing.
    void TellUnavailable();
    void CopyCode();                            // the support code, for the player to paste
    void ShowWebPage(std::string_view page);    // of the publisher's site, by its path
    // Asks for a code, so that nobody loses his account by accident, and deletes it. Afterwards `forget` drops what the device knows
    // of the account, and the game returns to the title.
    void Remove(UiCtrl& screen, std::function<void()> forget);
}
