#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/ContentsUnlockPopupUiParam.h"

// Announces a content of the game that has just opened.
class ContentsUnlockPopupUi : public UiCtrlT<ContentsUnlockPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _titleLb;
    Ref<UISprite> _iconSp;
    FIELDS_ON(ContentsUnlockPopupUi, UiCtrl, _titleLb, _iconSp)
};

// Leads to the publisher's page about subscriptions. Whoever carries it shows it when there is something to say.
class SubscriptionUiCtrl : public UiCtrl {
public:
    void OnInit() override;
    void OnClickBt();

private:
    Ref<UISmartButton> _bt;
    FIELDS_ON(SubscriptionUiCtrl, UiCtrl, _bt)
    METHODS(SubscriptionUiCtrl, OnClickBt)
};
