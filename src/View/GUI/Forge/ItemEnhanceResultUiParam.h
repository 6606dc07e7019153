#pragma once
#include "Entity/Item.h"
#include "Ports/UiParam.h"

#include <optional>

enum class ItemOptType : int;

// What the forge has made of an item.
struct ItemEnhanceResultUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemEnhanceResultUi;
    enum class Rows {
        Enhance /* the main option if it has changed */,
        Evolve /* and all sub options */,
        Lapidary /* the main option */,
        Options
    };
    UiId shownAs = screen;    // the forge has a screen for each kind of work
    std::string title;
    std::shared_ptr<IItem> previousItem;    // a copy from before
    std::shared_ptr<IItem> item;
    Rows type{};
    // The only value that has changed, in place of the rows.
    struct Stat {
        ItemOptType type{};
        int before = 0, after = 0;
    };
    std::optional<Stat> stat;
};
