/*
 * Turns requests from the network side into boxes, overlays and scene changes. Boxes go through
 * GuiManager, and their results come back as plain callbacks. The two overlays are kept here
 * between calls, while guild war news is handed to the scene that is running. Nothing here works
 * before GuiManager has its instance, apart from the calls that go straight to the ports or to the
 * scene.
 */
#include "View/GUI/Base/NetScreens.h"

#include "DB/I18N.h"
#include "Ports/IGuildwarScene.h"
#include "Ports/IMainFrame.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ITitleScreen.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/SceneManagers/SceneManager.h"

#include <ranges>

static GuiManager& Gui() { return *GuiManager::Instance; }

// ---- Boxes ----

INetScreens::CloseBox NetScreens::ShowSystemMsgBox(MsgBox box)
{
    const Ref<MsgBoxUi> ui = Gui().ShowSystemMsgBox(box.title, box.text, box.type, std::move(box.labels));
    // Callers get a function they can call in either case; without a box it does nothing.
    if (!ui)
        return [] {};
    ui->SetAutoRetry(box.autoRetry);
    if (box.onClosed)
        ui->SetResultCb([onClosed = std::move(box.onClosed), isOkUnanswered = box.isOkUnanswered](const UiResult& result) {
            // A box can also close without an answer, for example with its screen. The caller then
            // gets the default it chose in isOkUnanswered, not a button id that nobody pressed.
            const auto* const answered = dynamic_cast<const MsgBoxUi*>(result.uiCtrl.Get());
            onClosed(answered && answered->IsAnswered() ? result.btId == ButtonId::Ok : isOkUnanswered);
        });
    // The reference is tested again when the closer runs, because the box may be gone by then.
    return [ui] {
        if (ui)
            ui->DoCancel();
    };
}

void NetScreens::ShowExceptionMsgBox(const std::string& text, std::function<void()> onClosed)
{
    const Ref<ExceptionMsgBoxUi> ui = Gui().ShowExceptionMsgBox(LogType::Exception, text, "");
    if (ui && onClosed)
        ui->SetResultCb(std::move(onClosed));
}

void NetScreens::ShowInstantError(const std::string& text, float seconds, float delay)
{
    Gui().ShowInstantError(text, seconds, false, delay);
}

// ---- Overlays ----

void NetScreens::ShowOverlay(Overlay overlay, bool isShown)
{
    // This is a reference to the slot itself, so when UnloadOverlays empties the slots, the lines
    // below see null and load the overlay anew.
    Ref<UiCtrl>& ui = _overlays[int(overlay)];
    // The exchange stores the current language while comparing it with the former one, so a change
    // is noticed once. Hiding skips the test.
    if (isShown && I18N::CurrentLang() != std::exchange(_overlayLanguage, I18N::CurrentLang()))
        UnloadOverlays();    // their texts are in the language before
    if (ui && ui->GetUiState() == UiState::WillDestroy)
        ui = nullptr;    // closed in this very frame
    // Made only when it must show; hiding one that was never made does nothing.
    if (!ui && isShown)
        ui = Gui().LoadSystemUi(overlay == Overlay::Waiting ? UiId::WaitingUi : UiId::ConnectingUi);
    if (ui)
        ui->SetActive(isShown);
}

EscapeKey NetScreens::OfferEscapeKey()
{
    // Connecting is asked before Waiting, and the first one on show gives the final answer, even
    // if that is Pass.
    for (const Overlay overlay : {Overlay::Connecting, Overlay::Waiting})
        if (const Ref<UiCtrl>& ui = _overlays[int(overlay)]; ui && ui->IsShown())
            return ui->OnEscapeKey();
    return EscapeKey::Pass;
}

void NetScreens::UnloadOverlays()
{
    // Each slot is emptied before its overlay closes, so no slot refers to a closing screen.
    for (Ref<UiCtrl>& ui : _overlays)
        Gui().CloseUi(std::exchange(ui, nullptr));
}

// ---- Scenes ----

void NetScreens::QuitApplication() { IMainFrame::Get().QuitApplication(); }
void NetScreens::MoveToTitleScene() { IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle); }
bool NetScreens::IsOnTitleScene() const { return SceneNames::IsTitle(ISceneLoadingManager::Get().GetLoadedSceneName()); }
bool NetScreens::RestartTitle() { return ITitleScreen::Get().ReInitialize(); }

void NetScreens::CloseMainUi(std::string_view name)
{
    const Ref<UiCtrl> ui = Gui().GetCurrMainUi();
    // The name must match that of the enum value. A late request for a screen that has since been
    // replaced is thus ignored.
    if (!ui || EnumName(ui->uiId) != name)
        return;
    // Popups close from the last to the first and before their main screen. The list is copied
    // because closing may change it.
    for (const Ref<UiCtrl>& popup : std::vector(Gui().GetPopupUis()) | std::views::reverse)
        if (popup && popup->uiId != UiId::SystemMsgBoxUi)    // that one is not the screen's
            popup->Close();
    ui->Close();
}

// ---- The guild war ----

static IGuildwarScene& GuildwarScene_()
{
    // Stands in when the running scene is not a guild war scene, so the four calls below need no
    // test of their own. It answers with the default behaviour of the interface class.
    static IGuildwarScene none;
    auto* scene = dynamic_cast<IGuildwarScene*>(SceneManager::Instance.Get());
    return scene ? *scene : none;
}

void NetScreens::OnGuildwarClosed() { GuildwarScene_().OnGuildwarClosed(); }
void NetScreens::OnGuildwarChange(const GuildwarStatusChange& change) { GuildwarScene_().OnGuildwarChange(change); }
void NetScreens::OnGuildwarSyncProblem() { GuildwarScene_().OnGuildwarSyncProblem(); }
bool NetScreens::HasGuildwarEndedBattle() const { return GuildwarScene_().HasGuildwarEndedBattle(); }
