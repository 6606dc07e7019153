/*
 * Lays out a row or column anew when the set of active items changes. OnLateFrame packs that set
 * into a bit mask and compares it with the last one; on a difference it places the active items
 * one behind the other, and SetLength hands a share's new length on to its followers.
 */
#include "Engine/Ui/UIFlow.h"

#include "Engine/Ui/UIScrollView.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIFlow)

static bool IsShown(const UIFlow::Item& item) { return item.object && item.object->IsActiveSelf(); }

void UIFlow::OnLateFrame()
{
    uint64_t shown = 1ull << 63;    // so that the first frame differs
    // Begins one gap below zero because each item adds a gap: three of 100 with gap 10 give 320.
    float fixed = -gap, shares = 0;
    for (size_t i = 0; i < items.size(); i++) {
        if (!IsShown(items[i]))
            continue;
        shown |= 1ull << (i % 63);
        fixed += gap + (items[i].isShare ? 0 : items[i].length);
        shares += items[i].isShare;
    }
    if (shown == _shown)
        return;
    _shown = shown;
    // Align only counts without shares: in a length of 500, 320 fixed and align 0.5 start 90 in.
    float along = shares > 0 ? 0 : (length - fixed) * align;
    for (Item& item : items) {
        if (!IsShown(item))
            continue;
        if (item.isShare)
            SetLength(item, std::max(0.f, (length - fixed) / shares));
        Vec3 place = item.object->GetLocalPosition();
        (isVertical ? place.y : place.x) = isVertical ? start - along - item.origin : start + along + item.origin;
        item.object->SetLocalPosition(place);
        along += item.length + gap;
    }
}

void UIFlow::SetLength(Item& item, float wanted) const
{
    const float more = wanted - item.length;
    if (std::abs(more) < 1)    // rounded when the layout was made
        return;
    item.length = wanted;
    for (Follower& follower : item.followers) {
        if (!follower.object)
            continue;
        follower.length += follower.grow * more;
        if (const Ref<UIWidget> widget = follower.object->Get<UIWidget>())
            isVertical ? widget->SetHeight(int(follower.length)) : widget->SetWidth(int(follower.length));
        if (const Ref<UIPanel> panel = follower.object->Get<UIPanel>()) {
            Vec4 clip = panel->GetBaseClip();
            (isVertical ? clip.w : clip.z) = follower.length;
            panel->SetBaseClip(clip);
        }
        // The flow sets the item's own position right after this, so its move goes into origin; a
        // position set here would be overwritten. A column subtracts origin, hence the turned
        // sign.
        const float move = follower.move * more;
        if (follower.object == item.object)    // which this flow places
            item.origin += isVertical ? -move : move;
        else
            follower.object->SetLocalPosition(
                follower.object->GetLocalPosition() + (isVertical ? Vec3{0, move, 0} : Vec3{move, 0, 0}));
        if (const Ref<UIScrollView> view = follower.object->Get<UIScrollView>())
            view->OnPanelResized();
    }
}
