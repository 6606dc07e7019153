#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"

// The parts of a buy button that shows several prices. A screen has one for each number of prices and shows the one that fits.
struct MultiPriceBuyButtonCtx {
    struct Entry {
        Ref<UISprite> frameSp, unitSp;    // unitSp: the icon of the game's own money
        Ref<UILabel> unitLb, priceLb;     // unitLb: the currency of a store's price
        FIELDS(Entry, frameSp, priceLb)
        MAYBE(Entry, unitSp, unitLb)
    };
    Ref<Object> rootGo;
    std::vector<Entry> entries;
    FIELDS(MultiPriceBuyButtonCtx, rootGo, entries)
};
