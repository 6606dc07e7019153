#include "View/GUI/Tooltip/LocationTooltipUi.h"

#include "DB/I18N.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Time/ClockManager.h"

#include <algorithm>

COMPONENT(LocationTooltipUi)

void LocationTooltipUi::OnTest()
{
    SetUiParam(LocationTooltipUiParam{.name = Tr("영주성"), .desc = Tr("건물버프_공격력", 5), .forceLocation = true});
}

void LocationTooltipUi::OnInit()
{
    Instance = this;
    _name->SetText(_uiParam->name);
    _desc->SetText(_uiParam->desc);
    UiUtil::WrapTexts(*_backframe, {_name, _desc});
    Place();
    openTime = ClockManager::Instance->clientDateTime();
}

// A little to the right of the icon: by the frame's height.
void LocationTooltipUi::Place()
{
    const UIBounds frame = UIBounds::Of(*_backframe, &GetObject());
    const Vec3 size = frame.GetSize();
    const Vec2 screen = UIRoot::GetScreenSize();
    Vec3 corner{-size.x / 2, size.y / 2};
    if (!_uiParam->forceLocation && _uiParam->iconWidget) {
        const UIBounds icon = UIBounds::Of(*_uiParam->iconWidget, GetObject().GetParent());
        corner.x = std::max(std::min(icon.min.x + size.y, screen.x / 2 - size.x), -screen.x / 2);
        corner.y = std::max(std::min(icon.max.y - size.y / 2 + _uiParam->spaceWithIcon, screen.y / 2), -screen.y / 2 + size.y);
    }
    GetObject().SetLocalPosition({std::round(corner.x - frame.min.x), std::round(corner.y - frame.max.y), 0});
}

void LocationTooltipUi::OnUpdate()
{
    constexpr TimeSpan showTime = TimeSpan::FromSeconds(3);
    if (ClockManager::Instance->clientDateTime() - openTime >= showTime)
        Close();
}

void LocationTooltipUi::OnClose()
{
    _fastReOpen.OnClosed();
    Instance = nullptr;
}

EscapeKey LocationTooltipUi::OnEscapeKey()
{
    Close();
    return EscapeKey::Taken;
}
