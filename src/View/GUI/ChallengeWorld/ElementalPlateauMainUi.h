#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/ChallengeWorld/ElementalPlateauMainUiParam.h"

// A way onto the plateau.
class ElementalPlateauChoiceButton : public Component {
public:
    enum class State { None, Enabled, Disbled, Locked };

    std::function<void(bool isOpen)> onClick;
    State state{};

    void OnClickButton();

private:
    Ref<UILabel> titleLbl, nameLbl, countLbl, timeLbl;
    Ref<UISprite> iconSpr;
    Ref<Object> onObj, offObj;
    FIELDS_ON(ElementalPlateauChoiceButton, Component, titleLbl, nameLbl, countLbl, timeLbl, iconSpr, onObj, offObj)
    METHODS(ElementalPlateauChoiceButton, OnClickButton)
};

// The plateau of the elements. Nobody has found the way up yet: its four gates stay closed.
class ElementalPlateauMainUi : public UiCtrlT<ElementalPlateauMainUiParam> {
public:
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    std::vector<Ref<ElementalPlateauChoiceButton>> choiceButtons;
    FIELDS_ON(ElementalPlateauMainUi, UiCtrl, choiceButtons)
};
