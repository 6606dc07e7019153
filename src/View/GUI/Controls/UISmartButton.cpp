#include "View/GUI/Controls/UISmartButton.h"

#include "View/GUI/Base/UiCtrl.h"

COMPONENT(UISmartButton)

void UISmartButton::SetText(std::string_view text)
{
    if (_label)
        _label->SetText(text);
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
