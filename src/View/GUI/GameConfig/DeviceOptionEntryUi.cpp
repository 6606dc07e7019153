/*
 * Drives an on/off row through a pair of tabs or a single select button, whichever the layout has.
 * No copy of the value is kept: GetValue reads it back from the control.
 */
#include "View/GUI/GameConfig/DeviceOptionEntryUi.h"

#include "View/GUI/Base/Talk.h"

COMPONENT(DeviceOptionEntryUi)

void DeviceOptionEntryUi::Setup(
    const std::string& title, const std::string& helpText, bool value, std::function<void(bool isOn)> onChange)
{
    _title->SetText(title);
    _onChange = std::move(onChange);
    // Tab 0 stands for on and tab 1 for off, so `true` becomes index 0, here as in ChangeValue and
    // GetValue.
    if (_radioTab)
        _radioTab->Setup(
            value ? 0 : 1, [this] { NotifiedOnChange(); }, false);
    else
        ChangeValue(value);
    if (_helpBt)
        _helpBt->SetClickHandler([title, helpText] { talk::Tell(helpText, title); });
}

void DeviceOptionEntryUi::ChangeValue(bool value)
{
    if (_radioTab)
        _radioTab->SetTabIdx(value ? 0 : 1, false);
    else if (_mainBt)
        _mainBt->Select(value);
}

// With neither control in the layout the answer is false.
bool DeviceOptionEntryUi::GetValue() const { return _radioTab ? _radioTab->GetTabIdx() == 0 : _mainBt && _mainBt->IsSelected(); }

void DeviceOptionEntryUi::OnClickMainBt()
{
    _mainBt->Select(!_mainBt->IsSelected());
    NotifiedOnChange();
}

void DeviceOptionEntryUi::NotifiedOnChange()
{
    if (_onChange)
        _onChange(GetValue());
}
