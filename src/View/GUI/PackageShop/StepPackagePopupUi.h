#pragma once
#include "Engine/Ui/UILabel.h"
#include "Framework/Time/DateTime.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct BuyShopProductResult;
struct ShopProduct;

// Packages by steps: each opens the next once it is bought up. They begin anew every week.
class StepPackagePopupUi : public UiCtrl {
public:
    void OnClickPurchseBt();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    struct Line {
        Ref<Object> rewardGo;
        Ref<RewardEntryUiCtrl> entry;
        Ref<UILabel> rewardLb;
        FIELDS(Line, rewardGo, entry, rewardLb)
    };

    void RequestStatus();
    void ShowNextStep();
    void ShowTime();
    void ShowLine(const Line& line, const Reward* reward) const;    // null: it hides
    std::vector<talk::OnError> GetErrors();
    void OnBought(const ShopProduct& product, const BuyShopProductResult& result);
    int GetPurchaseLevel() const;                            // the step that can be bought now
    std::shared_ptr<ShopProduct> GetShownProduct() const;    // or null
    int GetLeft(const ShopProduct& product) const;

    Ref<UILabel> _remainDayLb, _remainTimeLb, countLb, _lockedLb;
    Ref<TabCtrl> _tabCtrl;
    std::vector<Line> rewards;
    Line bonusReward;
    std::vector<Ref<Object>> stepOnGo;    // a mark for each step that is reached
    Ref<UISmartButton> purchaseBt;        // with the price
    int _currentTabIndex = 0;
    DateTime _endTime;    // of this week
    FIELDS_ON(StepPackagePopupUi, UiCtrl, _remainDayLb, _remainTimeLb, countLb, _lockedLb, _tabCtrl, rewards, bonusReward,
        stepOnGo, purchaseBt)
    METHODS(StepPackagePopupUi, OnClickPurchseBt)
};
