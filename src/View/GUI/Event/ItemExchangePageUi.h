/*
 * Declares a page of exchanges and the row that its list repeats. The page gives each row its data
 * and a callback, and the row knows nothing of requests: its button only runs the callback.
 */
#pragma once
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Event/EventPageUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// An exchange: what the player hands in, and what he gets for it.
class ChargingEventsItemExchangeListEntry : public Component {
public:
    void UpdateData(const Quest& quest, const ExchangeQuestInfo& info, std::function<void()> onExchange);
    // UpdateData must have run before, as an empty std::function throws when called.
    void OnClickXchBt() { _onExchange(); }

private:
    // One thing to hand in. The amount has its own label, so that it can turn red when the player
    // holds too little.
    struct Cost {
        Ref<RewardEntryUiCtrl> _entry;
        Ref<UILabel> _cnt;
        FIELDS(Cost, _entry, _cnt)
    };

    Ref<UILabel> _xchCnt;
    Ref<Object> _unresolved, _completed, _getRewardBt;
    std::vector<Cost> _srcEntries;
    std::vector<Ref<RewardEntryUiCtrl>> _destEntries;
    std::function<void()> _onExchange;
    FIELDS_ON(
        ChargingEventsItemExchangeListEntry, Component, _xchCnt, _unresolved, _completed, _getRewardBt, _srcEntries, _destEntries)
    METHODS(ChargingEventsItemExchangeListEntry, OnClickXchBt)
};

// Things for other things, while the event runs.
class ChargingEventsItemExchangePageUiCtrl : public EventPageUi {
private:
    void ShowContent(bool keepScrollPos) override;
    void Exchange(int sheetId);

    Ref<UIListView> _xchListView;
    FIELDS_ON(ChargingEventsItemExchangePageUiCtrl, EventPageUi, _xchListView)
};
