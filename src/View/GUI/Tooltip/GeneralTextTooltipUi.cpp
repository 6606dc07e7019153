/*
 * Shows one text in a frame beside a widget, with Show packing its arguments into the popup's
 * parameters and OnInit laying them out.
 */
#include "View/GUI/Tooltip/GeneralTextTooltipUi.h"

#include "DB/I18N.h"
#include "View/GUI/Base/GuiManager.h"

COMPONENT(GeneralTextTooltipUi)

Ref<GeneralTextTooltipUi> GeneralTextTooltipUi::Show(
    std::string msg, Ref<UIWidget> alignWidget, float alignSpace, TooltipAlignDirection alignDir)
{
    // Closes the tooltip still open, so that a new one replaces it.
    if (Instance)
        Instance->Close();
    const Ref<UiCtrl> ui = GuiManager::Get().ShowPopup(GeneralTextTooltipUiParam{
        .msg = std::move(msg), .alignWidget = alignWidget, .alignDir = alignDir, .alignSpace = alignSpace});
    return ui ? ui->GetObject().Get<GeneralTextTooltipUi>() : nullptr;
}

void GeneralTextTooltipUi::OnTest() { SetUiParam(GeneralTextTooltipUiParam{.msg = Tr("건물버프_공격력", 5)}); }

void GeneralTextTooltipUi::OnInit()
{
    TooltipUi::OnInit();
    _msg->SetText(_uiParam->msg);
    // The frame takes its size from the text first, because the alignment depends on that size.
    UiUtil::WrapTexts(*_backframe, {_msg});
    UiUtil::AlignTooltip(*this, *_backframe, _uiParam->alignWidget, _uiParam->alignDir, _uiParam->alignSpace);
}
