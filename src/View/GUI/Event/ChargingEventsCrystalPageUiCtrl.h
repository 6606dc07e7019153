#pragma once
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Event/EventPageUi.h"

// Subscriptions: bought once, each pays out crystals every day for a while.
class ChargingEventsCrystalPageUiCtrl : public EventPageUi {
public:
    void OnClickBuyBt();    // these two tell their row by the button's id
    void OnClickMissionReward();
    void OnClickReward();    // where the missions pay, too
    void OnClickCharging();

private:
    struct Row {
        Ref<Object> _listItem, _backDimmer, _activateWord, _complete;
        Ref<UILabel> _eventTitle, _eventSubTitle, _rewardDesc, _activateCounter;
        Ref<UISmartButton> _buyBt, _questCompleteBt;
        FIELDS(Row, _listItem, _backDimmer, _activateWord, _complete, _eventTitle, _eventSubTitle, _rewardDesc, _activateCounter,
            _buyBt, _questCompleteBt)
    };

    void ShowContent(bool keepScrollPos) override;
    void ShowRow(const Row& row, int index);
    std::shared_ptr<ShopProduct> FindProduct(int index) const;    // that buys the subscription

    std::vector<Row> _rows;
    FIELDS_ON(ChargingEventsCrystalPageUiCtrl, EventPageUi, _rows)
    METHODS(ChargingEventsCrystalPageUiCtrl, OnClickBuyBt, OnClickMissionReward, OnClickReward, OnClickCharging)
};
