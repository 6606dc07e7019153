#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/HotTime/HotTimeEventTooltipUiParam.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// Explains a bonus of a hot time beside its icon, and counts down to its end.
class HotTimeEventTooltipUiCtrl : public TooltipUi<HotTimeEventTooltipUiCtrl, HotTimeEventTooltipUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    Ref<UISprite> _backframe;
    Ref<UILabel> _name, _desc, _time;
    int64_t _shownSeconds = -1;
    FIELDS_ON(HotTimeEventTooltipUiCtrl, UiCtrl, _backframe, _name, _desc, _time)
};
