/*
 * Handles the buttons of the battle screen and keeps simulator, saved options and button looks in
 * step. A click on auto skill or speed flips the setting, saves it and then marks the button. The
 * tactical pause goes from its click through SwitchTacticalPause, which sets the buttons, to
 * SetTacticalPaused, which stops the clock and informs the scene and the action bars. Both must
 * agree with the scene's own paused flag, which is what each click reads to find the next state.
 */
#include "DB/I18N.h"
#include "DB/StageDef.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/Stage.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Option/BattleOption.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"
#include "View/GUI/Chat/ChatMainUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"

// ---- Which buttons there are ----

// The first two fights teach to touch the skills.
void BattleMainUi::ApplyFirstBattleRule()
{
    // The stage ids in which the auto skill button is taken away until the stage has been cleared
    // once.
    static constexpr int lessons[] = {10101, 10201};
    const StageDef* stage = Battle().GetStageDef();
    // The order of the tests matters: the null test comes before stage->id is read, and the world
    // manager is asked last, so it is asked only about the two stages in the list.
    if (!stage || !Battle().IsCutScenePermitted() || std::ranges::find(lessons, stage->id) == std::end(lessons)
        || ITutorialManager::Get().IsTestMode() || IWorldManager::Get().GetStage(stage->id)->clearCount != 0)
        return;
    // BattleOption is not written here, unlike in OnClickAutoSkillBt, so the player's saved choice
    // is not replaced by this lesson.
    Battle().SetAutoSkillMode(false);
    _autoSkillBt->Select(false);
    _autoSkillBt->SetActive(false);
}

// Looks at the stage's grade from before this battle, so reaching grade 3 now gives the button
// only next time. The old status may be null, and then only a lost tower stage qualifies.
bool BattleMainUi::HasSpeedButton() const
{
    constexpr int bestGrade = 3;
    const std::shared_ptr<const Stage>& before = Battle().GetBattleCtx().oldStageStatus;
    const StageDef* stage = Battle().GetStageDef();
    return (before && before->clearGrade == bestGrade) || (stage && stage->type == StageType::LostTower);
}

// ---- Buttons ----

void BattleMainUi::OnClickChatBt() { ChatMainUi::ToggleChatUi(); }

void BattleMainUi::OnClickAutoSkillBt()
{
    const bool isOn = !Battle().IsAutoSkillMode();
    Battle().SetAutoSkillMode(isOn);
    BattleOption::Get().autoSkill = isOn;
    BattleOption::Get().Save();
    _autoSkillBt->Select(isOn);
    // Skills already reserved for the allies would otherwise still be pending after the player has
    // switched to manual.
    if (!isOn)
        Battle().TurnOffAllySkillReservations();
}

void BattleMainUi::OnClickBattleSpeed()
{
    const bool isHigh = !BattleOption::Get().highSpeed;
    BattleOption::Get().highSpeed = isHigh;
    BattleOption::Get().Save();
    // Raised after the option is stored, so that listeners who read BattleOption find the new
    // value. This handler does not touch the clock itself.
    LogicEvents::onGameOptionModified();
    _battleSpeedBt->Select(isHigh);
}

void BattleMainUi::OnClickBattleStreakBt()
{
    // The box can outlive this screen, so the callback holds a Ref and tests it. The streak is
    // cleared on Ok in either case; only hiding the button needs the screen.
    talk::ShowBox(Tr("연속전투확인창_타이틀"), Tr("연속전투를_중단하시겠습니까?"), MsgBoxType::YesNo)
        ->SetResultCb([self = Ref<BattleMainUi>(this)](const UiResult& result) {
            if (result.btId != ButtonId::Ok)
                return;
            BattleStreakStatus::Clear();
            if (self)
                self->_battleStreakBt->SetActive(false);
        });
}

// ---- The view ----

void BattleMainUi::OnCameraViewModeChanged()
{
    const RoomCameraView* view = BattleSceneManager::GetCurrViewMode();
    // Without a current view the text falls back to the one for watching.
    const bool canControl = view && view->canControl;
    _viewModeSp->SetSpriteName(BattleSceneManager::GetViewModeSpriteName());
    _viewModeText->SetText(Tr(canControl ? "조작시점" : "관전시점"));
    // Off and on again, because switching on an object that is already active would change
    // nothing, and the hint should start anew at each change of view.
    _viewModeHelpGo->SetActive(false);
    _viewModeHelpGo->SetActive(true);
}

// ---- The tactical pause ----

void BattleMainUi::OnClickTacticalPauseBt()
{
    BattleSceneManager* scene = BattleSceneManager::Find();
    if (!scene || Battle().GetState() != BattleState::Combat)
        return;
    // The flicker answers the click even when an action zoom then keeps the pause from being
    // switched.
    _tacticalPauseBtClickFlicker->PlayForward();
    _tacticalPauseBtClickFlicker->ResetToBeginning();
    if (!scene->IsActionZoomActivated())
        SwitchTacticalPause(!scene->IsTacticalPaused());
}

// Others may decide a fight for a spot while the time stands still.
void BattleMainUi::LeaveLateTacticalPause()
{
    // OnClickTacticalPauseBt refuses to work outside Combat, so without this the player could not
    // get time moving again with the button.
    const BattleSceneManager* scene = BattleSceneManager::Find();
    if (scene && scene->IsTacticalPaused() && Battle().GetState() != BattleState::Combat)
        SwitchTacticalPause(false);
}

void BattleMainUi::SwitchTacticalPause(bool paused)
{
    _tacticModeCamDragUiRoot->SetActive(paused);
    SetTacticalPaused(paused);
    _tacticalPauseBt->Select(paused);
    _tacticalResetBt->SetActive(paused);
    // The view mode cannot be changed during the pause and comes back with the resume.
    _viewModeBt->SetButtonEnabled(!paused);
    GuiManager::Get().HideInstantError();
}

void BattleMainUi::OnClickTacticalResetBt()
{
    BattleSceneManager* scene = BattleSceneManager::Find();
    if (scene && scene->IsTacticalPaused())
        scene->ResetTacticalOperation();
}

void BattleMainUi::SetTacticalPaused(bool paused)
{
    // The three callers look at the scene's paused flag first, so each Pause here is matched by
    // one Resume.
    if (paused) {
        SfxManager::Get().UnloadAllFontMove();
        if (WorldSpaceUIDrawManager::Instance)
            WorldSpaceUIDrawManager::Get().HideAllCastingBars();
        TimeSystem::Get().Pause();
    } else {
        TimeSystem::Get().Resume();
    }
    _edgeDimmer->SetActive(paused);
    // Find() is not tested here because each caller has already found the scene. The action bars
    // come after this line, so a bar that asks the scene sees the new state.
    BattleSceneManager::Find()->SetTacticalPaused(paused);
    for (const Ref<ActionBarUi>& bar : _actionBarCtrls)
        bar->OnChangeTacticalPaused();
}

void BattleMainUi::OnSelectCharacterInTacticsMode(int slotIdx)
{
    for (int i = 0; i < int(_tacticModeCharFlashes.size()); i++)
        _tacticModeCharFlashes[size_t(i)]->SetActive(i == slotIdx);
}

void BattleMainUi::FlashSelectedPortrait()
{
    constexpr Color selectionFlashColor{1, 1, 1, 0.5f};
    // Turns the sine's range of -1 to 1 into 0 to 1. At time 0 the share is 0.5 and the alpha
    // 0.25, at 0.25 the alpha peaks at 0.5, and at 0.75 it is 0, so one unit of time is one full
    // pulse.
    const float share = 0.5f + 0.5f * std::sin(MathUtil::TWO_PI * BattleSceneManager::_tacticModeSelCharFlashingTime);
    for (const Ref<UISprite>& flash : _tacticModeCharFlashes)
        if (flash->GetObject().IsActiveSelf())
            flash->SetColor(Lerp({1, 1, 1, 0}, selectionFlashColor, share));
}
