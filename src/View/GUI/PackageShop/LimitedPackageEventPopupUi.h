#pragma once
#include "Entity/TimedEvent.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/PackageShop/ChargingEventsPackageListEntry.h"

// Packages of a limited edition, side by side. All of them share one number of purchases.
class LimitedPackageEventPopupUi : public UiCtrl {
public:
    void OnClickCoolingoffRightView();
    void RestorePurchase();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void Buy(const std::shared_ptr<ShopProduct>& product);
    void ShowTime();

    Ref<UILabel> _title, _endDay, _endTime, _sale, _buyCount;
    Ref<Object> _dollPivot, _restoreBt;
    std::vector<Ref<ChargingEventsPackageListEntry>> _entries;
    Ref<RewardEntryUiCtrl> _bonusRewardEntry;    // for whoever buys one
    std::shared_ptr<TimedEvent> _event;
    FIELDS_ON(LimitedPackageEventPopupUi, UiCtrl, _title, _endDay, _endTime, _sale, _buyCount, _dollPivot, _entries,
        _bonusRewardEntry, _restoreBt)
    METHODS(LimitedPackageEventPopupUi, OnClickCoolingoffRightView, RestorePurchase)
};
