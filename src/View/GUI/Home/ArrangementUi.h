#pragma once
#include "DB/LobbyButtonDB.h"
#include "Ports/IChargingEventsManager.h"
#include "View/GUI/Controls/UISmartButton.h"

// A button of the lobby for an event or an offer.
struct DBIdToButtonMapper {
    LobbyButtonDBId DBId{};
    Ref<UISmartButton> button;
    bool isDisableForSubmission = false;    // stores don't see it
    int priority = 0;                       // of the table
    Ref<Object> newMark;
    FIELDS(DBIdToButtonMapper, DBId, button, isDisableForSubmission)
    MAYBE(DBIdToButtonMapper, newMark)
};

// The lobby's buttons for events and offers. Those that have something to offer close ranks, in the order of LobbyButtonDB.
class ArrangementUi : public Component {
public:
    void Init();
    void Close();
    void EnableUis();                 // looks at all of them
    void UpdateEveryTimeEventBt();    // each frame: at those that change by themselves
    void UpdateEventBt(NeedUpdateEventBtFlags flags);

    void OnClickChargingEvent();
    void OnClickNewAttention();
    void OnClickComebackAttention();
    void OnClickOpenEvent();
    void OnClickFirstChargingEvent();
    void OnClickPrivateCrystalBoosterEvent();
    void OnClickNewHeroEvent();
    void OnClickRubyBoosterEvent();
    void OnClickLimitedPackageEvent();
    void OnClickSurveyEvent();
    void OnClickPGS();
    void OnClickPlayTimeEvent();
    void OnClickStartPackageBt();
    void OnClickStepPackageBt();

private:
    struct Rule;
    static const Rule* FindRule(LobbyButtonDBId id);
    void Update(DBIdToButtonMapper& mapper) const;
    void Update(std::initializer_list<LobbyButtonDBId> ids);
    void Arrange();
    void GoToBooster(bool isPrivate);

    Ref<Object> _dimmer;    // behind them: it grows with their number
    std::vector<DBIdToButtonMapper> _mappers;
    std::vector<Ref<Object>> _slots;
    Vec3 fiexedScale{1, 1, 1};    // of the dimmer, as laid out
    FIELDS_ON(ArrangementUi, Component, _mappers, _slots)
    MAYBE(ArrangementUi, _dimmer)
    METHODS(ArrangementUi, OnClickChargingEvent, OnClickNewAttention, OnClickComebackAttention, OnClickOpenEvent,
        OnClickFirstChargingEvent, OnClickPrivateCrystalBoosterEvent, OnClickNewHeroEvent, OnClickRubyBoosterEvent,
        OnClickLimitedPackageEvent, OnClickSurveyEvent, OnClickPGS, OnClickPlayTimeEvent, OnClickStartPackageBt,
        OnClickStepPackageBt)
};
