#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Controls/UISmartTab.h"

// A setting that is on or off, with a button that explains it. A layout may give it two tabs, "on" and "off", in place of the switch.
class DeviceOptionEntryUi : public UiCtrl {
public:
    void Setup(const std::string& title, const std::string& helpText, bool value, std::function<void(bool isOn)> onChange);
    void ChangeValue(bool value);    // by the owner: it is not told
    bool GetValue() const;
    void OnClickMainBt();
    void NotifiedOnChange();

private:
    std::function<void(bool isOn)> _onChange;
    Ref<UILabel> _title;
    Ref<UISmartTab> _radioTab;
    Ref<UISmartButton> _mainBt, _helpBt;
    FIELDS_ON(DeviceOptionEntryUi, UiCtrl, _title)
    MAYBE(DeviceOptionEntryUi, _radioTab, _mainBt, _helpBt)
    METHODS(DeviceOptionEntryUi, OnClickMainBt)
};
