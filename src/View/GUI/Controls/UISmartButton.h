#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Controls/ButtonId.h"

// The button of all screens. One with a standard id and no handler closes its screen, with the id as the result.
class UISmartButton : public Component {
public:
    static inline Ref<UISmartButton> current;           // whose click is being handled

    static inline Ref<UISmartButton> pressingButton;    // that a finger holds down

    std::string _btId;
    UIEventList onClick;

    void SetText(std::string_view text);
    void Select(bool select);
    void SetClickHandler(std::function<void()> handler) { onClick.Set(std::move(handler)); }
    void OnClick();
    void OnPress(bool pressed) { pressingButton = pressed ? this : nullptr; }
    void ForceUnpress() { OnPress(false); }

private:
    Ref<UILabel> _label;
    Ref<Object> _selectedGo, _unselectedGo;             // each shows in its state
    FIELDS_ON(UISmartButton, Component, _btId, onClick)
    MAYBE(UISmartButton, _label, _selectedGo, _unselectedGo)
    METHODS(UISmartButton, OnClick, OnPress)
    ALIASES(UISmartButton, "id=_btId")
};
