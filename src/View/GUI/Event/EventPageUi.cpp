/*
 * The frame that the event pages share. OnRefresh fills title, texts and countdown from the event
 * in the param, lets the derived page draw its own part in ShowContent, and then tells the owner
 * through onChanged.
 */
#include "View/GUI/Event/EventPageUi.h"

#include "DB/I18N.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Item/RewardUtil.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Event/ChargingEventsMainUi.h"
#include "View/GUI/Rewards/RewardParams.h"

#include <utility>

void EventPageUi::OnTest()
{
    // Takes the first event whose type leads to this page's own layout; if there is none, the
    // param stays as it is.
    for (const auto& event : IChargingEventsManager::Get().GetEventList())
        if (GetEventPagePath(CashEventType(event->eventType)) == ResourcesPath::GetUiPrefabPath(uiId))
            return SetUiParam(EventPageUiParam{.event = event});
}

void EventPageUi::OnInit()
{
    // Set before Refresh, so that ShowContent is told not to keep the scroll position. OnRefresh
    // clears it, and later refreshes keep the position.
    _isFirstShown = true;
    Refresh();
}

void EventPageUi::OnRefresh(int)
{
    if (!_uiParam->event)
        return;
    const TimedEvent& event = *_uiParam->event;
    _title->SetText(event.title);
    _subTitle->SetText(event.subTitle);
    if (_desc)
        _desc->ShowText(event.desc);
    if (_expireTime)
        talk::Countdown(*_expireTime, event.endTime, [](int64_t left) {
            const TimeSpan span = TimeSpan::FromMilliseconds(left);
            return left > 0
                ? Tr("과금이벤트_2_LimitedSale_1", span.GetDays(), span.GetHours(), span.GetMinutes(), span.GetSeconds())
                : Tr("이벤트_종료됨");
        });
    ShowContent(!std::exchange(_isFirstShown, false));
    if (_uiParam->onChanged)
        _uiParam->onChanged();
}

CashEventType EventPageUi::GetType() const
{
    return _uiParam->event ? CashEventType(_uiParam->event->eventType) : CashEventType::None;
}

void EventPageUi::ShowTaken(const std::vector<Reward>& rewards)
{
    Open(RewardPopupUiParam{.rewardArray = RewardUtil::MergeRewards({rewards})});
    Refresh();
}
