#pragma once
#include "View/GUI/Event/EventPageUi.h"
#include "View/GUI/PackageShop/ChargingEventsPackageListEntry.h"

// The starter package as a page of the event centre. Whoever buys it here finds it sold at home, too.
class ChargingEventsBeginnerPackagePopUpUiCtrl : public EventPageUi {
public:
    void OnClickSubscription();
    void RestorePurchase();

    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void ShowContent(bool keepScrollPos) override;
    void Buy();
    void ShowTime();

    Ref<UILabel> _day, _time, _desc0, _desc2;
    Ref<ChargingEventsPackageListEntry> _card;
    Ref<Object> _applicationForm, _restoreBt;
    FIELDS_ON(
        ChargingEventsBeginnerPackagePopUpUiCtrl, EventPageUi, _day, _time, _desc0, _desc2, _card, _applicationForm, _restoreBt)
    METHODS(ChargingEventsBeginnerPackagePopUpUiCtrl, OnClickSubscription, RestorePurchase)
};
