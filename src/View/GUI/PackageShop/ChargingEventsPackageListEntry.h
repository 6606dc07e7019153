#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Shop.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A package that is sold for money: what is in it, and what it costs now and otherwise.
class ChargingEventsPackageListEntry : public Component {
public:
    void UpdateData(const ShopProduct& product, std::function<void()> onBuy);
    void ShowPrice(std::string_view price);    // in place of the table's
    void OnClickBuyBt() { _onBuy(); }

private:
    Ref<UILabel> _title, _costPrice, _vipPointReward;
    Ref<Object> _mileageGo;
    Ref<UISmartButton> _buyBt;    // with the price
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    std::function<void()> _onBuy;
    FIELDS_ON(ChargingEventsPackageListEntry, Component, _costPrice, _vipPointReward, _mileageGo, _buyBt, _entries)
    MAYBE(ChargingEventsPackageListEntry, _title)
    METHODS(ChargingEventsPackageListEntry, OnClickBuyBt)
};
