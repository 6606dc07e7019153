/*
 * Moves a content by finger, wheel or scroll bar and brings it back when it leaves its bounds. A
 * drag moves it directly and builds up momentum; OnLateFrame then spends momentum and wheel input,
 * lets a spring finish, and at last rests on a whole pixel. Direct moves go through SetPlace,
 * which keeps clip area and bars in step. Bounds are measured when first asked for and stay until
 * marked stale. `_isUpdatingBars` keeps view and bars from driving each other in a circle, and
 * `hold`, shared by all views, lets one finger drive at a time.
 */
#include "Engine/Ui/UIScrollView.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/Fingers.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UICenterOnChild.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UISpring.h"

#include <algorithm>
#include <cmath>
#include <utility>

COMPONENT(UIScrollView)

static constexpr float restrictStrength = 13, wheelStrength = 20;
static constexpr float wheelPush = 0.172f;    // of each notch, as it is used up
static constexpr float restingSpeed = 0.0001f;

UIPanel* UIScrollView::GetPanel() { return GetObject().Get<UIPanel>().Get(); }

void UIScrollView::OnFirstFrame()
{
    // A type outside the list keeps the view's own factors; a negative one turns into a huge
    // size_t and falls outside too.
    if (size_t(factorType) < commonFactors.size())
        factors = commonFactors[size_t(factorType)];
    WatchScrollBars();
    UpdateScrollbars(true);
}

// The content

UIBounds UIScrollView::CalculateBounds()
{
    // Measured in this object's own space, so scrolling does not make the bounds stale.
    UIBounds bounds;
    for (const Object* child : GetObject().GetChildren())
        bounds.Add(UIBounds::OfTree(*child, &GetObject()));
    return bounds;
}

const UIBounds& UIScrollView::GetBounds()
{
    if (!_areBoundsKnown)
        _bounds = CalculateBounds();
    _areBoundsKnown = true;
    return _bounds;
}

bool UIScrollView::CanMoveHorizontally() const
{
    return movement == ScrollMovement::Horizontal || movement == ScrollMovement::Unrestricted
        || (movement == ScrollMovement::Custom && customMovement.x != 0);
}

bool UIScrollView::CanMoveVertically() const
{
    return movement == ScrollMovement::Vertical || movement == ScrollMovement::Unrestricted
        || (movement == ScrollMovement::Custom && customMovement.y != 0);
}

// The bar setting decides here too: only a clipped, restricted view with OnlyIfNeeded refuses to
// move a content that fits. The others can be dragged however short the content is.
bool UIScrollView::ShouldMove()
{
    UIPanel* panel = GetPanel();
    if (!panel || panel->clipMode == ClipMode::None || !restrictWithinPanel || showScrollBars != ScrollBarShow::OnlyIfNeeded)
        return true;
    const Vec3 size = GetBounds().GetSize();
    const Vec2 view = panel->GetViewSize();
    return (CanMoveHorizontally() && size.x > view.x) || (CanMoveVertically() && size.y > view.y);
}

// Moving

void UIScrollView::SetPlace(Vec3 localPosition)
{
    GetObject().SetLocalPosition(localPosition);
    // An object moved to y = 40 gets a clip offset of -40, and the two cancel out for the window.
    if (UIPanel* panel = GetPanel())
        panel->SetClipOffset({-localPosition.x, -localPosition.y});
    UpdateScrollbars(false);
}

void UIScrollView::MoveRelative(Vec3 offset) { SetPlace(GetObject().GetLocalPosition() + offset); }

void UIScrollView::MoveAbsolute(Vec3 worldOffset)
{
    const Object* parent = GetObject().GetParent();
    // Turned as a direction, not as a point: the parent's position must not enter into an offset.
    MoveRelative(parent ? parent->GetLocalToWorld().Inverse().Vector(worldOffset) : worldOffset);
}

bool UIScrollView::RestrictWithinBounds(bool isInstant)
{
    return RestrictWithinBounds(isInstant, CanMoveHorizontally(), CanMoveVertically());
}

bool UIScrollView::RestrictWithinBounds(bool isInstant, bool horizontally, bool vertically)
{
    UIPanel* panel = GetPanel();
    if (!panel)
        return false;
    const UIBounds& bounds = GetBounds();
    Vec3 offset = panel->ConstrainOffset({bounds.min.x, bounds.min.y}, {bounds.max.x, bounds.max.y});
    offset = {horizontally ? offset.x : 0, vertically ? offset.y : 0};
    // This is a squared length, so being up to about 0.32 units out still counts as in place.
    if (offset.SqrLength() <= 0.1f)
        return false;
    // The spring branch leaves the momentum alone; it goes on fading in Coast while the spring
    // pulls.
    if (!isInstant && dragEffect == ScrollEffect::MomentumAndSpring) {
        const Vec3 target = GetObject().GetLocalPosition() + offset;
        UISpring::Begin(GetObject(), {std::round(target.x), std::round(target.y), target.z}, restrictStrength);
        return true;
    }
    MoveRelative(offset);
    // Only a corrected axis loses its momentum, so a view that moves both ways keeps sliding along
    // the other.
    _momentum = {std::abs(offset.x) > 0.01f ? 0 : _momentum.x, std::abs(offset.y) > 0.01f ? 0 : _momentum.y};
    _scrollAmount = 0;
    return true;
}

void UIScrollView::SetDragAmount(float x, float y, bool updateScrollbars)
{
    UIPanel* panel = GetPanel();
    const UIBounds& bounds = GetBounds();
    if (!panel || bounds.isEmpty)
        return;
    DisableSpring();
    const Vec4 clip = panel->GetBaseClip();
    const Vec2 padding = panel->clipMode == ClipMode::Soft ? panel->clipSoftness : Vec2{};
    // Soft edges do not count as window, so the ends of the content come to stand clear of the
    // fade.
    const float halfWidth = clip.z / 2 - padding.x, halfHeight = clip.w / 2 - padding.y;
    // The middle of the window, seen from the content.
    const float middleX = Lerp(bounds.min.x + halfWidth, bounds.max.x - halfWidth, x);
    // Runs from the top down. A content from -600 to 0 in a window of 200 without soft edges has
    // its middle at -100 for 0 and at -500 for 1; with clip.y at 0 the object stands at 100 or
    // 500.
    const float middleY = Lerp(bounds.max.y - halfHeight, bounds.min.y + halfHeight, y);
    Vec3 place = GetObject().GetLocalPosition();
    if (CanMoveHorizontally())
        place.x = clip.x - middleX;
    if (CanMoveVertically())
        place.y = clip.y - middleY;
    // When the bars themselves caused the move, UpdateScrollbars must not write back to them.
    _isUpdatingBars = !updateScrollbars;
    SetPlace(place);
    _isUpdatingBars = false;
}

void UIScrollView::ResetPosition()
{
    // Must come first, since SetDragAmount reads the bounds.
    MarkBoundsStale();
    _momentum = {};
    _scrollAmount = 0;
    SetDragAmount(0, 0, true);
}

void UIScrollView::DisableSpring()
{
    if (const Ref<UISpring> spring = GetObject().Get<UISpring>())
        spring->SetEnabled(false);
}

// Scroll bars

class WheelRelay : public Component {
public:
    // Stands on a scroll bar's object, so that a wheel turned over the bar scrolls the view as
    // well.
    Ref<UIScrollView> view;
    void OnScroll(float amount) { view ? view->Scroll(amount) : void(); }
    METHODS(WheelRelay, OnScroll)
};

void UIScrollView::WatchScrollBars()
{
    for (const Ref<UIScrollBar>& bar : {horizontalScrollBar, verticalScrollBar}) {
        if (!bar)
            continue;
        // The handler stays with the bar, which may outlive this view, so it holds a reference
        // that it can test.
        const Ref<UIScrollView> self = this;
        bar->GetObject().GetOrAdd<WheelRelay>().view = this;
        bar->onChange.Add([self] {
            if (self)
                self->OnScrollBarChanged();
        });
    }
}

void UIScrollView::OnScrollBarChanged()
{
    if (_isUpdatingBars)
        return;
    // The bar takes over: what is left of a throw would pull the content away from it.
    _momentum = {};
    SetDragAmount(
        horizontalScrollBar ? horizontalScrollBar->GetValue() : 0, verticalScrollBar ? verticalScrollBar->GetValue() : 0, false);
}

void UIScrollView::UpdateScrollbars(bool recalculateBounds)
{
    if (recalculateBounds)
        MarkBoundsStale();
    UIPanel* panel = GetPanel();
    if (_isUpdatingBars || !panel || (!horizontalScrollBar && !verticalScrollBar))
        return;
    // SetValue below runs the bar's handlers, which lead back to OnScrollBarChanged; the flag
    // stops them there.
    _isUpdatingBars = true;
    const UIBounds& bounds = GetBounds();
    const Vec4 clip = panel->GetFinalClip();
    const auto update = [](const Ref<UIScrollBar>& bar, float before, float length, float window) {
        if (!bar)
            return;
        // With a content of 600, a window of 200 and 100 hidden before it, the size is 0.333 and
        // the value 100 / 400 = 0.25.
        bar->SetSize(length > 0 ? window / length : 1);
        bar->SetValue(length > window ? before / (length - window) : 0);
    };
    update(horizontalScrollBar, clip.x - clip.z / 2 - bounds.min.x, bounds.GetSize().x, clip.z);
    update(verticalScrollBar, bounds.max.y - clip.y - clip.w / 2, bounds.GetSize().y, clip.w);
    _isUpdatingBars = false;
}

void UIScrollView::FadeScrollBars(float seconds)
{
    if (showScrollBars == ScrollBarShow::Always)
        return;
    const bool isDue = showScrollBars != ScrollBarShow::WhenDragging || IsDragging() || _momentum.Length() > 0.01f;
    const auto fade = [&](const Ref<UIScrollBar>& bar) {
        if (!bar)
            return;
        // Fades in within a sixth of a second and out within a third. A bar of full size has
        // nothing to scroll and fades out even when due.
        const float alpha = std::clamp(bar->GetAlpha() + seconds * (isDue && bar->GetSize() < 1 ? 6.f : -3.f), 0.f, 1.f);
        if (alpha != bar->GetAlpha())
            bar->SetAlpha(alpha);
    };
    fade(horizontalScrollBar);
    fade(verticalScrollBar);
}

// Fingers and wheels

static bool IsRunning(Vec3 momentum)
{
    constexpr float visibleStep = 1;    // units in a frame
    const Ref<UIRoot> root = UIRoot::First();
    // Momentum is in world units, so one unit of the interface is brought to the world by the
    // root's scale.
    return momentum.Length() > visibleStep * (root ? root->GetObject().GetLocalScale().x : 1);
}

// One finger at a time moves lists.
struct Hold {
    Ref<UIScrollView> view;
    int finger = 0;
};
static Hold hold;
static int GetFinger() { return UICamera::CurrentTouch() ? UICamera::CurrentTouch()->id : 0; }

void UIScrollView::Press(bool isDown)
{
    // While the holding finger is down, neither press nor release of another one counts.
    if (hold.view && GetFinger() != hold.finger && fingers::IsDown(hold.finger))
        return;
    // A view that loses the hold to another one ends its own press in its OnLateFrame.
    hold = {isDown ? this : nullptr, GetFinger()};
    if (!isDown)
        return EndPress();
    _isPressed = true;
    // Has to be asked before the momentum is cleared below.
    if (IsRunning(_momentum))
        fingers::DropClick();    // the finger stops it, and means nothing below
    _momentum = {};
    MarkBoundsStale();
    // Decided anew at each press, as the content may have changed; Drag and OnLateFrame do nothing
    // to the place without it.
    _shouldMove = ShouldMove();
    _isDragging = false;
    DisableSpring();
}

void UIScrollView::EndPress()
{
    _isPressed = false;
    // Cleared first, so that handlers of onDragFinished no longer find the view dragging.
    const bool wasDragging = std::exchange(_isDragging, false);
    if (restrictWithinPanel && !centerOnChild)
        RestrictWithinBounds(dragEffect == ScrollEffect::None);
    else if (centerOnChild && !wasDragging)
        centerOnChild->Recenter();    // the press may have stopped it between two
    if (wasDragging)
        onDragFinished.Raise();
}

void UIScrollView::Drag()
{
    const Touch* touch = UICamera::CurrentTouch();
    const Ref<UICamera> eventCamera = UICamera::Current();
    UIPanel* panel = GetPanel();
    if (!touch || !eventCamera || !panel || !_shouldMove || touch->id != hold.finger)
        return;
    // Raised by the first movement, not by the press: a mere tap raises neither the start nor the
    // end of a drag.
    if (!std::exchange(_isDragging, true))
        onDragStarted.Raise();

    const Ref<Camera> camera = eventCamera->GetObject().Get<Camera>();
    // Both ends of the finger's step are taken into the world and subtracted, which leaves the
    // step in world units.
    const Vec2 now = touch->position, before = now - touch->delta;
    Vec3 offset = camera->ScreenToWorld({now.x, now.y, 0}) - camera->ScreenToWorld({before.x, before.y, 0});
    offset = {CanMoveHorizontally() ? offset.x : 0, CanMoveVertically() ? offset.y : 0};
    if (movement == ScrollMovement::Custom)
        offset = {offset.x * customMovement.x, offset.y * customMovement.y};

    const UIBounds& bounds = GetBounds();
    const Vec3 outside = panel->ConstrainOffset({bounds.min.x, bounds.min.y}, {bounds.max.x, bounds.max.y});
    const bool isStretched = restrictWithinPanel && (CanMoveHorizontally() ? std::abs(outside.x) > 1 : std::abs(outside.y) > 1);
    // With the default amount of 35, a step adds 0.35 x 0.67, about 0.23 of itself, to the
    // momentum. More than one unit out of bounds, momentum and movement are halved, so the content
    // resists the finger.
    _momentum = Lerp(_momentum, _momentum + offset * (0.01f * factors.momentumAmount), 0.67f) * (isStretched ? 0.5f : 1.f);
    MoveAbsolute(offset * (isStretched ? 0.5f : 1.f));
    // Without a spring to bring it back later, the content is stopped at its edge during the drag.
    if (restrictWithinPanel && dragEffect != ScrollEffect::MomentumAndSpring)
        RestrictWithinBounds(true);
}

void UIScrollView::Scroll(float amount)
{
    MarkBoundsStale();
    _shouldMove = ShouldMove();
    if (!_shouldMove)
        return;
    DisableSpring();
    // Turning the wheel back drops what is left of the other direction, so the view answers at
    // once.
    if (_scrollAmount * amount < 0)
        _scrollAmount = 0;
    _scrollAmount += amount * factors.scrollWheelFactor;
}

Vec3 UIScrollView::GetScrollDirection(float amount) const
{
    const float x = movement == ScrollMovement::Custom ? customMovement.x : float(CanMoveHorizontally());
    const float y = movement == ScrollMovement::Custom ? customMovement.y : float(CanMoveVertically());
    return GetObject().GetRotation() * Vec3{amount * x, amount * y};
}

bool UIScrollView::IsCoasting() const { return _momentum.Length() > restingSpeed || std::abs(_scrollAmount) > restingSpeed; }

void UIScrollView::OnLateFrame()
{
    const float seconds = clocks.unscaledDelta;
    if (_isPressed && (hold.view.Get() != this || !fingers::IsDown(hold.finger)))
        EndPress();    // what it had pressed is gone, and nobody told of its end
    FadeScrollBars(seconds);
    if (!_shouldMove)
        return;
    // The finger moves the content in Drag; here the momentum only fades, so a finger that rests
    // before it lifts throws nothing.
    if (_isPressed) {
        _scrollAmount = 0;
        springs::Dampen(_momentum, factors.momentumDampingFactor, seconds);
        return;
    }
    if (IsCoasting())
        return Coast(seconds);
    // A running spring still owns the place; snapping to a pixel now would work against it.
    if (const Ref<UISpring> spring = GetObject().Get<UISpring>(); spring && spring->IsEnabled())
        return;
    SetPlace(UIRoot::ToPixel(GetObject().GetLocalPosition()));
    Rest();
}

void UIScrollView::Rest()
{
    _scrollAmount = 0;
    _momentum = {};
    // Keeps OnLateFrame from coming here again until a press or the wheel sets it anew.
    _shouldMove = false;
    onStoppedMoving.Raise();
}

void UIScrollView::Coast(float seconds)
{
    const float used = _scrollAmount * springs::Share(wheelStrength, seconds);
    // Subtracted, so without rotation a positive amount pushes the content down, towards showing
    // its top. By default a notch of 1 gives 0.25 x 0.172 = 0.043 of push in all, spread over
    // frames.
    _momentum -= GetScrollDirection(used * wheelPush);
    _scrollAmount -= used;
    // Dampen lessens the momentum in place and returns the way to go in this frame.
    MoveAbsolute(springs::Dampen(_momentum, factors.momentumDampingFactor, seconds));
    UIPanel* panel = GetPanel();
    if (restrictWithinPanel && panel && panel->clipMode != ClipMode::None) {
        if (!centerOnChild || !centerOnChild->IsActiveAndEnabled()) {
            RestrictWithinBounds(false, CanMoveHorizontally(), CanMoveVertically());
        } else if (centerOnChild->nextPageThreshold != 0) {
            // A list that turns pages does not coast: the next frame finds nothing to spend and
            // waits for a spring or rests.
            _momentum = {};
            _scrollAmount = 0;
        } else {
            centerOnChild->Recenter();
        }
    }
    onMomentumMove.Raise();
}
