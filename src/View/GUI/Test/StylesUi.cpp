#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// The page of the shared styles. Some of its tabs are chosen.
class StylesUi : public UiCtrl {
public:
    void OnFirstFrame() override
    {
        UiCtrl::OnFirstFrame();
        for (const Ref<UISmartButton>& tab : _chosen)
            tab->Select(true);
    }

private:
    std::vector<Ref<UISmartButton>> _chosen;
    FIELDS_ON(StylesUi, UiCtrl, _chosen)
};

COMPONENT(StylesUi)
