#pragma once
#include "Entity/Shop.h"
#include "View/GUI/Base/UiCtrl.h"

// A page of the summon screen.
class SummonBaseUi : public UiCtrl {
public:
    bool InterLocking = false;    // neither tabs nor the bar at the top answer
    std::string figure;           // of Models/Character, who stands in the circle; none: nobody

    // What the page offers. Not every page needs the shop's answer; `index` is a SummonJob. The callback refreshes the tabs' marks.
    virtual void UpdateGachaInfo(const GetShopProductsResult* /*shop*/, std::function<void()> onUpdateRedMark, int /*index*/)
    {
        if (onUpdateRedMark)
            this->onUpdateRedMark = std::move(onUpdateRedMark);
    }
    void OnClose() override { onUpdateRedMark = {}; }

protected:
    void UpdateRedMarks() const
    {
        if (onUpdateRedMark)
            onUpdateRedMark();
    }

    std::function<void()> onUpdateRedMark;
    FIELDS_ON(SummonBaseUi, UiCtrl)
};
