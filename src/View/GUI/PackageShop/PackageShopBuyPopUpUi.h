/*
 * Declares the popup that shows one offered package with its price and limits, working from the
 * product in its UiParam. The rows for its contents are kept in _rewards, and the price goes
 * through _priceBtCtx.
 */
#pragma once
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/MultiPriceBuyButtonCtx.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Asks before a package is bought: all that is in it, how many are left, and what it costs.
class PackageShopBuyPopUpUi : public UiCtrlT<PackageShopBuyPopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    // A reset time of 0 stands for a package without a periodic reset. It reads _uiParam, so the
    // param must be set before.
    bool IsPeriodic() const { return _uiParam->product.packageResetTime != 0; }

    struct Content {
        Ref<RewardEntryUiCtrl> _reward;
        Ref<UILabel> _name;
        Ref<Object> _line;
        FIELDS(Content, _reward, _name, _line)
    };

    Ref<Object> _newTag, _mileageGo;
    Ref<UITexture> _packageIcon;
    Ref<UILabel> _packageName, _packageDesc, _expiredTime, _packageLimit, _mileageAmount;
    std::vector<Content> _rewards;
    MultiPriceBuyButtonCtx _priceBtCtx;
    FIELDS_ON(PackageShopBuyPopUpUi, UiCtrl, _newTag, _mileageGo, _packageIcon, _packageName, _packageDesc, _expiredTime,
        _packageLimit, _mileageAmount, _rewards, _priceBtCtx)
};
