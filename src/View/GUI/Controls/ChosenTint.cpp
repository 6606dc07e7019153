#include "View/GUI/Controls/ChosenTint.h"

#include "Engine/Ui/UILabel.h"
#include "View/GUI/Controls/UISmartButton.h"

COMPONENT(ChosenTint)

void ChosenTint::OnLateFrame()
{
    const Ref<UILabel> label = GetObject().Get<UILabel>();
    const Ref<UISmartButton> tab = GetObject().GetParent()->Get<UISmartButton>();
    if (!label || !tab || _shown == int(tab->IsSelected()))
        return;
    _shown = tab->IsSelected();
    const Color color = _shown ? chosen : other;
    label->SetGradient(color, color);    // the label's own colour belongs to the button, which darkens it
}
