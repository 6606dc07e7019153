#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Time/DateUtil.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// Says for a few seconds where something can be got.
class LocationTooltipUi : public TooltipUi<LocationTooltipUi, LocationTooltipUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    Ref<UISprite> _backframe;
    Ref<UILabel> _name, _desc;
    DateTime openTime;
    FIELDS_ON(LocationTooltipUi, UiCtrl, _backframe, _name, _desc)
};
