/*
 * Fills the text prompt, and on confirmation returns the typed line together with the Ok button's
 * id.
 */
#include "View/GUI/Popups/InputBoxUiCtrl.h"

#include "DB/I18N.h"

COMPONENT(InputBoxUiCtrl)

void InputBoxUiCtrl::OnTest()
{
    SetUiParam(InputBoxUiParam{.title = Tr("게임탈퇴"), .mainMsg = Tr("탈퇴_경고"), .subMsg = "48213", .isDangerous = true});
}

void InputBoxUiCtrl::OnInit()
{
    // A layout may lack the title label, and an empty title keeps the layout's own text.
    if (_title && !_uiParam->title.empty())
        _title->SetText(_uiParam->title);
    _mainMsg->SetText(_uiParam->mainMsg);
    _subMsg->SetText(_uiParam->subMsg);
    _okBt->SetActive(!_uiParam->isDangerous);
    _dangerBt->SetActive(_uiParam->isDangerous);
}

void InputBoxUiCtrl::OnClickOK()
{
    _inputText = _input->GetValue();
    Close(InputBoxUiResult{{ButtonId::Ok}, _inputText});
}
