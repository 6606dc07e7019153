#pragma once
#include "Engine/Ui/UITexture.h"
#include "Ports/IChargingEventsManager.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"

class EventPageUi;

// The layout of the page that shows such an event. Empty: it has none.
std::string GetEventPagePath(CashEventType type);

// An event in the list.
class ChargingEventsListEntry : public UIListEntry {
public:
    void UpdateData(const TimedEvent& event);
    void UpdateSelect(bool isSelected);
    void UpdateMarks(CashEventType type);

private:
    Ref<UITexture> _eventImage, _markImage;
    Ref<UISmartButton> _button;
    Ref<Object> _newMark;
    FIELDS_ON(ChargingEventsListEntry, UIListEntry, _eventImage, _markImage, _button, _newMark)
};

// The event centre: the events around what players buy in a list, and the page of the chosen one beside it.
class ChargingEventsMainUiCtrl : public UiCtrl {
public:
    void RefreshUIAll();

    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void ChooseEvent(int index);
    void ShowPage(const std::shared_ptr<TimedEvent>& event);

    Ref<UIListView> _eventListView;
    Ref<Object> _emptyMark;
    CtrlManager _pages{*this};                              // one for each kind of event
    std::vector<std::shared_ptr<TimedEvent>> _eventList;    // in the order of the list
    int _selectedEntryIndex = 0;
    FIELDS_ON(ChargingEventsMainUiCtrl, UiCtrl, _eventListView, _emptyMark)
};
