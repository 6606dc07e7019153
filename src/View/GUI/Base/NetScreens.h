/*
 * Declares the object through which the network side reaches the screens, and which owns the state
 * of the two overlays between calls.
 */
#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Ref.h"
#include "Ports/EscapeKey.h"
#include "Ports/INetScreens.h"

class UiCtrl;

// What the network shows to the player.
class NetScreens : public INetScreens {
public:
    // The returned function cancels the box and may be called after the box has closed.
    CloseBox ShowSystemMsgBox(MsgBox box) override;
    void ShowExceptionMsgBox(const std::string& text, std::function<void()> onClosed) override;
    void ShowInstantError(const std::string& text, float seconds, float delay) override;

    void ShowOverlay(Overlay overlay, bool isShown) override;
    // GuiManager asks this before its own screens.
    EscapeKey OfferEscapeKey();    // to an overlay that shows
    void UnloadOverlays() override;

    void QuitApplication() override;
    void MoveToTitleScene() override;
    bool IsOnTitleScene() const override;
    bool RestartTitle() override;
    void CloseMainUi(std::string_view name) override;

    void OnGuildwarClosed() override;
    void OnGuildwarChange(const GuildwarStatusChange& change) override;
    void OnGuildwarSyncProblem() override;
    bool HasGuildwarEndedBattle() const override;

private:
    // Indexed by the Overlay value, so a new value needs a larger array.
    Ref<UiCtrl> _overlays[2];    // made once, then only shown and hidden
    LangType _overlayLanguage{};
};
