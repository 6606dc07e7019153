/*
 * Lets a scroll view come to rest on one of the children below this component. The end of a drag
 * calls Recenter, which picks the child nearest to where the momentum would end, perhaps exchanges
 * it for the neighbouring page, and hands it to CenterOn; that starts a spring on the view's
 * object.
 */
#include "Engine/Ui/UICenterOnChild.h"

#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISpring.h"

#include <algorithm>

COMPONENT(UICenterOnChild)

Ref<UIScrollView> UICenterOnChild::FindView() const { return GetObject().FindUp<UIScrollView>(); }

void UICenterOnChild::OnEnabled()
{
    const Ref<UIScrollView> view = FindView();
    if (!view)
        return;
    view->centerOnChild = this;
    // Removed first, so that enabling it again does not make one drag call Recenter twice.
    view->onDragFinished.Remove<&UICenterOnChild::Recenter>(this);
    view->onDragFinished.Add<&UICenterOnChild::Recenter>(this);
}

void UICenterOnChild::OnFirstFrame()
{
    // A child that CenterOn has chosen before the first frame stays.
    if (!_centered)
        Recenter();
}

static Vec3 MiddleOf(UIPanel& panel)
{
    const std::array<Vec3, 4> corners = panel.GetWorldCorners();
    return (corners[0] + corners[2]) * 0.5f;
}

Ref<Object> UICenterOnChild::FindNearest(Vec3 worldPoint) const
{
    Ref<Object> nearest;
    float best = 0;
    for (Object* child : GetObject().GetChildren()) {
        const float distance = (child->GetPosition() - worldPoint).SqrLength();
        if (!child->IsActive() || (nearest && distance >= best))
            continue;
        nearest = child;
        best = distance;
    }
    return nearest;
}

// A short flick that did not reach the neighbour's half of the way still turns the page.
Ref<Object> UICenterOnChild::FindNextPage(const Ref<Object>& nearest) const
{
    const Touch* touch = UICamera::CurrentTouch();
    if (!touch || nextPageThreshold <= 0 || nearest != _centered)
        return nearest;
    // Positive means onward: a finger moved 60 pixels to the left gives 60, and with a threshold
    // of 40 page 2 of 5 is followed by page 3.
    const float drag = FindView()->CanMoveHorizontally() ? -touch->totalDelta.x : touch->totalDelta.y;
    if (std::abs(drag) <= nextPageThreshold)
        return nearest;
    std::vector<Object*> pages;
    std::ranges::copy_if(GetObject().GetChildren(), std::back_inserter(pages), &Object::IsActive);
    // The nearest child is active, so it is in pages, and pages is not empty; the clamp below
    // holds the first and last page in place.
    const auto present = std::ranges::find(pages, nearest.Get()) - pages.begin();
    return pages[size_t(std::clamp<ptrdiff_t>(present + (drag > 0 ? 1 : -1), 0, std::ssize(pages) - 1))];
}

void UICenterOnChild::Recenter()
{
    const Ref<UIScrollView> view = FindView();
    if (!view || !IsActiveAndEnabled() || !view->GetPanel())
        return;
    // Where the momentum would carry the content decides.
    Vec3 momentum = view->GetMomentum() * view->factors.momentumAmount;
    const Vec3 travel = springs::Dampen(momentum, view->factors.momentumDampingFactor, 2);
    // Content carried to the right is the same as a middle moved to the left, hence the minus.
    if (const Ref<Object> nearest = FindNearest(MiddleOf(*view->GetPanel()) - travel * 0.01f))
        CenterOn(FindNextPage(nearest));
}

void UICenterOnChild::CenterOn(const Ref<Object>& child)
{
    const Ref<UIScrollView> view = FindView();
    if (!view || !child || !view->GetPanel())
        return;
    _centered = child;
    Object& moved = view->GetObject();
    const Vec3 offset = moved.ToLocal(child->GetPosition()) - moved.ToLocal(MiddleOf(*view->GetPanel()));
    const Vec3 target =
        moved.GetLocalPosition() - Vec3{view->CanMoveHorizontally() ? offset.x : 0, view->CanMoveVertically() ? offset.y : 0};
    UISpring::Begin(moved, target, springStrength).onFinished = onFinished;
    if (const auto tell = onCenter)    // it may replace itself
        tell(child);
}
