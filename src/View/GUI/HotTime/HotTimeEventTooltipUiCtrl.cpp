#include "View/GUI/HotTime/HotTimeEventTooltipUiCtrl.h"

#include "DB/I18N.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "View/Util/DisplayTexts.h"

#include <algorithm>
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
    Instance = this;
    _shownSeconds = -1;
    _name->SetText(_uiParam->_name);
    _desc->SetText(_uiParam->_desc);
    Place();
}

// Right of the icon and as high as it, as far as the screen allows.
void HotTimeEventTooltipUiCtrl::Place()
{
    const Ref<UIRoot> root = UIRoot::First();
    const Object* parent = GetObject().GetParent();
    if (!root || !parent)
        return;
    const Vec3 middle = parent->ToLocal(root->GetObject().GetPosition());
    if (_uiParam->_bForceLocation || !_uiParam->_iconWidget)
        return GetObject().SetLocalPosition({middle.x, middle.y, 0});
    const UIBounds frame = UIBounds::Of(*_backframe, &GetObject()), icon = UIBounds::Of(*_uiParam->_iconWidget, parent);
    const Vec3 size = frame.GetSize();
    const Vec2 half = UIRoot::GetScreenSize() * 0.5f;
    const float x = std::max(std::min(icon.min.x + size.y, middle.x + half.x - size.x), middle.x - half.x);
    const float y =
        std::max(std::min(icon.max.y - size.y / 2 + _uiParam->_spaceWithIcon, middle.y + half.y), middle.y - half.y + size.y);
    GetObject().SetLocalPosition({x - frame.min.x, y - (frame.min.y + frame.max.y) / 2, 0});
}

void HotTimeEventTooltipUiCtrl::OnUpdate()
{
    const int64_t left = _uiParam->_time - ClockManager::serverTime();
    if (_uiParam->_time <= 0 || left < 0)
        return Close();
    const int64_t seconds = left / TimeStampConst::Second;
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    const TimeSpan span = TimeSpan::FromMilliseconds(left);
    _time->SetText(Tr("핫타임_시간표기", span.GetDays(), span.GetHours(), span.GetMinutes(), span.GetSeconds()));
}

void HotTimeEventTooltipUiCtrl::OnClose()
{
    _fastReOpen.OnClosed();
    Instance = nullptr;
}

EscapeKey HotTimeEventTooltipUiCtrl::OnEscapeKey()
{
    Close();
    return EscapeKey::Taken;
}
