#pragma once
#include "Engine/Base/Value.h"
#include "View/GUI/Base/UiCtrl.h"

// The developer's logo, before the title.
class DuskMoorCIMainUi : public UiCtrl {
public:
    void OnClick();    // a touch, or enough time

    void OnInit() override;
    void OnUpdate() override;

private:
    float _delayTime = 2;    // seconds
    double _startTime = 0;
    FIELDS_ON(DuskMoorCIMainUi, UiCtrl, _delayTime)
    METHODS(DuskMoorCIMainUi, OnClick)
};
