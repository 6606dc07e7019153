/*
 * Shows a name and a description over an icon, and closes itself from OnUpdate once its time is
 * up.
 */
#include "View/GUI/Tooltip/LocationTooltipUi.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"

COMPONENT(LocationTooltipUi)

void LocationTooltipUi::OnTest()
{
    SetUiParam(LocationTooltipUiParam{.name = Tr("영주성"), .desc = Tr("건물버프_공격력", 5), .forceLocation = true});
}

void LocationTooltipUi::OnInit()
{
    TooltipUi::OnInit();
    _name->SetText(_uiParam->name);
    _desc->SetText(_uiParam->desc);
    UiUtil::WrapTexts(*_backframe, {_name, _desc});
    // With forceLocation the icon is left out, even if one was given.
    UiUtil::PlaceTooltipOver(
        *this, *_backframe, _uiParam->forceLocation ? nullptr : _uiParam->iconWidget, _uiParam->spaceWithIcon);
    // OnUpdate measures from this moment, with the same client clock.
    openTime = ClockManager::Get().clientDateTime();
}

void LocationTooltipUi::OnUpdate()
{
    constexpr TimeSpan showTime = TimeSpan::FromSeconds(3);
    if (ClockManager::Get().clientDateTime() - openTime >= showTime)
        Close();
}
