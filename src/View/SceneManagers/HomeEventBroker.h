#pragma once
#include "Engine/Scene/Component.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/UiId.h"

#include <map>

class UiCtrl;
enum class UiCtrlType : int;

// A screen that plays something which greetings must not cover.
class IBusyScreen {
public:
    virtual ~IBusyScreen() = default;
    virtual bool IsBusy() const = 0;
};

// Greets the player at home, one thing after the other: a new level, the attendance book, a package, a tutorial. It waits until
// a battle is over, no box asks anything, and whatever the last greeting opened is closed.
class HomeEventBroker : public Component, public IHomeEventBroker {
public:
    static inline Ref<HomeEventBroker> Instance;
    static HomeEventBroker& Get() { return *Instance; }

    using IHomeEventBroker::ReserveEvent;
    void ReserveEvent(HomeEventId eventId, UiId uiId, UiParamPtr uiParam, std::function<void()> onExec) override;
    void RemoveAllEvents() override;
    void OnHomeUiEnabled() override;
    void OnTutorialEnd() override;
    void OnTutorialCustomCondition(TutorialCustomConditionType condType) override;
    void OnAfterSceneLoad();

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;

private:
    enum class EventBlockReason {
        None,
        TutorialRunning,
        SpecificUiRunning,
        NotProperScene,
        NeedMoreTick,
        SceneLoading,
        BattleExitProtocolGoing,
        BattleEndingCutScene,
        RushResultAnimating,
        BattleResultAnimating,
        MsgBoxRunning,
        SummonCutScene,
        BattleResultUiRunning,
    };
    struct HomeEvent {
        UiId uiId;    // Invalid: only the callback
        UiParamPtr uiParam;
        std::function<void()> onExec;
    };

    void ForgetSession();
    EventBlockReason CheckBlockingCondition() const;
    void StartTryFetchEvent();
    void TryFetchEvent(bool isBattleResultRunning);
    bool TryStartTutorial();
    bool TryExecuteEvent(HomeEventId eventId);
    void OpenEventUi(const HomeEvent& event);
    void OnEventUiClosed();

    void OnAfterNetResponse(std::string_view protocolId);
    void OnUiLoaded(UiCtrlType type, UiId uiId);
    void OnUiClosed(UiId uiId);

    std::map<HomeEventId, HomeEvent> _homeEventQeueue;
    bool _isTryingNext = false;    // looks every frame whether the next one may come
    Ref<UiCtrl> _currEventUi;
    std::vector<UiId> _waitUiIds;      // came with the last greeting: the next one waits for their end
    bool _watchExtraUiLoad = false;    // screens that load now belong to the last greeting
    uint32_t _tickOnNetResponse = 0;
    TutorialCustomConditionType _reservedTutorial{};
};
