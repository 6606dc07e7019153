/*
 * Shows a maintenance as a time range with a scrollable explanation, and opens the community's
 * news page on request.
 */
#include "View/GUI/Popups/MaintenanceMsgBoxUi.h"

#include "Framework/Time/DateUtil.h"
#include "Ports/IPortal.h"

COMPONENT(MaintenanceMsgBoxUi)

static constexpr int newsPage = 2;

void MaintenanceMsgBoxUi::OnInit()
{
    _timeRange->SetText(DateUtil::FormatTime_HMM(_uiParam->timeFrom) + " ~ " + DateUtil::FormatTime_HMM(_uiParam->timeTo));
    _detailMsg->SetText(_uiParam->detailMsg);
    // The explanation may be longer than the view, so the position is reset once the text is in.
    _scrollView->ResetPosition();
}

void MaintenanceMsgBoxUi::OnTest()
{
    MaintenanceMsgBoxUiParam sample;
    for (int i = 0; i < 11; i++)
        sample.detailMsg += "MESSAGE\n";
    SetUiParam(sample);
}

void MaintenanceMsgBoxUi::OnClickShowCommunity() { IPortal::Get().ShowCommunityPage(newsPage); }
