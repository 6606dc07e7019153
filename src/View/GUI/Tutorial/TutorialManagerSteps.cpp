// From step to step.
#include "DB/TutorialTaskDB.h"
#include "Framework/Log/QvDebug.h"
#include "View/Effect/Sfx.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Tutorial/TutorialMainUi.h"
#include "View/GUI/Tutorial/TutorialManager.h"

#include <algorithm>
#include <strings.h>

void TutorialManager::EnterStep(Ref<TutorialStep> step)
{
    // Until OnEnter calls back, full-screen touches and the skip button are ignored.
    _state = State::StepEntering;
    _stepTime = 0;
    _currStep = step;
    step->SetActive(true);
    // Only a step that waits for a touch stops the battle; others need it to run on.
    if (step->NeedTouch())
        PauseTimeIfBattlePlaying(true);
    step->OnEnter([this, step] {
        // The callback may come after the step was left or the tutorial cleared, and must not mark
        // another step as entered.
        if (_currStep != step)
            return;
        _state = State::StepEntered;
        Sfx::onSfxDestroy.Remove<&TutorialManager::OnSfxUnload>(this);    // a step may show again
        if (!step->GetAwaited().empty())
            Sfx::onSfxDestroy.Add<&TutorialManager::OnSfxUnload>(this);
    });
}

// Hides the step, saves if this is the step for it, then enters the next or ends the tutorial.
// `_currStep` stays set until the save is answered, so that SendSave can show the step again on
// failure.
void TutorialManager::LeaveStep(const Callback& onEnd)
{
    const Ref<TutorialStep> step = _currStep;
    // With no step there is nothing to leave, but the caller's continuation still runs.
    if (!step) {
        if (onEnd)
            onEnd();
        return;
    }
    _mainUi->HideHoleDimmer();
    step->SetActive(false);
    SendSaveRequest(false, [this, step, onEnd] {
        if (_currStep != step)    // the tutorial was skipped meanwhile
            return;
        const Ref<TutorialStep> next = GetNextStep(*step);
        Sfx::onSfxDestroy.Remove<&TutorialManager::OnSfxUnload>(this);
        step->OnExit();
        _currStep = nullptr;
        _waitResponseToExitStep = false;    // that was meant for this step
        _state = State::Idle;
        PauseTimeIfBattlePlaying(false);
        // After the last step, a tutorial with a command that is not yet saved stays in Idle
        // without a step; OnAfterNetResponse finalizes it.
        if (next)
            EnterStep(next);
        else if (_currTask->_saveProtocolCmd.empty() || _currTask->_saved)
            FinalizeTask();
        // Runs after the next step was entered, which lets SkipAllConsecutiveTalkSteps look at
        // that one.
        if (onEnd)
            onEnd();
    });
}

Ref<TutorialStep> TutorialManager::GetNextStep(const TutorialStep& before) const
{
    // A branch wins over the order in the prefab. Otherwise the second of three steps leads to the
    // third, and the third to null.
    if (const Ref<TutorialStep> branch = before.GetBranch())
        return branch;
    const auto at = std::ranges::find(_taskSteps, &before, [](const Ref<TutorialStep>& step) { return step.Get(); });
    return at == _taskSteps.end() || at + 1 == _taskSteps.end() ? nullptr : at[1];
}

void TutorialManager::StartTutorialStepManually(const std::string& name)
{
    if (_currStep) {
        talk::ShowSystemBox("Tutorial Error", "StartTutorialStepManually() - Active Step Already Exists.");
        return;
    }
    // Upper and lower case don't matter, and an unknown name starts nothing.
    const auto found = std::ranges::find_if(
        _taskSteps, [&](const Ref<TutorialStep>& step) { return strcasecmp(step->GetObject().name.c_str(), name.c_str()) == 0; });
    if (found != _taskSteps.end())
        EnterStep(*found);
}

void TutorialManager::SkipAllConsecutiveTalkSteps()
{
    // Calls itself after each step left: with talk, talk, touch it leaves two steps and stops at
    // the third.
    if (_currStep && _currStep->CanSkipNpcSay())
        LeaveStep([this, task = _currTask] {
            if (_currTask == task)    // the next tutorial is read from its beginning
                SkipAllConsecutiveTalkSteps();
        });
}

// ---- Touches ----

void TutorialManager::HandleClickFullScreenCollider()
{
    constexpr float tooSoon = 0.3f;    // seconds: that touch was meant for the step before
    if (_state == State::StepEntering || !_currStep || _stepTime < tooSoon)
        return;
    // Where a button hole is shown, the touch has to come through HandleClickHoleDimmer. A hole
    // over a UIWidget is the exception: there a touch anywhere will do.
    const bool isForHole = _currStep->HasButtonHole() && _currStep->GetHoleTargetType() != ButtonFindType::UIWidget;
    if (!isForHole && !_currStep->TargetsPartyHero() && _currStep->NeedTouch())
        LeaveOrDefer();
}

void TutorialManager::HandleClickHoleDimmer(bool isLongTouch)
{
    // A short touch does not end a step that asks for a long one.
    if (_currStep && (isLongTouch || !_currStep->UsesLongTouch()))
        LeaveOrDefer();
}

void TutorialManager::LeaveOrDefer()
{
    // While the saving answer is awaited the touch is only noted, and OnAfterNetResponse then
    // leaves the step.
    if (_waitingReqNo == noRequest)
        ExitStep();
    else
        _waitResponseToExitStep = true;
}

void TutorialManager::OnTutorialButtonFound(const ButtonFindParam& found)
{
    if (_currStep)
        _currStep->OnTutorialButtonFound(found);
}

// ---- What a step waits for ----

void TutorialManager::OnUiClose(UiId uiId)
{
    // The awaited name must equal the enum name of the closed screen exactly.
    if (_currStep && _currStep->GetAwaited() == EnumName(uiId) && !_currStep->GetAwaited().empty())
        ExitStep();
}

void TutorialManager::OnSfxUnload(Sfx& sfx)
{
    const std::string awaited = _currStep ? _currStep->GetAwaited() : "";
    // The id must match in full, the object's name only in part. An empty text is found in every
    // name, so without the first check any effect would end the step.
    if (!awaited.empty() && (sfx.m_sfxId == awaited || sfx.GetObject().name.find(awaited) != std::string::npos))
        ExitStep();
}
