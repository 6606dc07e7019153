#pragma once
#include "Engine/Base/Value.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Tutorial/TutorialProgress.h"
#include "View/GUI/Tutorial/TutorialTask.h"

class Sfx;
class TutorialMainUi;

// Teaches the game: chooses the tutorial for the moment, leads the player from step to step, and has it saved. Whatever fails on
// the way, he can go on or skip it.
class TutorialManager : public Component, public EntityDataManager, public Fills<ITutorialManager> {
public:
    using Callback = std::function<void()>;
    static inline Ref<TutorialManager> Instance;
    static TutorialManager& Get() { return *Instance; }

    TutorialManager() : EntityDataManager(DataKeeper::TutorialManager) {}

    // ---- Which one ----

    void Initialize(bool testMode) override;
    bool IsTestMode() const override { return _isTestMode; }
    bool IsEndTutorial(int tutorialId) const override { return _progress.IsDone(tutorialId); }
    bool CanStartTutorial(TutorialCustomConditionType condition) const override;
    bool TryStartTutorial(TutorialCustomConditionType condition) override;
    bool TryStartTutorial(int tutorialId) override;
    bool CanStartGuildLobbyTutorial(TutorialCustomConditionType& condition) const override;
    void SetChapterNoForPlayIntro(int chapterNo) override { chapterNoForPlayIntro = chapterNo; }
    int chapterNoForPlayIntro = 0;

    // ---- The one that runs ----

    void StartTutorialTask(int tutorialId) override;
    bool HasActiveTutorial() const override { return _state != State::None; }
    bool IsNeedHidingTerritoryQuestNpcUi() const override;
    int GetCurrTaskId() const override;
    std::vector<Reward> GetGifts() const override { return _gifts; }
    std::string GetCurrStepName() const override { return _currStep ? _currStep->GetObject().name : std::string(); }
    bool HasTrick(TutorialTrickType trick) const override { return _currTask && _currTask->trick == trick; }
    void ClearTrick(TutorialTrickType trick) override;
    void ShowOrHideSkipBt(bool isShown) override;
    static bool CanSkip();    // the whole tutorial
    Ref<TutorialTask> GetCurrTask() const { return _currTask; }
    Ref<TutorialStep> GetCurrStep() const { return _currStep; }
    Ref<TutorialMainUi> GetMainUi() const { return _mainUi; }
    bool IsStepEntered() const { return _state == State::StepEntered; }
    bool IsStepEntering() const { return _state == State::StepEntering; }

    // ---- From step to step ----

    void DoNextStep() override { ExitStep(); }
    void ExitStep() { LeaveStep({}); }
    void StartTutorialStepManually(const std::string& name);
    void SkipAllConsecutiveTalkSteps();
    void HandleClickFullScreenCollider();
    void HandleClickHoleDimmer(bool isLongTouch);
    void HandleClickSkipBt();
    void OnTutorialButtonFound(const ButtonFindParam& found);
    void OnUiClose(UiId uiId) override;

    // ---- Saving ----

    void TrySendSaveTutorial(std::string_view cmd, DefaultParam& param) override;
    void SetWaitingRequest(int reqNo) override;
    void OnAfterNetResponse(int reqNo, std::string_view protocolId) override;
    int LoadSkippingTutorialId() const override;
    void SaveSkippingTutorialId(int tutorialId) override;

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

private:
    // Idle: between two steps, or the last one is over and the answer that saves the tutorial is still to come.
    enum class State { None, Idle, StepEntering, StepEntered, Finalizing };
    static constexpr int noRequest = -1;

    void Forget();
    void Start(const TutorialTaskDef& task);
    void SendStartingRequest(const Callback& onEnd);
    void Begin();
    void LoadTaskPrefab();
    void FinalizeTask();
    void ClearTask();

    void EnterStep(Ref<TutorialStep> step);
    void LeaveStep(const Callback& onEnd);
    void LeaveOrDefer();
    Ref<TutorialStep> GetNextStep(const TutorialStep& before) const;
    void OnSfxUnload(Sfx& sfx);
    static void PauseTimeIfBattlePlaying(bool isPaused);

    void SendSaveRequest(bool bySkipBt, const Callback& onEnd);
    void SendSave(int tutorialId, const Callback& onEnd);
    void EndSkipped(int tutorialId);
    void SkipAdditionalTutorial(int tutorialId);
    int GetSavedId(int tutorialId) const { return _isTestMode ? -1 : tutorialId; }

    bool _isTestMode = true;
    TutorialProgress _progress;

    State _state = State::None;
    Ref<TutorialMainUi> _mainUi;
    const TutorialTaskDef* _currTaskDef = nullptr;
    std::vector<Reward> _gifts;
    Ref<TutorialTask> _currTask;
    std::vector<Ref<TutorialStep>> _taskSteps;
    Ref<TutorialStep> _currStep;
    float _stepTime = 0;                     // seconds since it began
    int _waitingReqNo = noRequest;           // whose answer says that the tutorial is saved
    bool _waitResponseToExitStep = false;    // a touch has ended the step, and that answer is still to come
    bool _isSavingAnother = false;           // a tutorial that does not run
    FIELDS_ON(TutorialManager, Component)
};
