/*
 * Hides and shows the battle's interface for several parties at once, and starts and ends dialogs.
 * Each party sets its own bit in _uiHideReasons through ShowHideUI, and ApplyUiVisibility turns
 * the bits into the HUD's visibility. Hiding also brings the battle to normal speed, and showing
 * restores the speed the player chose.
 */
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Common/Layers.h"
#include "Ports/IDashboard.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/CharacterCirclesRenderer.h"
#include "View/Battle/IBattleDialog.h"
#include "View/Battle/IBattleHud.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/GuiManager.h"

// Several parties want the interface out of the way for a while. It shows again when the last of them is done.
void BattleSceneManager::ShowHideUI(bool show, BattleUiHideReasons reason)
{
    if (!GuiManager::Instance)
        return;
    // Comes before the check below, so a request to show ends the dialog even if its reason was
    // never set.
    if (show)
        TerminateDialog(false);
    // A reason must be set to be removed and unset to be added. Reasons are bits and not counters,
    // so one party cannot hide twice.
    if (Has(_uiHideReasons, reason) != show)
        return QvDebug::Log(Format("ShowHideUi(true) - {0}{1}", reason,
            show ? "Fail to remove flag while the flag not Exists." : "Fail to set flag while the flag Has Already Set."));
    // With two reasons set, removing one leaves the other's bit in place.
    _uiHideReasons = show ? _uiHideReasons & ~reason : _uiHideReasons | reason;

    ApplyUiVisibility();
    IBattleOverlays::Get().ShowNameplates(show);
    IDashboard::Get().Apply(
        {.layout = show ? DashboardLayoutType::BattleScene : DashboardLayoutType::Talk, .backFrameType = DashboardOpacity::Hide});
    if (show) {
        ApplyBattleOption();
    } else {
        TimeSystem::Get().SetBattleSpeedNormal();
        if (const Ref<UiCtrl> box = GuiManager::Get().FindCurrPopupUi(UiId::MsgBoxUi))
            GuiManager::Get().CloseUi(box);
    }
    if (_circlesRenderer)
        _circlesRenderer->_renderLevel = show ? CharacterCirclesRenderer::Level::All : CharacterCirclesRenderer::Level::Shadow;
    // Pooled effects and those already being destroyed are left alone.
    for (const Ref<Sfx>& sfx : SfxManager::Get().GetSfxes())
        if (sfx && !sfx->pool && sfx->GetState() < Sfx::State::Destroyed && sfx->GetObject().layer == Layers::UI)
            sfx->SetVisible(show);
}

// Results and other screens may have taken the HUD's place by now.
void BattleSceneManager::ApplyUiVisibility()
{
    if (GuiManager::Get().GetCurrMainUiId() != UiId::BattleMainUi)
        return;
    GuiManager::Get().GetCurrMainUi()->SetActive(IsBattleUiShowing());
    if (!IsBattleUiShowing())
        IBattleOverlays::Get().ShowNameplates(false);
}

void BattleSceneManager::StartDialog(const ScenarioTalk& talk, std::function<void()> onEnd)
{
    // The focus moves the camera too, so it is stopped before the dialog gets the room camera's
    // original place, which OnInit recorded.
    DropSkillFocus();
    IBattleDialog::Get().SetCameraOrigPos(_roomCamOrigPos, _roomCamOrigRot, _roomCamOrigNearClip);
    IBattleDialog::Get().StartSay(talk, std::move(onEnd));
}

void BattleSceneManager::TerminateDialog(bool keepDialogUiActivated)
{
    IBattleDialog::Get().TerminateDialog(keepDialogUiActivated);
}
