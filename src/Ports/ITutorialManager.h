#pragma once
#include "Entity/Reward.h"
#include "Framework/Port.h"

#include <string>
#include <string_view>

enum class TutorialCustomConditionType : int;
enum class TutorialTrickType : int;
enum class UiId : int;
struct DefaultParam;

// What requests, the session, screens and the scenarios of battles ask of the tutorials.
class ITutorialManager : public Port<ITutorialManager> {
public:
    virtual ~ITutorialManager() = default;

    virtual void Initialize(bool /*testMode*/) {}    // at each login; in test mode none starts by itself
    virtual bool HasActiveTutorial() const { return false; }
    virtual bool IsTestMode() const { return false; }
    virtual bool IsEndTutorial(int /*tutorialId*/) const { return false; }
    virtual bool IsNeedHidingTerritoryQuestNpcUi() const { return false; }    // its quests would be in the way
    virtual void ShowOrHideSkipBt(bool /*isShown*/) {}                        // of the tutorial that runs

    virtual bool CanStartTutorial(TutorialCustomConditionType) const { return false; }
    // Chooses the next one for the situation and starts it; false when none fits.
    virtual bool TryStartTutorial(TutorialCustomConditionType) { return false; }
    virtual bool TryStartTutorial(int /*tutorialId*/) { return false; }    // unless one runs, or this one is done
    virtual void SetChapterNoForPlayIntro(int /*chapterNo*/) {}            // the tutorial NeedNewChapterIntro is to show it
    // Whether a popup over one of the guild's screens has made room for its tutorial, and for which.
    virtual bool CanStartGuildLobbyTutorial(TutorialCustomConditionType& /*found*/) const { return false; }
    virtual void OnUiClose(UiId) {}                                // besides what GuiManager::onUiClosed tells
    virtual void StartTutorialTask(int /*tutorialId*/) {}          // throws for an unknown one
    virtual int GetCurrTaskId() const { return -1; }               // -1: no tutorial runs
    virtual std::vector<Reward> GetGifts() const { return {}; }    // that the running one gave at its start
    virtual std::string GetCurrStepName() const { return {}; }
    virtual bool HasTrick(TutorialTrickType) const { return false; }    // what the present step wants screens to pretend
    virtual void ClearTrick(TutorialTrickType) {}
    virtual void DoNextStep() {}

    // A step that is saved with this command writes its id into the request.
    virtual void TrySendSaveTutorial(std::string_view /*cmd*/, DefaultParam&) {}
    virtual void SetWaitingRequest(int /*reqNo*/) {}    // its reply confirms the save
    virtual void OnAfterNetResponse(int /*reqNo*/, std::string_view /*protocolId*/) {}

    // A tutorial that was begun but not saved when the client ended; 0: none.
    virtual int LoadSkippingTutorialId() const { return 0; }
    virtual void SaveSkippingTutorialId(int /*tutorialId*/) {}
};
