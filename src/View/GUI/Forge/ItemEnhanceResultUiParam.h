#pragma once
#include "Net/Entity/Item.h"
#include "Ports/UiParam.h"

enum class ItemOptType : int;

// What the forge has made of an item.
struct ItemEnhanceResultUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemEnhanceResultUi;
    enum class Rows { Enhance /* what has changed */, Evolve /* and all sub options */, Lapidary /* the main option */, Options };
    std::string title;
    std::shared_ptr<IItem> previousItem;    // a copy from before
    std::shared_ptr<IItem> item;
    Rows type{};
};
