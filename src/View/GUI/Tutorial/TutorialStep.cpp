/*
 * Plays a single tutorial step from its entry to its end. OnEnter first takes the player to the
 * right screen, and Show then puts up words, dimmers and the touch hole. OnFrame ends the step by
 * itself when its time is over or the awaited screen is gone, and OnExit clears the display.
 * TutorialManager holds the current step, so delayed callbacks compare themselves with it before
 * they act.
 */
#include "Engine/Scene/Clocks.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UIHoleDimmer.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Tutorial/TutorialMainUi.h"
#include "View/GUI/Tutorial/TutorialManager.h"
#include "View/GUI/Tutorial/TutorialTask.h"
#include "View/GUI/Tutorial/TutorialUtil.h"
#include "View/GUI/World/ChapterIntroMainUi.h"
#include "View/SceneManagers/NpcDialogManager.h"

#include <algorithm>

COMPONENT(TutorialStep)
COMPONENT(TutorialTask)

static TutorialManager& Tutorials() { return *TutorialManager::Instance; }

bool TutorialStep::TargetsPartyHero() const { return TutorialUtil::IsPartyHero(_holeTargetType); }

Ref<TutorialStep> TutorialStep::GetBranch() const
{
    // Stays empty until OnTutorialButtonFound has seen a matching condition, so it has to be asked
    // after the hole has found its target.
    return _branchCondMatches && Has(_branchActions, TutorialBranchActions::GoToStep) ? _branchStep : Ref<TutorialStep>();
}

void TutorialTask::ExitStep() { Tutorials().ExitStep(); }
void TutorialTask::StartTutorialStepManually(std::string name) { Tutorials().StartTutorialStepManually(name); }

// Walks the steps in order and marks each one that can be reached without passing the saving step.
// With A, B, C, saving at B and a branch from A to C, C is reached past B and so is the end: true.
// Without the branch the walk stops at B: false.
bool TutorialTask::CanEndUnsaved() const
{
    if (!_stepForManualSave)
        return false;
    const auto steps = GetObject().FindAllDown<TutorialStep>(true);
    std::vector<bool> isReached(steps.size() + 1);    // without having been saved; the last one is the end
    isReached[0] = true;
    for (size_t i = 0; i < steps.size(); i++) {
        if (!isReached[i] || steps[i] == _stepForManualSave)
            continue;
        isReached[i + 1] = true;
        // The branch counts whether or not its condition would match, since either way can happen
        // in play.
        if (const auto branch = std::ranges::find(steps, steps[i]->GetBranchStep()); branch != steps.end())
            isReached[size_t(branch - steps.begin())] = true;
    }
    return isReached.back();
}

// ---- Begin ----

void TutorialStep::OnEnter(std::function<void()> onComplete)
{
    QvDebug::Log(LogCat::Tutorial, "TutorialAction.OnEnter(" + GetObject().name + ")");
    _localTime = 0;
    SetEnabled(true);
    // Must come before DoShortcut, because it can replace the shortcut and its parameter.
    HandleSpecialFlags();
    // The way may include a scene load, so this runs later, when the step may be destroyed or no
    // longer current. In that case onComplete is not called.
    TutorialUtil::DoShortcut(_shortcutType, _shortcutParam, [self = Ref(this), onComplete = std::move(onComplete)] {
        if (!self || Tutorials().GetCurrStep() != self)    // the tutorial ended on the way
            return;
        self->Show();
        onComplete();
    });
}

void TutorialStep::HandleSpecialFlags()
{
    if (Has(_specialFlags, TutorialStepFlags::ShowQuestNpc))
        Tutorials().GetCurrTask()->_forceShowQuestNpcUi = true;
    if (Has(_specialFlags, TutorialStepFlags::PlayChapterIntro)) {
        _shortcutType = TutorialShortcutType::ChapterMap;
        // With chapter 3 as the highest one cleared, the map opens at "4". It is text because
        // DoShortcut parses its parameter.
        _shortcutParam = std::to_string(IWorldManager::Get().GetMaxClearedChapter() + 1);
    }
}

// Later lines undo what earlier ones have darkened.
void TutorialStep::Show()
{
    TutorialMainUi& screen = *Tutorials().GetMainUi();
    bool isDim = _waitTouch || IsNpcSay();
    if (IsNpcSay())
        screen.ShowNpcTalk(_npcType, _npcSay, _sayTargetType, _sayTarget);
    if (HasButtonHole() || TargetsPartyHero()) {
        // The last argument is false just for a step that waits for a touch and has a UIWidget as
        // its target.
        screen.ShowHoleDimmer(_holeTargetType, _holeTargetId, !(_waitTouch && _holeTargetType == ButtonFindType::UIWidget));
        isDim = false;
    }
    if (!_uiIdWaitClose.empty())
        screen.EnableTutorialColliders(false);
    if (const Ref<UIHoleDimmer> area = GetObject().FindDown<UIHoleDimmer>(true); area && !HasButtonHole()) {
        area->SetEnabled(false);    // it only says where
        screen.ShowHoleDimmerOnlyForHighlight(*area);
        isDim = false;
    }
    // Comes after the hole and the highlight, which have cleared isDim because they bring their
    // own dimmer.
    screen.ShowScreenDimmer(isDim);
    if (Has(_specialFlags, TutorialStepFlags::PlayChapterIntro))
        ChapterIntroMainUi::Show(Tutorials().chapterNoForPlayIntro, [self = Ref(this)] {
            // The intro can end after the tutorial has moved on; without this check it would end
            // somebody else's step.
            if (self && Tutorials().GetCurrStep() == self)
                Tutorials().ExitStep();
        });
}

// ---- End ----

void TutorialStep::OnFrame()
{
    // The time is asked first, so it also runs on while an awaited screen is checked.
    if (Tutorials().GetCurrStep().Get() != this || !(IsTimeOver() || IsAwaitedMissing()))
        return;
    SetEnabled(false);
    Tutorials().ExitStep();
}

// The time of a step in a battle is that of the fight.
bool TutorialStep::IsTimeOver()
{
    // A hole on anything but a UIWidget switches the time limit off; such a step waits for the
    // player.
    if (_waitTime <= 0 || (HasButtonHole() && _holeTargetType != ButtonFindType::UIWidget))
        return false;
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // Loading and the phases of a battle outside Combat halt the clock without resetting it.
    if (ISceneLoadingManager::Get().IsLoading() || (battle && battle->GetState() != BattleState::Combat))
        return false;
    // One frame counts for at most 0.1 seconds, so a hitch of 2 seconds cannot use up a short
    // step.
    _localTime += std::min(0.1f, float(clocks.gameDelta));
    if (_localTime <= _waitTime)
        return false;
    QvDebug::Log(LogCat::Tutorial, Format("TutorialStep timeout : ({0}/{1})", _localTime, _waitTime));
    return true;
}

bool TutorialStep::IsAwaitedMissing() const
{
    // Before the step is entered the player may still be on the way, and a screen that is not
    // there yet proves nothing.
    if (_uiIdWaitClose.empty() || !_skipIfUiNotEixsts || !Tutorials().IsStepEntered())
        return false;
    const GuiManager& gui = GuiManager::Get();
    const bool isTalking = _uiIdWaitClose == "NpcDialogUi" && NpcDialogManager::Get().IsDialogPlaying();
    return EnumName(gui.GetCurrMainUiId()) != _uiIdWaitClose && !gui.FindCurrPopupUi(_uiIdWaitClose) && !isTalking;
}

void TutorialStep::OnExit()
{
    QvDebug::Log(LogCat::Tutorial, "TutorialAction.OnExit(" + GetObject().name + ")");
    DisableUI();
    // Gives back the colliders that Show has switched off under the same condition; the two must
    // stay paired.
    if (!_uiIdWaitClose.empty())
        Tutorials().GetMainUi()->EnableTutorialColliders(true);
}

void TutorialStep::DisableUI()
{
    TutorialMainUi& screen = *Tutorials().GetMainUi();
    screen.HideNpcTalk();
    screen.HideHoleDimmer();
    screen.ShowScreenDimmer(false);
}

// ---- Branches ----

void TutorialStep::OnTutorialButtonFound(const ButtonFindParam& found)
{
    if (Has(_branchConditions, TutorialBranchConditions::HeroLvMax)) {
        const std::shared_ptr<Character> hero = TutorialUtil::FindHero(found.findType, found.id);
        // Matches add up with |=, so one fulfilled condition is enough. Equal levels count as the
        // maximum, and a hero who is not found does not match.
        _branchCondMatches |= hero && hero->lv >= IPlayerManager::Get().GetPlayerData().lv;
    }
    if (Has(_branchConditions, TutorialBranchConditions::ButtonDisabled) && found.findType == ButtonFindType::ButtonId
        && found.collider2D) {
        const Ref<UISmartButton> button = found.collider2D->GetObject().Get<UISmartButton>();
        _branchCondMatches |= button && !button->IsButtonEnabled();
    }
}
