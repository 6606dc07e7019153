/*
 * Fills a tooltip for one hot time bonus from its parameter and counts down to the end time given
 * there. OnInit sets the fixed texts and the place, and OnUpdate compares the end with the
 * server's clock, rewrites the time label when the second changes and closes the tooltip once the
 * end has passed.
 */
#include "View/GUI/HotTime/HotTimeEventTooltipUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "View/Util/DisplayTexts.h"

#include <utility>

COMPONENT(HotTimeEventTooltipUiCtrl)

void HotTimeEventTooltipUiCtrl::OnTest()
{
    const HotTime gold{.hotTimeType = int(HotTimeType::StageGoldUp), .value = 50, .showIcon = true};
    SetUiParam(HotTimeEventTooltipUiParam{._name = UiUtil::GetHotTimeEventTitle(HotTimeType::StageGoldUp),
        ._desc = UiUtil::GetHotTimeEventDesc(gold),
        ._time = ClockManager::serverTime() + 90 * TimeStampConst::Minute,
        ._bForceLocation = true});
}

void HotTimeEventTooltipUiCtrl::OnInit()
{
    TooltipUi::OnInit();
    // Seconds left are never negative when shown, so -1 makes the first update write the label.
    _shownSeconds = -1;
    _name->SetText(_uiParam->_name);
    _desc->SetText(_uiParam->_desc);
    UiUtil::PlaceTooltipOver(
        *this, *_backframe, _uiParam->_bForceLocation ? nullptr : _uiParam->_iconWidget, _uiParam->_spaceWithIcon);
}

void HotTimeEventTooltipUiCtrl::OnUpdate()
{
    const int64_t left = _uiParam->_time - ClockManager::serverTime();
    if (_uiParam->_time <= 0 || left < 0)
        return Close();
    const int64_t seconds = left / TimeStampConst::Second;
    // The exchange stores the new second and returns the old one, so the label is set once a
    // second, not on each update.
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    // With 90,061,000 ms left this gives 1 day, 1 hour, 1 minute and 1 second.
    const TimeSpan span = TimeSpan::FromMilliseconds(left);
    _time->SetText(Tr("핫타임_시간표기", span.GetDays(), span.GetHours(), span.GetMinutes(), span.GetSeconds()));
}
