#include "View/GUI/Controls/UISmartButton.h"

#include "View/GUI/Base/UiCtrl.h"

COMPONENT(UISmartButton)

void UISmartButton::SetText(std::string_view text)
{
    if (_label)
        _label->SetText(text);
}

void UISmartButton::Select(bool select)
{
    if (_selectedGo)
        _selectedGo->SetActive(select);
    if (_unselectedGo)
        _unselectedGo->SetActive(!select);
}

void UISmartButton::OnClick()
{
    current = this;
    if (!onClick.IsEmpty())
        onClick.Run();
    else if (const Ref<UiCtrl> owner = GetObject().FindUp<UiCtrl>(); owner && (_btId == ButtonId::Ok || _btId == ButtonId::Cancel || _btId == ButtonId::Close))
        owner->Close(UiResult{_btId});
    current = nullptr;
}
