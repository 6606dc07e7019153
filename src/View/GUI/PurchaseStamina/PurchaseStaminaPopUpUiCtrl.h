#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/PurchaseStamina/ChargeStaminaUiParam.h"

// Sells a portion of stamina. Each one of a day costs more than the one before.
class PurchaseStaminaPopUpUiCtrl : public UiCtrlT<ChargeStaminaUiParam> {
public:
    void OnCharge();

    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void ShowPrice();
    void OnCharged();

    Ref<UILabel> _title, _message, _useDailyLimit, _srcGoodsName, _srcGoodsCount, _destGoodsCount;
    Ref<UISprite> _srcGoodsImg;
    FIELDS_ON(PurchaseStaminaPopUpUiCtrl, UiCtrl, _title, _message, _useDailyLimit, _srcGoodsName, _srcGoodsCount,
        _destGoodsCount, _srcGoodsImg)
    METHODS(PurchaseStaminaPopUpUiCtrl, OnCharge)
};
