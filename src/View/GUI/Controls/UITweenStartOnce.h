#pragma once
#include "Engine/Scene/Object.h"
#include "Engine/Ui/UITweener.h"

// Plays tweens from their beginning each time its object shows. Once hidden, the object stays so until somebody shows it.
class UITweenStartOnce : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { SetActive(false); }

private:
    std::vector<Ref<UITweener>> _tweeners;
    FIELDS_ON(UITweenStartOnce, Component, _tweeners)
};
