#pragma once
#include "Engine/Ui/UILabel.h"
#include "Ports/IChargingEventsManager.h"
#include "View/GUI/Base/UiCtrl.h"

struct EventPageUiParam : UiParam {
    std::shared_ptr<TimedEvent> event;
    std::function<void()> onChanged;    // marks in the list of events may be others now
};

// A page of the event centre: the texts of its event, the time that is left, and what the event has.
class EventPageUi : public UiCtrlT<EventPageUiParam> {
public:
    void OnTest() override;
    void OnInit() override;    // also when another event of its kind is chosen
    void OnRefresh(int flags) override;

protected:
    virtual void ShowContent(bool keepScrollPos) = 0;
    CashEventType GetType() const;
    void ShowTaken(const std::vector<Reward>& rewards);

private:
    bool _isFirstShown = true;
    Ref<UILabel> _title, _subTitle, _desc, _expireTime;
    FIELDS_ON(EventPageUi, UiCtrl, _title, _subTitle)
    MAYBE(EventPageUi, _desc, _expireTime)
};
