#include "View/GUI/Popups/InputBoxUiCtrl.h"

COMPONENT(InputBoxUiCtrl)

void InputBoxUiCtrl::OnInit()
{
    if (!_uiParam)
        return;
    if (_title && !_uiParam->title.empty())
        _title->SetText(_uiParam->title);
    _mainMsg->SetText(_uiParam->mainMsg);
    _subMsg->SetText(_uiParam->subMsg);
}

void InputBoxUiCtrl::OnClickOK()
{
    _inputText = _input->GetValue();
    Close(InputBoxUiResult{{ButtonId::Ok}, _inputText});
}
