/*
 * Declares a prompt for one line of text, with an ordinary and a dangerous confirm button that
 * take each other's place.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/InputBoxUiParam.h"

// Asks for a line of text.
class InputBoxUiCtrl : public UiCtrlT<InputBoxUiParam> {
public:
    void OnClickOK();
    // Only remembers the text and leaves the box open; OnClickOK reads the input afresh for the
    // result.
    void OnSummitInput() { _inputText = _input->GetValue(); }

    void OnTest() override;
    void OnInit() override;

private:
    Ref<Object> _okBt, _dangerBt, _cancelBt;
    Ref<UILabel> _title, _mainMsg, _subMsg;
    Ref<UIInput> _input;
    std::string _inputText;
    FIELDS_ON(InputBoxUiCtrl, UiCtrl, _okBt, _dangerBt, _cancelBt, _mainMsg, _subMsg, _input)
    MAYBE(InputBoxUiCtrl, _title)
    METHODS(InputBoxUiCtrl, OnClickOK, OnSummitInput)
};
