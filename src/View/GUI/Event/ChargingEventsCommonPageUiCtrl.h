#pragma once
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Event/EventPageUi.h"

// An event that only has something to say. One of them leads to the player's friends.
class ChargingEventsCommonPageUiCtrl : public EventPageUi {
public:
    void OnClickBt();

private:
    void ShowContent(bool keepScrollPos) override;

    Ref<UITexture> _image;
    Ref<UILabel> _sentence0, _sentence1;
    Ref<UISmartButton> _btn;
    FIELDS_ON(ChargingEventsCommonPageUiCtrl, EventPageUi, _image, _sentence0, _sentence1, _btn)
    METHODS(ChargingEventsCommonPageUiCtrl, OnClickBt)
};
