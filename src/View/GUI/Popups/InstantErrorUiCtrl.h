#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/InstantErrorUiParam.h"

// A short message that pops up, stays a moment and shrinks away. Touches pass through it.
class InstantErrorUiCtrl : public UiCtrlT<InstantErrorUiParam> {
public:
    InstantErrorUiCtrl() { _supressPopupCollider = true; }
    void PerformClose();

    void OnInit() override;
    void OnEnableUI() override;
    void OnTest() override;

private:
    Routine ShowAndHide();
    Routine Hide();
    void Grow();
    void Shrink();

    Ref<Object> _body;    // what grows and shrinks
    Ref<UILabel> _msgLb;
    FIELDS_ON(InstantErrorUiCtrl, UiCtrl, _body, _msgLb)
};

// The same without movement, for one second.
class InstantErrorUiCtrl2 : public UiCtrlT<InstantErrorUiParam> {
public:
    InstantErrorUiCtrl2() { _supressPopupCollider = true; }

    void OnInit() override;
    void OnEnableUI() override;
    void OnTest() override;

private:
    Ref<UILabel> _msgLb;
    FIELDS_ON(InstantErrorUiCtrl2, UiCtrl, _msgLb)
};
