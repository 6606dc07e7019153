/*
 * Runs one tutorial at a time, from choosing it to clearing it away. Start closes what is in the
 * way, opens the tutorial screen and sends the reward request; its answer leads to Begin, which
 * loads the prefab and enters the first step. FinalizeTask ends a tutorial with tracking and
 * events, while ClearTask only drops it, as when the session ends or the reward request fails.
 * Answers may arrive late, so callbacks compare `_currTaskDef` or `_currStep` with what they were
 * sent for before they act.
 */
#include "View/GUI/Tutorial/TutorialManager.h"

#include "DB/TutorialRewardsDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPortal.h"
#include "Protocol/PlayerCommands.h"
#include "View/Effect/Sfx.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Tutorial/TutorialMainUi.h"
#include "View/GUI/Tutorial/TutorialUtil.h"

#include <algorithm>
#include <strings.h>

COMPONENT(TutorialManager)

// ---- Life ----

void TutorialManager::OnCreated()
{
    Instance = this;
    GuiManager::onUiClosed.Add<&TutorialManager::OnUiClose>(this);
    ContentReset::parts[ContentReset::Tutorials].Add<&TutorialManager::Forget>(this);
}

// The pause flag lives in TimeSystem and would outlast this component, leaving the game paused.
void TutorialManager::OnDestroyed() { PauseTimeIfBattlePlaying(false); }

void TutorialManager::Initialize(bool testMode)
{
    _isTestMode = testMode;
    Forget();
}

// The session is over, also in the middle of a step.
void TutorialManager::Forget()
{
    QvDebug::Log("TutorialManager.ResetContent()");
    _progress.Clear();
    ClearTask();
}

// Without a list nothing has changed.
void TutorialManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (!status->savedTutorials.empty())
        _progress.Read(status->savedTutorials);
}

void TutorialManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // A list that is present is read even when it is empty, unlike in OnPlayerStatus.
    if (changed.savedTutorials)
        _progress.Read(*changed.savedTutorials);
}

void TutorialManager::OnFrame()
{
    // Unscaled, so it also counts while the battle is paused. The cap makes a two-second hitch
    // count as 0.1, so a touch right after it is still too soon for HandleClickFullScreenCollider,
    // which wants 0.3.
    if (_currStep)
        _stepTime += std::min(0.1f, float(clocks.unscaledDelta));
}

// ---- Which one ----

bool TutorialManager::CanStartTutorial(TutorialCustomConditionType condition) const
{
    return !HasActiveTutorial() && _progress.Choose(condition, _isTestMode);
}

bool TutorialManager::TryStartTutorial(TutorialCustomConditionType condition)
{
    // True tells that a tutorial was chosen and handed to Start; a failed reward request can still
    // clear it afterwards.
    const TutorialTaskDef* task = HasActiveTutorial() ? nullptr : _progress.Choose(condition, _isTestMode);
    if (task)
        Start(*task);
    return task;
}

bool TutorialManager::TryStartTutorial(int tutorialId)
{
    // Test mode refuses a start by id here, while StartTutorialTask has neither this check nor the
    // one for finished tutorials.
    if (_isTestMode || HasActiveTutorial() || IsEndTutorial(tutorialId))
        return false;
    StartTutorialTask(tutorialId);
    return true;
}

bool TutorialManager::CanStartGuildLobbyTutorial(TutorialCustomConditionType& condition) const
{
    return TutorialUtil::CanStartGuildLobbyTutorial(condition);
}

// ---- Begin ----

void TutorialManager::StartTutorialTask(int tutorialId)
{
    const TutorialTaskDef* task = TutorialTaskDB::Get().FindDef(tutorialId);
    Require(task, "Cannot find the tutorial on the tutorialSettings: " + std::to_string(tutorialId));
    Start(*task);
}

void TutorialManager::Start(const TutorialTaskDef& task)
{
    QvDebug::Log(LogCat::Tutorial, "StartTutorialTask: " + std::to_string(task.id));
    // StartTutorialTask comes here without asking whether one runs, so the check can't be left to
    // the callers.
    if (HasActiveTutorial())
        return QvDebug::Warning(
            LogCat::Tutorial, "Cannot Start the tutorial while other tutorial is running: " + std::to_string(task.id));
    GuiManager& gui = GuiManager::Get();
    // Cancels the box only if its type allows that; one that wants a real answer stays open.
    if (const Ref<MsgBoxUi> box{dynamic_cast<MsgBoxUi*>(gui.FindCurrPopupUi(UiId::MsgBoxUi).Get())};
        box && box->HasType(MsgBoxType::AllowArbitraryCancel))
        box->DoCancel();
    if (const Ref<UiCtrl> chat = gui.FindUi(UiId::ChatMainUi))
        chat->Close();
    IHomeEventBroker::Get().RemoveAllEvents();

    // From here HasActiveTutorial is true, so no second tutorial can start while the reward
    // request is under way.
    _state = State::Idle;
    _waitingReqNo = noRequest;    // the login may have saved an earlier one
    // Points at the row itself, not at a copy: the row has to stay in place until ClearTask.
    _currTaskDef = &task;
    _mainUi = dynamic_cast<TutorialMainUi*>(gui.LoadSystemUi(UiId::TutorialMainUi).Get());
    gui.HideInstantError();
    SendStartingRequest([this, &task] {
        // By the time of the answer the session may be over or another tutorial may have started.
        // An existing `_currTask` means that this one has begun already, and its steps must not be
        // loaded twice.
        if (_currTaskDef == &task && !_currTask)
            Begin();
    });
}

// A tutorial that gives something gives it at its start, once.
void TutorialManager::SendStartingRequest(const Callback& onEnd)
{
    const int id = _currTaskDef->id;
    const TutorialRewardsDef* row = TutorialRewardsDB::Get().FindDef(id);
    const auto rewards = row && id < TutorialProgress::specialIds ? row->rewards() : std::vector<Reward>();
    // Set before the early return, so GetGifts also knows the rewards when no request goes out.
    _gifts = rewards;
    if (rewards.empty() || (id == _progress.GetStarted() && !_isTestMode))
        return onEnd();
    // Test mode names the rewards themselves, otherwise the id is enough.
    const bool isSent = NetSend(
        _isTestMode ? NetGetTutorialReward(rewards) : NetGetTutorialReward(id),
        [this, onEnd](const DefaultResult& reply) {
            _gifts = RewardUtil::ReadGiven(std::move(_gifts), reply);
            onEnd();
        },
        [this](const NetError& error) {
            // While the request is being sent again the tutorial stays and waits; after a final
            // failure it must not remain active, or it would block all later ones.
            if (!IsSentAgain(error))
                ClearTask();
            return NetErrorResult::None;
        });
    if (!isSent)
        ClearTask();
}

static std::string GetTrackingName(std::string_view event, int id)
{
    // Id 105 gives "Tutorial_Start_05" and id 143 gives "Tutorial_Start_43".
    const int number = id - 100;
    return Format(number <= 9 ? "Tutorial_{0}_0{1}" : "Tutorial_{0}_{1}", event, number);
}

void TutorialManager::Begin()
{
    LoadTaskPrefab();
    EnterStep(_taskSteps.front());
    // Entering a step can run on to the end of the tutorial before it returns. FinalizeTask has
    // then cleared the definition and reported the stop, and a start reported after that would
    // never be followed by its stop.
    if (!_currTaskDef)    // it is over already
        return;
    if (_currTaskDef->id < TutorialProgress::specialIds) {
        SaveSkippingTutorialId(_currTaskDef->id);
        IPortal::Get().SendCustomTracking(GetTrackingName("Start", _currTaskDef->id));
    }
    LogicEvents::onTutorialStartStop(true);
}

// One that is missing ends at once: nobody could touch anything below its screen.
void TutorialManager::LoadTaskPrefab()
{
    const std::string name = _currTaskDef->prefabName, path = "Tutorial/" + name;
    const Ref<Object> made =
        _mainUi && assets::Exists(path) ? QvUtil::InstantiatePrefab(path, _mainUi->GetStepsRoot(), true) : nullptr;
    _currTask = made ? made->Get<TutorialTask>() : nullptr;
    if (_currTask)
        for (Object* child : made->GetChildren())
            if (const Ref<TutorialStep> step = child->Get<TutorialStep>()) {
                // All steps begin switched off, and EnterStep switches on the one it needs. The
                // order of the children is the order of the steps, as GetNextStep goes by
                // position.
                child->SetActive(false);
                _taskSteps.push_back(step);
            }
    if (_taskSteps.empty()) {
        // Cleared before the error is raised, so that the screen closes and the state returns to
        // None.
        ClearTask();
        Require(false, "Cannot load the TutorialTask Prefab:" + name);
    }
    // A copy, so that ClearTrick can drop the trick for this run and leave the definition as it
    // is.
    _currTask->trick = _currTaskDef->trick;
    if (!_currTask->_saveProtocolCmd.empty() && _currTask->_stepForManualSave)
        QvDebug::Error("Tutorial Configuration Error. You cannot have two values 'saveProtocolCmd' and 'stepForManualSave' in "
                       "same time.");
    made->SetLayerDeep(_mainUi->GetObject().layer);
    made->Broadcast("UpdateResolutionAnchor");
    made->Broadcast("ResetAndUpdateAnchors");
}

// ---- End ----

void TutorialManager::FinalizeTask()
{
    _state = State::Finalizing;
    // This and the id are read first, because ClearTask empties both sources.
    const bool startsBattle = _currTask && _currTask->_saveProtocolCmd == RestUri2::EnterStage;
    const int id = GetCurrTaskId();
    QvDebug::Log(LogCat::Tutorial, Format("튜토리얼 완료 (id={0})", id));
    SaveSkippingTutorialId(0);
    // Comes before the events, so that whoever hears them finds no active tutorial and may start
    // the next.
    ClearTask();
    IPortal::Get().SendCustomTracking(GetTrackingName("End", id));
    LogicEvents::onTutorialStartStop(false);    // before the next one begins
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // Home is not told when the tutorial led into a stage, in test mode or in a demo battle.
    if (!startsBattle && !_isTestMode && !(battle && battle->GetBattleCtx().isDemoBattle))
        IHomeEventBroker::Get().OnTutorialEnd();
}

// Works at any stage, even with nothing loaded. It neither saves nor reports anything, and
// `_gifts` stays readable after the end.
void TutorialManager::ClearTask()
{
    // The member is emptied before Close, so a call that comes back during closing finds no screen
    // to close again.
    if (const Ref<TutorialMainUi> screen = std::exchange(_mainUi, nullptr))
        screen->Close();
    Sfx::onSfxDestroy.Remove<&TutorialManager::OnSfxUnload>(this);
    _currTask = nullptr;
    _currStep = nullptr;
    _currTaskDef = nullptr;
    _taskSteps.clear();
    _waitingReqNo = noRequest;
    _waitResponseToExitStep = false;
    _state = State::None;
    PauseTimeIfBattlePlaying(false);
}

void TutorialManager::PauseTimeIfBattlePlaying(bool isPaused)
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // Pausing needs a battle that has not gone past BattleFinished. Releasing needs no battle,
    // since the battle may have gone in the meantime.
    if (TimeSystem::Instance && (!isPaused || (battle && battle->GetState() <= BattleState::BattleFinished)))
        TimeSystem::Get()._pausedByTutorialSystem = isPaused;
}

// ---- What others ask ----

int TutorialManager::GetCurrTaskId() const { return _currTaskDef ? _currTaskDef->id : -1; }

bool TutorialManager::IsNeedHidingTerritoryQuestNpcUi() const
{
    // False until the prefab is loaded, so also while the reward request is under way.
    return HasActiveTutorial() && _currTask && !_currTask->_forceShowQuestNpcUi;
}

void TutorialManager::ClearTrick(TutorialTrickType trick)
{
    if (HasTrick(trick))
        _currTask->trick = TutorialTrickType::None;
}

void TutorialManager::ShowOrHideSkipBt(bool isShown)
{
    if (_mainUi)
        _mainUi->ShowOrHideSkipBt(isShown);
}
