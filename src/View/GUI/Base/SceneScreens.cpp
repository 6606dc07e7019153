/*
 * Carries out what scenes ask of the screens, mostly by handing the call to GuiManager. Its own
 * part is choosing how to push when scenes change and keeping hold of the one loading screen.
 * ShowLoadingUi, SetLoadingProgress and HideLoadingUi share that screen through _loadingUi.
 */
#include "View/GUI/Base/SceneScreens.h"

#include "DB/LoadingScreenDB.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/LoadingUi.h"

// Doesn't check for null: GuiManager must exist before a scene calls in here.
static GuiManager& Gui() { return *GuiManager::Instance; }

EscapeKey SceneScreens::HandleEscapeKey(bool byDashboard) { return Gui().HandleEscapeKey(byDashboard); }
bool SceneScreens::OnF5Key() { return Gui().OnF5Key(); }
void SceneScreens::CloseAll() { Gui().CloseAll(); }
void SceneScreens::PopUi() { Gui().PopUi(); }
void SceneScreens::CloseStackedUis(SceneId sceneId) { Gui().CloseStackedUis(sceneId); }

void SceneScreens::ShowExceptionMsgBox(LogType type, const std::string& msg, const std::string& stackTrace)
{
    Gui().ShowExceptionMsgBox(type, msg, stackTrace);
}

void SceneScreens::LoadMainUi(UiId uiId, SceneId sceneId)
{
    // Without a current main screen there is nothing to hide, so no frame is pushed.
    const UiPush push = Gui().GetCurrMainUi() ? UiPush::Push : UiPush::None;
    if (const Ref<UiCtrl> ui = Gui().LoadMainUi(uiId, {}, push))
        ui->_sceneIdForMainUi = sceneId;
}

void SceneScreens::CloseMainUi() { Gui().CloseUi(Gui().GetCurrMainUi()); }

void SceneScreens::OnSceneLoadingStart(ScenePush push)
{
    // Without a push there is no way back, so the hidden screens are closed; with one, the open
    // screens are put away for the return.
    if (push == ScenePush::None)
        Gui().CloseStackedUis(SceneId::None);
    else if (push == ScenePush::Push)
        Gui().PushUi(UiPush::Push);
}

void SceneScreens::RefreshStaticUis()
{
    // Refreshing one screen may destroy another that was already found, hence the check.
    for (const Ref<UiCtrl>& ui : UiCtrl::rootUiCtrl->GetObject().FindAllDown<UiCtrl>(true))
        if (ui)
            ui->Refresh(-1);
    UiCtrl::rootUiCtrl->RefreshUiLabels();
}

void SceneScreens::LockUserInput(bool isLocked)
{
    if (isLocked)
        Gui().LockUserInput(UserInputLockReason::SceneLoading);
    else
        Gui().UnlockUserInput(UserInputLockReason::SceneLoading);
}

// ---- Between scenes ----

void SceneScreens::ShowLoadingUi(const LoadingScreenDef& def)
{
    static constexpr UiId screens[] = {UiId::LoadingUi, UiId::LoadingHeroUi};    // by uiType
    // The old loading screen goes first, even if uiType has no entry in the table; then none is
    // shown and SetLoadingProgress does nothing.
    HideLoadingUi();
    if (def.uiType >= 0 && def.uiType < int(std::size(screens)))
        _loadingUi = dynamic_cast<LoadingUi*>(Gui().LoadStaticUi(screens[def.uiType], LoadingUiParam{.candiDef = &def}).Get());
}

void SceneScreens::SetLoadingProgress(float progress)
{
    if (_loadingUi)
        _loadingUi->SetProgress(progress);
}

void SceneScreens::HideLoadingUi()
{
    if (_loadingUi)
        _loadingUi->Close();
    _loadingUi = nullptr;
}
