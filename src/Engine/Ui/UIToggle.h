#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UIWidget.h"

// On or off. Of the toggles with one group number only one is on.
class UIToggle : public Component {
public:
    int group = 0;               // 0: stands alone
    Ref<UIWidget> activeMark;    // shows while it is on
    UIEventList onChange;
    static inline Ref<UIToggle> current;    // whose handlers are running

    bool GetValue() const { return _value; }
    void SetValue(bool value);
    static Ref<UIToggle> GetActiveToggle(int group);

    void OnClick();
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdateLook();
    bool _value = false;
    FIELDS_ON(UIToggle, Component, group, onChange, _value)
    MAYBE(UIToggle, activeMark)
    METHODS(UIToggle, OnClick, GetValue, SetValue)
};
