#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/GmsUi/GmsUiParam.h"

// A line that runs from right to left across a strip. The strip closes behind it.
class GmsUiCtrl : public UiCtrlT<GmsUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    Ref<UILabel> _text;
    Ref<UIWidget> _frame;
    float _xDelta = 10;    // units a second
    FIELDS_ON(GmsUiCtrl, UiCtrl, _text, _frame, _xDelta)
};
