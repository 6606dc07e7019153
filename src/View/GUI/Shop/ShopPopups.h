#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/ShopBoxes.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Asks before something is bought: what it is, what it costs, and which heroes wait for it.
class ShopGreenMarkBuyPopUpUiCtrl : public UiCtrlT<ShopBuyPopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    struct OptDesc {
        Ref<UILabel> name, value;
        FIELDS(OptDesc, name, value)
    };
    void ShowGoods(const Reward& reward);
    void ShowPrice();
    void ShowParty();

    Ref<RewardEntryUiCtrl> _product;
    Ref<UILabel> _name, _have, _buyCnt, _desc, _pay, _originalPriceLb;
    Ref<Object> _infosGearItem;
    std::vector<OptDesc> _opts;
    Ref<UISprite> _unit;
    Ref<Object> _partyInfo;
    std::vector<Ref<HeroThumbUi>> _heros;
    std::vector<Ref<UILabel>> haveCountLbs;
    FIELDS_ON(ShopGreenMarkBuyPopUpUiCtrl, UiCtrl, _product, _name, _have, _buyCnt, _desc, _pay, _originalPriceLb, _infosGearItem,
        _opts, _unit, _partyInfo, _heros, haveCountLbs)
};

// Asks before a shop gets new goods at once.
class ShopInitPopUpUiCtrl : public UiCtrlT<ShopInitPopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UISprite> _unit;
    Ref<UILabel> _pay, _initCount;
    FIELDS_ON(ShopInitPopUpUiCtrl, UiCtrl, _unit, _pay, _initCount)
};
