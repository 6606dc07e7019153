#include "Engine/Ui/UIFlow.h"

COMPONENT(UIFlow)

void UIFlow::OnLateFrame()
{
    uint64_t shown = 1ull << 63;    // so that the first frame differs
    float used = -gap;
    for (size_t i = 0; i < items.size(); i++) {
        if (!items[i].object || !items[i].object->IsActiveSelf())
            continue;
        shown |= 1ull << (i % 63);
        used += items[i].length + gap;
    }
    if (shown == _shown)
        return;
    _shown = shown;
    float along = (length - used) * align;
    for (const Item& item : items) {
        if (!item.object || !item.object->IsActiveSelf())
            continue;
        Vec3 place = item.object->GetLocalPosition();
        (isVertical ? place.y : place.x) = isVertical ? start - along - item.origin : start + along + item.origin;
        item.object->SetLocalPosition(place);
        along += item.length + gap;
    }
}
