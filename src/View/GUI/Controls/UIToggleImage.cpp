#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UIToggle.h"

// Gives a sprite another picture while a toggle is on. The toggle calls it when it changes.
class UIToggleImage : public Component {
public:
    void OnValueChange()
    {
        targetSprite->SetSpriteName(target->GetValue() ? activateSprite : deactivateSprite);
        targetSprite->MakePixelPerfect();
    }

private:
    Ref<UIToggle> target;
    Ref<UISprite> targetSprite;
    std::string activateSprite, deactivateSprite;
    FIELDS_ON(UIToggleImage, Component, target, targetSprite, activateSprite, deactivateSprite)
    METHODS(UIToggleImage, OnValueChange)
};
COMPONENT(UIToggleImage)
