#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Quest.h"
#include "View/GUI/Controls/UISmartButton.h"

// A box on the way to many points or days: closed, closed and glowing, or opened.
class MissionRewardButtonUiCtrl : public Component {
public:
    using ClickCallback = std::function<void(const std::shared_ptr<Quest>&)>;

    std::shared_ptr<Quest> quest;

    void UpdateWith(const std::shared_ptr<Quest>& quest, ClickCallback onClick);    // a reward that waits has a red mark, too
    void UpdateWith(bool isOpen, bool blinks, std::string_view text, ClickCallback onClick);
    void OnClickBt();

private:
    Ref<Object> _back, _openedBox, _closedBox;
    Ref<UILabel> _point;
    Ref<UISmartButton> _button;
    ClickCallback _clickCallback;
    FIELDS_ON(MissionRewardButtonUiCtrl, Component, _back, _openedBox, _closedBox, _point, _button)
    METHODS(MissionRewardButtonUiCtrl, OnClickBt)
};
