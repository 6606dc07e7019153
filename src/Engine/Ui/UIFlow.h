#pragma once
#include "Engine/Ui/UIElement.h"

// A row or column that closes the gaps when something in it is hidden, and shares what is left among those that want a share.
class UIFlow : public Component {
public:
    // What grows or moves with an item: by how much for each unit.
    struct Follower {
        Ref<Object> object;
        float move = 0, grow = 0;
        float length = 0;    // as it is now
        FIELDS(Follower, object, move, grow, length)
    };
    struct Item {
        Ref<Object> object;
        float length = 0, origin = 0;    // along the flow; where in that length the object's own place is
        bool isShare = false;
        std::vector<Follower> followers;    // of a share; the item itself, too
        FIELDS(Item, object, length, origin, isShare, followers)
    };
    bool isVertical = false;
    float start = 0, length = 0;    // of the whole flow, in this object's space; a column runs downwards
    float gap = 0, align = 0;       // 0: at the start, 0.5: in the middle, 1: at the end
    std::vector<Item> items;

    void OnLateFrame() override;

private:
    void SetLength(Item& item, float wanted) const;

    uint64_t _shown = 0;    // one bit an item
    FIELDS_ON(UIFlow, Component, isVertical, start, length, gap, align, items)
};
