#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// A setting that is on or off, with a button that explains it.
class DeviceOptionEntryUi : public UiCtrl {
public:
    void Setup(const std::string& title, const std::string& helpText, bool value, std::function<void(bool isOn)> onChange);
    void ChangeValue(bool value) { _mainBt->Select(value); }    // by the owner: it is not told
    void OnClickMainBt();

private:
    std::function<void(bool isOn)> _onChange;
    Ref<UILabel> _title;
    Ref<UISmartButton> _mainBt, _helpBt;
    FIELDS_ON(DeviceOptionEntryUi, UiCtrl, _title, _mainBt, _helpBt)
    METHODS(DeviceOptionEntryUi, OnClickMainBt)
};
