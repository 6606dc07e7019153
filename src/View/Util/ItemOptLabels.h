#pragma once
#include "Engine/Base/Ref.h"

#include <string_view>

class UILabel;
struct Item;
struct ItemDef;

// An option of an item in a row of a screen: its name, its value, and what it is worth more or less than that of another item.
// Option 0 is the main one. `comparison` may be none.
namespace GameViewUtil {
    void FillItemOptLabelsWithItem(Ref<UILabel> name, Ref<UILabel> value, Ref<UILabel> comparison, const Item& item, int optIndex,
        const Item* comparedWith = nullptr);
    // What such an item may have.
    void FillItemOptLabelsWithItemDef(
        Ref<UILabel> name, Ref<UILabel> value, Ref<UILabel> comparison, const ItemDef& itemDef, int optIndex);

    // What is gained in green, what is lost in red, and nothing where both are equal. The text is the size of the difference.
    void ShowDifference(const Ref<UILabel>& label, int difference, std::string_view size);
}
