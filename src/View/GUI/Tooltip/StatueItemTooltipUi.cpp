/*
 * Shows the name and description of a statue piece above the widget that is pressed. ShowTooltip
 * serves both ends of a press: while a button is held it replaces the open tooltip, otherwise it
 * closes it. OnInit reads statueDef directly, so whoever opens the tooltip must set it.
 */
#include "View/GUI/Tooltip/StatueItemTooltipUi.h"

#include "DB/StatueItemDB.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Controls/UISmartButton.h"

COMPONENT(StatueSlotUiCtrl)
COMPONENT(StatueItemTooltipUiCtrl)

void StatueItemTooltipUiCtrl::ShowTooltip(const StatueItemDef& statue, UIWidget& clicked)
{
    if (UISmartButton::pressingButton)
        Replace(clicked.GetObject(), {.statueDef = &statue, .clickedWidget = clicked});
    else if (Instance)
        Instance->Close();
}

void StatueItemTooltipUiCtrl::OnTest()
{
    SetUiParam(StatueItemTooltipUiParam{.statueDef = StatueItemDB::Get().GetAllDefs().front()});
}

void StatueItemTooltipUiCtrl::OnInit()
{
    TooltipUi::OnInit();
    _title->SetText(Format("[ff8844]{0} [ff4444]", _uiParam->statueDef->Name()));
    _desc->SetText(_uiParam->statueDef->Desc());
    UiUtil::AlignTooltip(*this, *_backframe, _uiParam->clickedWidget, TooltipAlignDirection::Top, _uiParam->spaceWithIcon);
}
