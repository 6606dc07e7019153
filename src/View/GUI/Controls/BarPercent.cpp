#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"

// A label in a bar that says how far it has come:  bar *x14
//                                                    label 70x24 @top-right 0,-28 +BarPercent
class BarPercent : public Component {
public:
    void OnLateFrame() override
    {
        const Ref<UILabel> label = GetObject().Get<UILabel>();
        const Ref<UIProgressBar> bar = GetObject().FindUp<UIProgressBar>();
        if (!label || !bar || _shown == int(bar->GetValue() * 100))
            return;
        _shown = int(bar->GetValue() * 100);
        label->SetText(std::to_string(_shown) + "%");
    }

private:
    int _shown = -1;
    FIELDS_ON(BarPercent, Component)
};

COMPONENT(BarPercent)
