#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

// A line of help beside a widget:  GeneralTextTooltipUi::Show(Tr("…"), _icon, 10, TooltipAlignDirection::Top);
class GeneralTextTooltipUi : public UiCtrlT<GeneralTextTooltipUiParam> {
public:
    static inline Ref<GeneralTextTooltipUi> Instance;
    static Ref<GeneralTextTooltipUi> Show(
        std::string msg, Ref<UIWidget> alignWidget, float alignSpace, TooltipAlignDirection alignDir);

    void OnTest() override;
    void OnInit() override;
    void OnClose() override { Instance = nullptr; }
    EscapeKey OnEscapeKey() override;

private:
    Ref<UISprite> _backframe;
    Ref<UILabel> _msg;
    FIELDS_ON(GeneralTextTooltipUi, UiCtrl, _backframe, _msg)
};
