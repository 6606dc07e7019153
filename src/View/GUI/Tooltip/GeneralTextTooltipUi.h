/*
 * Declares a small text tooltip that callers open through a static Show, while its frame and label
 * are bound as fields.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// A line of help beside a widget:  GeneralTextTooltipUi::Show(Tr("…"), _icon, 10, TooltipAlignDirection::Top);
class GeneralTextTooltipUi : public TooltipUi<GeneralTextTooltipUi, GeneralTextTooltipUiParam> {
public:
    // Replaces an open tooltip of this kind; the result is null when no popup came up.
    static Ref<GeneralTextTooltipUi> Show(
        std::string msg, Ref<UIWidget> alignWidget, float alignSpace, TooltipAlignDirection alignDir);

    void OnTest() override;
    void OnInit() override;

private:
    Ref<UISprite> _backframe;
    Ref<UILabel> _msg;
    FIELDS_ON(GeneralTextTooltipUi, UiCtrl, _backframe, _msg)
};
