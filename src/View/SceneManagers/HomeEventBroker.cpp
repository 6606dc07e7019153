/*
 * Shows reserved events one at a time, in the order of their ids, and fits tutorials in between.
 * ReserveEvent only stores; net replies, scene loads and closing screens lead to
 * StartTryFetchEvent, which asks CheckBlockingCondition and either lets TryFetchEvent start
 * something or sets _isTryingNext so that OnFrame asks again. When the popup of an event closes,
 * OnEventUiClosed starts the same waiting, and screens opened in the meantime go into _waitUiIds
 * and must close first. The Broker input lock is held during such waits, except where the player
 * has to act.
 */
#include "View/SceneManagers/HomeEventBroker.h"

#include "DB/TutorialTaskDB.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Session/ContentReset.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Net/NetManager.h"
#include "Net/RestUri2.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/SceneManagers/NpcDialogManager.h"
#include "View/SceneManagers/SceneManager.h"

#include <algorithm>
#include <utility>

COMPONENT(HomeEventBroker)

static GuiManager& Gui() { return *GuiManager::Instance; }
static Ref<MsgBoxUi> FindMsgBox() { return static_cast<MsgBoxUi*>(Gui().FindCurrPopupUi(UiId::MsgBoxUi).Get()); }

void HomeEventBroker::OnCreated()
{
    Instance = this;
    Fill(this);
    NetManager::onAfterNetResponse.Add<&HomeEventBroker::OnAfterNetResponse>(this);
    GuiManager::onUiLoaded.Add<&HomeEventBroker::OnUiLoaded>(this);
    GuiManager::onUiClosed.Add<&HomeEventBroker::OnUiClosed>(this);
    ContentReset::parts[ContentReset::Notices].Add<&HomeEventBroker::ForgetSession>(this);
}

void HomeEventBroker::OnDestroyed() { Fill(nullptr); }

// What waits is for nobody else, and the title needs its touches.
void HomeEventBroker::ForgetSession()
{
    // RemoveAllEvents leaves the reserved tutorial alone, so it is dropped here.
    _reservedTutorial = {};
    RemoveAllEvents();
}

// ---- The queue ----

void HomeEventBroker::ReserveEvent(HomeEventId eventId, UiId uiId, UiParamPtr uiParam, std::function<void()> onExec)
{
    // While a tutorial runs the event is dropped, not put off. An id that already waits is
    // replaced, so it waits only once.
    if (!ITutorialManager::Get().HasActiveTutorial())
        _homeEventQeueue[eventId] = {uiId, std::move(uiParam), std::move(onExec)};
}

void HomeEventBroker::RemoveAllEvents()
{
    // Emptied before Close, so that OnEventUiClosed finds no event and does not start waiting for
    // the next.
    if (const Ref<UiCtrl> ui = std::exchange(_currEventUi, nullptr))
        ui->Close();
    _homeEventQeueue.clear();
    _isTryingNext = _watchExtraUiLoad = false;
    _waitUiIds.clear();
    Gui().UnlockUserInput(UserInputLockReason::Broker);
}

// ---- When ----

HomeEventBroker::EventBlockReason HomeEventBroker::CheckBlockingCondition() const
{
    using enum EventBlockReason;
    const ISceneLoadingManager& flow = ISceneLoadingManager::Get();
    const SceneId scene = flow.GetCurrSceneId();
    const UiId mainUi = Gui().GetCurrMainUiId();
    const auto isMsgBoxOpen = [] {
        // A box that may be cancelled freely does not block; OpenEventUi cancels it.
        const Ref<MsgBoxUi> box = FindMsgBox();
        return (box && !box->HasType(MsgBoxType::AllowArbitraryCancel)) || Gui().FindUi(UiId::RewardPopupUi);
    };
    const auto isBusy = [](UiId uiId) {
        const Ref<UiCtrl> ui = Gui().FindUi(uiId);
        const auto* busy = dynamic_cast<const IBusyScreen*>(ui.Get());
        return busy && busy->IsBusy();
    };
    // The first reason that holds is returned, and StartTryFetchEvent treats reasons differently,
    // so the order counts: a box over the battle result gives MsgBoxRunning and holds back even a
    // new level.
    if (ITutorialManager::Get().HasActiveTutorial())
        return TutorialRunning;
    if (!_waitUiIds.empty())
        return SpecificUiRunning;
    if (scene == SceneId::TitleSceneDev || scene == SceneId::TitleSceneLive)
        return NotProperScene;
    if (_tickOnNetResponse == clocks.frame)
        return NeedMoreTick;
    if (flow.IsLoading())
        return SceneLoading;
    if (IBattleSimulator_::Instance && !IBattleSimulator_::Get().HasGotExitProtocol())
        return BattleExitProtocolGoing;
    if (SceneManager::Instance && SceneManager::Get().IsPlayingEnding())
        return BattleEndingCutScene;
    if (isBusy(UiId::BattleSweepResultPopupUi))
        return RushResultAnimating;
    if (isBusy(UiId::BattleResultMainUi))
        return BattleResultAnimating;
    if (isMsgBoxOpen())
        return MsgBoxRunning;
    if (mainUi == UiId::SummonProgressUi)
        return SummonCutScene;
    // Asked last: events for a new level and new contents may still come over these screens, but
    // only once nothing above holds.
    if (mainUi == UiId::BattleSweepResultPopupUi || mainUi == UiId::BattleResultMainUi)
        return BattleResultUiRunning;
    return None;
}

void HomeEventBroker::OnFrame()
{
    if (!_isTryingNext)
        return;
    // The player has to be able to close these screens himself, so touches are let through while
    // one is open.
    if (std::ranges::any_of(_waitUiIds, [](UiId uiId) { return bool(Gui().FindUi(uiId)); }))
        return Gui().UnlockUserInput(UserInputLockReason::Broker);
    _waitUiIds.clear();
    _watchExtraUiLoad = false;
    StartTryFetchEvent();
}

// Touches are for the greeting that comes next, unless a box must be answered, a battle fought or its result seen before.
void HomeEventBroker::StartTryFetchEvent()
{
    using enum EventBlockReason;
    const EventBlockReason reason = CheckBlockingCondition();
    // After None, BattleResultUiRunning or TutorialRunning the asking ends here; after the other
    // reasons OnFrame asks again.
    _isTryingNext = reason != None && reason != BattleResultUiRunning && reason != TutorialRunning;
    if (_isTryingNext && reason != MsgBoxRunning && reason != BattleExitProtocolGoing && reason != BattleResultAnimating)
        return Gui().LockUserInput(UserInputLockReason::Broker);
    if (!_isTryingNext) {
        _watchExtraUiLoad = false;    // what opens from now on is the player's own
        TryFetchEvent(reason == BattleResultUiRunning);
    }
    Gui().UnlockUserInput(UserInputLockReason::Broker);
}

// ---- Which ----

// Tutorials have their place in the middle. Over the result of a battle only a new level and new contents are shown.
void HomeEventBroker::TryFetchEvent(bool isBattleResultRunning)
{
    // Starts at most one event, the first in id order that waits; one that is not allowed stays in
    // the queue.
    const auto tryAll = [&](HomeEventId from, HomeEventId to) {
        for (int id = int(from); id <= int(to); id++) {
            const bool isAllowed =
                !isBattleResultRunning || id == int(HomeEventId::Levelup) || id == int(HomeEventId::ContentsUnlock);
            if (isAllowed && TryExecuteEvent(HomeEventId(id)))
                return true;
        }
        return false;
    };
    // The realm's greetings wait until the player is back from the war.
    if (ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::GuildwarScene)
        return void(TryStartTutorial());
    // Over a battle result TryStartTutorial is not even called, but the later ids are still
    // searched for the two that are allowed.
    if (!tryAll(HomeEventId::Levelup, HomeEventId::CreateNickNameUi) && (isBattleResultRunning || !TryStartTutorial()))
        tryAll(HomeEventId::DailyAttentionBookUi, HomeEventId::GuildwarStartPopup);
}

bool HomeEventBroker::TryStartTutorial()
{
    ITutorialManager& tutorials = ITutorialManager::Get();
    // Asked again because TryFetchEvent also comes here from the guild war scene whatever the
    // battle result, and while a tutorial runs.
    if (tutorials.IsTestMode() || CheckBlockingCondition() != EventBlockReason::None)
        return false;
    // The reserved condition is kept when its tutorial cannot start, and tried again the next
    // time.
    if (tutorials.TryStartTutorial(_reservedTutorial)) {
        _reservedTutorial = {};
        return true;
    }
    // Nothing waits for that situation yet: it must not keep the others back.
    return _reservedTutorial != TutorialCustomConditionType::None
        && tutorials.TryStartTutorial(TutorialCustomConditionType::None);
}

bool HomeEventBroker::TryExecuteEvent(HomeEventId eventId)
{
    // Taken out before it runs: the callback may then reserve the same id again or clear the queue
    // without touching this event.
    const auto queued = _homeEventQeueue.extract(eventId);
    if (!queued)
        return false;
    const HomeEvent& event = queued.mapped();
    if (event.uiId != UiId::Invalid)
        OpenEventUi(event);
    if (event.onExec)
        event.onExec();
    return true;
}

void HomeEventBroker::OpenEventUi(const HomeEvent& event)
{
    if (const Ref<MsgBoxUi> box = FindMsgBox(); box && box->HasType(MsgBoxType::AllowArbitraryCancel))
        box->DoCancel();
    _currEventUi = Gui().ShowPopup(event.uiId, event.uiParam);
    if (_currEventUi)
        _currEventUi->SetResultCb([this] { OnEventUiClosed(); });
}

void HomeEventBroker::OnEventUiClosed()
{
    if (!std::exchange(_currEventUi, nullptr))    // all events are being removed
        return;
    // Screens that load from here until OnFrame finds none of them open are taken as opened by
    // this event. The lock keeps the player from opening some of his own before OnFrame looks.
    _isTryingNext = _watchExtraUiLoad = true;
    Gui().LockUserInput(UserInputLockReason::Broker);
}

// ---- What the others tell ----

void HomeEventBroker::OnAfterNetResponse(std::string_view protocolId)
{
    // These replies lead to a try even when the queue is empty, so a tutorial can still start;
    // others matter only when something waits.
    const bool bringsGreetings =
        protocolId == RestUri2::ExitStage || protocolId == RestUri2::ClearStage || protocolId == RestUri2::CompleteBuildingQuest;
    if (_currEventUi || (!bringsGreetings && _homeEventQeueue.empty()))
        return;
    _tickOnNetResponse = clocks.frame;    // in the next frame everybody has taken in the reply
    // Without a running tutorial this opens nothing yet: the frame just noted blocks at least
    // until the next one, so OnFrame is set asking.
    StartTryFetchEvent();
}

void HomeEventBroker::OnAfterSceneLoad()
{
    if (ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::HomeScene)
        StartTryFetchEvent();
}

void HomeEventBroker::OnHomeUiEnabled()
{
    if (_waitUiIds.empty())
        StartTryFetchEvent();
}

void HomeEventBroker::OnUiLoaded(UiCtrlType type, UiId uiId)
{
    using enum UiId;
    if (!_watchExtraUiLoad && !_currEventUi)
        return;
    const bool isMain = type == UiCtrlType::Main;
    // Depends on the order of UiId: an id between these two counts as a ready popup.
    const bool isReadyPopup = uiId >= BattleReadyPopupUi && uiId <= WDBattleReadyPopupUi;
    // A main screen that loads while the event's popup is not shown is waited for like a popup;
    // otherwise it ends all events.
    if (isMain && (!_currEventUi || _currEventUi->IsShown()))
        RemoveAllEvents();    // the player has gone somewhere else
    else if (isMain || (type == UiCtrlType::Popup && !isReadyPopup))
        _waitUiIds.push_back(uiId);
}

void HomeEventBroker::OnUiClosed(UiId uiId)
{
    ITutorialManager& tutorials = ITutorialManager::Get();
    TutorialCustomConditionType ofGuild{};
    if (uiId == UiId::BattleSweepResultPopupUi || uiId == UiId::BattleResultMainUi) {
        if (!NpcDialogManager::Get().IsDialogPlaying())
            StartTryFetchEvent();
    } else if (!tutorials.IsTestMode() && tutorials.CanStartGuildLobbyTutorial(ofGuild)) {
        tutorials.TryStartTutorial(ofGuild);
    } else if (_isTryingNext) {
        StartTryFetchEvent();
    }
}

// The next one might lead away from a fight that goes on.
void HomeEventBroker::OnTutorialEnd()
{
    const bool isFighting = IBattleSimulator_::Instance && !IBattleSimulator_::Get().HasGotExitProtocol();
    if (!ITutorialManager::Get().IsTestMode() && !isFighting)
        ITutorialManager::Get().TryStartTutorial(TutorialCustomConditionType::None);
}

void HomeEventBroker::OnTutorialCustomCondition(TutorialCustomConditionType condType)
{
    if (ITutorialManager::Get().IsTestMode())
        return;
    // Only the latest condition is remembered, and only when something blocks; TryStartTutorial
    // takes it up later. With nothing in the way the tutorial is tried at once and not kept if it
    // fails to start.
    _reservedTutorial = {};
    if (CheckBlockingCondition() == EventBlockReason::None)
        ITutorialManager::Get().TryStartTutorial(condType);
    else
        _reservedTutorial = condType;
}
