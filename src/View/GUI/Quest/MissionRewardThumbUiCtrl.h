#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Reward.h"
#include "View/GUI/Base/UiCtrl.h"

// A reward's icon and count. It is explained while a finger holds it down.
class MissionRewardThumbUiCtrl : public UiCtrl {
public:
    void UpdateWith(const Reward& newReward);

    void OnEnableUI() override;

private:
    void OnPressCallback(const Object* object, bool isPressed) const;

    Ref<UITexture> _icon;
    Ref<UILabel> _cnt;
    Reward reward;
    FIELDS_ON(MissionRewardThumbUiCtrl, UiCtrl, _icon, _cnt)
};
