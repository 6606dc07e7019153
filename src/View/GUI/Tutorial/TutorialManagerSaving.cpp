// How the server learns that a tutorial is done, and what is left of one that the player skips.
#include "DB/TutorialTaskDB.h"
#include "Engine/Data/Preferences.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/PlayerCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"
#include "View/GUI/Tutorial/TutorialMainUi.h"
#include "View/GUI/Tutorial/TutorialManager.h"

// ---- Along with a request of the game ----

void TutorialManager::TrySendSaveTutorial(std::string_view cmd, DefaultParam& param)
{
    // The id travels with the game's own request only if that is the command named by the running
    // tutorial. Special ids are not saved this way.
    if (!_currTask || !_currTaskDef || _currTaskDef->id >= TutorialProgress::specialIds || _currTask->_saveProtocolCmd != cmd)
        return;
    Require(!_currTask->_saved, "Tutorial Error");
    // In test mode this is -1 in place of the real id.
    param.saveTutorialId = GetSavedId(_currTaskDef->id);
}

void TutorialManager::SetWaitingRequest(int reqNo)
{
    // The request of SkipAdditionalTutorial must not replace the number that the running tutorial
    // waits for.
    if (!_isSavingAnother)
        _waitingReqNo = reqNo;
}

void TutorialManager::OnAfterNetResponse(int reqNo, std::string_view protocolId)
{
    if (reqNo != _waitingReqNo || !_currTask)
        return;
    QvDebug::Log(LogCat::Tutorial, Format("튜토리얼 저장 (id={0}, cmd={1})", _currTaskDef->id, protocolId));
    _waitingReqNo = noRequest;
    _currTask->_saved = true;
    SaveSkippingTutorialId(0);
    // Without a step the last one is already over and only this answer was missing. With a step, a
    // touch that LeaveOrDefer held back is carried out now; otherwise the step simply goes on, and
    // `_saved` lets LeaveStep finish later.
    if (!_currStep)
        FinalizeTask();
    else if (_waitResponseToExitStep)
        ExitStep();
}

// ---- By a request of its own ----

void TutorialManager::SendSaveRequest(bool bySkipBt, const Callback& onEnd)
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    const TutorialTask& task = *_currTask;
    const bool hasCommand = !task._saveProtocolCmd.empty();
    // Skipping saves whatever would have been saved in either way. Leaving a step saves only at
    // `_stepForManualSave`, and only without a command: with one, the game's own request carries
    // the id.
    const bool isDue = bySkipBt ? hasCommand || task._stepForManualSave : !hasCommand && task._stepForManualSave == _currStep;
    // With nothing to send `onEnd` runs at once, inside this call, so callers must be ready for
    // both immediate and late continuation.
    if (task._saved || !isDue || (battle && battle->GetBattleCtx().isDemoBattle))
        return onEnd();
    SendSave(_currTaskDef->id, onEnd);
}

// When it fails the step shows again, and the player repeats it.
void TutorialManager::SendSave(int tutorialId, const Callback& onEnd)
{
    // Remembers the step of the moment of sending. If the player has since skipped or moved on,
    // that step is not brought back.
    const auto showAgain = [this, step = _currStep] {
        _waitingReqNo = noRequest;
        _waitResponseToExitStep = false;
        if (step && _currStep == step)
            EnterStep(step);
    };
    const bool isSent = NetSend(
        NetTutorialSave(GetSavedId(tutorialId)), [onEnd](const DefaultResult&) { onEnd(); },
        [showAgain](const NetError& error) {
            // A request that is being sent again may still succeed, so the step stays hidden until
            // the outcome is final.
            if (!IsSentAgain(error))
                showAgain();
            return NetErrorResult::None;
        });
    if (!isSent)
        showAgain();
}

// ---- Skipping ----

// Without a server everybody may: there is no login that could end what was begun.
bool TutorialManager::CanSkip() { return DeveloperConfig::Get().misc.tutorialSkipBt || FrontInfo::_offlineTest(); }

// The tutorial would have had the player choose one.
static void TakeFirstGuardian()
{
    const Ref<PartySettingMainUi> screen{
        dynamic_cast<PartySettingMainUi*>(GuiManager::Get().FindUi(UiId::PartySettingMainUi).Get())};
    const IGuardianManager::Guardians guardians = IGuardianManager::Get().GetGuardianList();
    if (!screen || guardians.empty())
        return;
    const std::shared_ptr<Party> party = IPartyManager::Get().GetParty(screen->GetCurrPartyType());
    // A guardian that the player has already set is kept.
    if (party->guardianNo != 0)
        return;
    party->guardianNo = guardians.front()->charNo;
    screen->SetNeedRefresh();
}

void TutorialManager::HandleClickSkipBt()
{
    constexpr int guardianTutorial = 143;
    // A step that is still entering can't be skipped. Between steps it is possible, also while the
    // last answer is awaited.
    if (_state == State::StepEntering || !_currTask)
        return;
    const int id = _currTaskDef->id;
    if (id == guardianTutorial)
        TakeFirstGuardian();
    SendSaveRequest(true, [this, id] {
        // The tutorial may have ended by itself before the answer; the id is then -1 or that of
        // the next one, which must not be ended here.
        if (GetCurrTaskId() == id)
            EndSkipped(id);
    });
}

void TutorialManager::EndSkipped(int tutorialId)
{
    constexpr int summonTutorial = 107, itsSecondHalf = 109;
    FinalizeTask();
    LogicEvents::onTutorialSkip(tutorialId);
    // Skipping 109 also saves 107, but skipping 107 does not save 109.
    if (tutorialId == itsSecondHalf)
        SkipAdditionalTutorial(summonTutorial);
}

// The next one may run already: it waits for an answer of its own.
void TutorialManager::SkipAdditionalTutorial(int tutorialId)
{
    // The flag covers only the sending itself, during which the request number is handed to
    // SetWaitingRequest.
    _isSavingAnother = true;
    NetSend(NetTutorialSave(GetSavedId(tutorialId)));
    _isSavingAnother = false;
}

// ---- What this device has begun ----

static std::string GetStartedKey()
{
    // Account and server are part of the key, so each pair on this device remembers its own
    // tutorial.
    return Format("{0}.{1}.StartedTutorial", FrontInfo::accountName(), FrontInfo::activeServerLoc());
}

int TutorialManager::LoadSkippingTutorialId() const { return preferences::GetInt(GetStartedKey()); }
void TutorialManager::SaveSkippingTutorialId(int tutorialId) { preferences::SetInt(GetStartedKey(), tutorialId); }
