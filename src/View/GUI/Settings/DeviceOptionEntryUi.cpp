/*
 * Shows one on/off setting, whose state is kept in the main button's selection and not in a field
 * of its own.
 */
#include "View/GUI/Settings/DeviceOptionEntryUi.h"

#include "View/GUI/Base/GuiManager.h"

COMPONENT(DeviceOptionEntryUi)

void DeviceOptionEntryUi::Setup(
    const std::string& title, const std::string& helpText, bool value, std::function<void(bool isOn)> onChange)
{
    _title->SetText(title);
    _onChange = std::move(onChange);
    ChangeValue(value);
    _helpBt->SetClickHandler([title, helpText] { GuiManager::Get().ShowMsgBox(title, helpText); });
}

void DeviceOptionEntryUi::OnClickMainBt()
{
    // Flips first, so that the callback gets the new state.
    _mainBt->Select(!_mainBt->IsSelected());
    if (_onChange)
        _onChange(_mainBt->IsSelected());
}
