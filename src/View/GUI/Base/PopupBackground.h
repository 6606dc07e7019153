#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"

class UiCtrl;

// The dark ground behind a popup. It catches the touches beside the popup.
class PopupBackground : public Component {
public:
    static void AddTo(UiCtrl& popup);

private:
    void OnClick();
    FIELDS_ON(PopupBackground, Component)
    METHODS(PopupBackground, OnClick)
};
