#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Ports/ILotteryManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Shop/BannersUi.h"
#include "View/GUI/Summon/SummonBaseUi.h"

// Summons of heroes of one job, high or legendary, for its stones: one to ten at once.
class SummonStoneUi_Renewal1 : public SummonBaseUi {
public:
    void OnClickPlusBt();
    void OnClickMinusBt();
    void OnClickBuyBt();
    void OnClickStoneBt();

    void UpdateGachaInfo(const GetShopProductsResult* shop, std::function<void()> onUpdateRedMark, int index) override;

private:
    static constexpr int maxCount = 10;

    // One of the two classes of summons, with its half of the page.
    struct Column {
        Ref<UILabel> _title, _desc, _onceSummonPrice, _amount, _batBtLb;
        Ref<UISprite> _onceSummonUnit, _amountUnit;
        Ref<UISmartButton> _onceSummonBt, _plusBt, _minusBt;
        int unit = 0, price = 0, count = 1;
        FIELDS(Column, _title, _desc, _onceSummonPrice, _amount, _batBtLb, _onceSummonUnit, _amountUnit, _onceSummonBt, _plusBt,
            _minusBt)
    };

    void RequestShop();
    void UpdateUis();
    void ShowColumn(int summonClass);
    void ShowCount(Column& column) const;
    Column& GetClicked();
    void BuyProc(int cell);

    std::vector<Column> _columns;    // high, legendary
    Ref<BannersUi> _banner;
    std::vector<std::string> _npc;    // the figure of each job
    SummonJob currIdx{};
    FIELDS_ON(SummonStoneUi_Renewal1, SummonBaseUi, _columns, _banner, _npc)
    METHODS(SummonStoneUi_Renewal1, OnClickPlusBt, OnClickMinusBt, OnClickBuyBt, OnClickStoneBt)
};
