#pragma once
#include "Engine/Ui/UIWidget.h"
#include "Ports/UiParam.h"

struct HotTimeEventTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::HotTimeEventTooltipUi;
    std::string _name, _desc;
    int64_t _time = 0;    // when the bonus ends
    Ref<UIWidget> _iconWidget;
    float _spaceWithIcon = 10;
    bool _bForceLocation = false;    // in the middle of the screen
};
