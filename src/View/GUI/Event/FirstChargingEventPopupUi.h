#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// What the first purchase of crystals brings besides. The player may decline it for a day, so that it doesn't open by itself.
class FirstChargingEventPopupUi : public UiCtrl {
public:
    void OnClickChargingBt();
    void OnClickNoThanksToday();

    void OnInit() override;

private:
    Ref<UITexture> _title;
    Ref<UILabel> _sign0, _sign1, _etcSentence;
    Ref<Object> _checkFlag;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    FIELDS_ON(FirstChargingEventPopupUi, UiCtrl, _title, _sign0, _sign1, _etcSentence, _checkFlag, _entries)
    METHODS(FirstChargingEventPopupUi, OnClickChargingBt, OnClickNoThanksToday)
};
