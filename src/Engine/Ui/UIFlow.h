#pragma once
#include "Engine/Ui/UIElement.h"

// A row or column that closes the gaps when something in it is hidden.
class UIFlow : public Component {
public:
    struct Item {
        Ref<Object> object;
        float length = 0, origin = 0;    // along the flow; where in that length the object's own place is
        FIELDS(Item, object, length, origin)
    };
    bool isVertical = false;
    float start = 0, length = 0;    // of the whole flow, in this object's space; a column runs downwards
    float gap = 0, align = 0;       // 0: at the start, 0.5: in the middle, 1: at the end
    std::vector<Item> items;

    void OnLateFrame() override;

private:
    uint64_t _shown = 0;    // one bit an item
    FIELDS_ON(UIFlow, Component, isVertical, start, length, gap, align, items)
};
