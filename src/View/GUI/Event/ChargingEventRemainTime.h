#pragma once
#include "Engine/Ui/UILabel.h"

enum class CashEventType : int;

// Counts down to the end of an event, in its last hours:  _timeLb: .small +ChargingEventRemainTime(_eventType=ItemAcquisition)
class ChargingEventRemainTime : public Component {
public:
    void OnFirstFrame() override;

private:
    void Show();

    CashEventType _eventType{};
    int _remainHoursCondition = 24;    // before the end; 0: always
    FIELDS_ON(ChargingEventRemainTime, Component, _eventType, _remainHoursCondition)
};
