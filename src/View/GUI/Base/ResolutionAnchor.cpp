/*
 * Keeps an object at its distance from the screen edges, or at a listed scale or place, when the
 * shape of the screen changes. Distances are measured around the middle of the root and stored
 * with the ratio they were taken for. ApplyValue turns them into a place for a new ratio;
 * TakePlace and UpdateAnchor go the other way and read them from where the object stands. Enabled
 * anchors register in a shared list.
 */
#include "View/GUI/Base/ResolutionAnchor.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Ui/Layout/LayoutHooks.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UIWidget.h"
#include "Framework/Log/QvDebug.h"
#include "View/GUI/Base/ResolutionManager.h"

COMPONENT(ResolutionAnchor)

AT_START([] { layoutHooks.onDocked = &ResolutionAnchor::AddToDocked; })

// A unit over each edge: the edges of pictures are soft.
static void FillScreen(UIWidget& widget, Vec2 screen, bool isWhole)
{
    // One unit more on each side, so 1280 by 720 becomes 1282 by 722. Without isWhole the height
    // is left alone.
    widget.SetSize(int(screen.x) + 2, isWhole ? int(screen.y) + 2 : widget.GetHeight());
}

// The layout stands around the middle of the screen.
void ResolutionAnchor::AddToDocked(Object& object, const LayoutDock& dock)
{
    const Vec2 screen = UIRoot::GetDesignSize();
    const Vec3 place = object.GetLocalPosition();
    const Ref<UIWidget> widget = object.Get<UIWidget>();
    auto& anchor = object.Add<ResolutionAnchor>();
    // The ratio is noted so that the object, already laid out, is not moved until the ratio
    // differs. Without a manager it stays unplaced.
    if (const Ref<ResolutionManager> manager = ResolutionManager::Instance)
        anchor._placedFor = int(manager->GetCurrRatioType());
    // The origin is the middle: on a width of 1280, x = -500 lies 140 from the left and 1140 from
    // the right. All four distances are stored, though the flags decide which are used.
    anchor._posFromLeft = place.x + screen.x / 2;
    anchor._posFromRight = screen.x / 2 - place.x;
    anchor._posFromTop = screen.y / 2 - place.y;
    anchor._posFromBottom = place.y + screen.y / 2;
    using enum AnchorAlign;
    // Only a widget docked on all sides without any distance is full screen; it needs no edge
    // flags, hence the early return.
    if (dock.isFull && widget && dock.distance == Vec4{}) {
        anchor._alignFlags = FullScreenWidget;
        return FillScreen(*widget, screen, true);
    }
    // The width must be compared before FillScreen widens it, as it would no longer match
    // afterwards. Such a widget takes no left or right flag but may still hold to the top or
    // bottom.
    if (widget && float(widget->GetWidth()) == screen.x) {
        anchor._alignFlags |= FullWidthWidget;
        FillScreen(*widget, screen, false);
    } else if (dock.x) {
        anchor._alignFlags |= dock.x < 0 ? PosLeft : PosRight;
    }
    if (dock.y)
        anchor._alignFlags |= dock.y < 0 ? PosBottom : PosTop;
}

// The shape may have changed while it was hidden.
void ResolutionAnchor::OnEnabled()
{
    list.emplace_back(this);
    // A negative value means that it was never placed for a ratio, and such an anchor is left
    // alone here.
    if (_placedFor >= 0)
        UpdateResolutionAnchor();
}

void ResolutionAnchor::OnDisabled()
{
    std::erase(list, Ref<ResolutionAnchor>(this));
    // The object may have been moved while it was shown. Measuring it now keeps that move when
    // OnEnabled places it for another ratio.
    TakePlace();
}

void ResolutionAnchor::UpdateResolutionAnchor()
{
    const Ref<ResolutionManager> manager = ResolutionManager::Instance;
    // An anchor that already stands right for this ratio is not touched, so places changed since
    // then survive.
    if (manager && manager->GetOpType() != ResolutionOpType::None && int(manager->GetCurrRatioType()) != _placedFor)
        ApplyValue(manager->GetCurrRatioType());
}

void ResolutionAnchor::TakePlace()
{
    using enum AnchorAlign;
    const Ref<UIRoot> root = UIRoot::First();
    if (_placedFor < 0 || !root || !Has(_alignFlags, PosTop | PosBottom | PosLeft | PosRight | FullScreenWidget))
        return;
    // Measured against the ratio it was placed for, not the current one. Mixing the two would
    // shift the object by half the difference in size.
    const Vec2 edge = ResolutionManager::GetScreenBounds(ScreenRatioType(_placedFor)) * 0.5f;
    const Vec3 place = root->GetObject().ToLocal(GetObject().GetPosition());
    _fromMiddle = place;
    _posFromTop = edge.y - place.y;
    _posFromBottom = place.y + edge.y;
    _posFromLeft = place.x + edge.x;
    _posFromRight = edge.x - place.x;
}

template<class T> static const T& EntryFor(const std::vector<T>& list, ScreenRatioType ratio)
{
    // A ratio beyond the end of the list uses the first entry: with two entries, ratio 3 gives
    // entry 0.
    return list.at(size_t(ratio) < list.size() ? size_t(ratio) : 0);
}

void ResolutionAnchor::ApplyValue(ScreenRatioType ratio)
{
    using enum AnchorAlign;
    const Ref<UIRoot> root = UIRoot::First();
    if (!root)
        return;
    // Stored first, since TakePlace and UpdateResolutionAnchor both read which ratio the place
    // belongs to.
    _placedFor = int(ratio);
    Object& object = GetObject();
    const Vec2 screen = ResolutionManager::GetScreenBounds(ratio);
    if (const Ref<UIWidget> widget = object.Get<UIWidget>(); widget && Has(_alignFlags, FullScreenWidget | FullWidthWidget))
        FillScreen(*widget, screen, Has(_alignFlags, FullScreenWidget));
    // A full screen widget keeps its distance from the middle, as its edges move with the screen.
    if (Has(_alignFlags, FullScreenWidget))
        object.SetPosition(root->GetObject().ToWorld(_fromMiddle));
    // Edges come first and the lists after them, so a listed position replaces the edge result in
    // x and y. The z list comes last and changes z alone.
    PlaceAtEdges(screen);
    if (Has(_alignFlags, ScaleList)) {
        const float scale = EntryFor(_scales, ratio);
        // With _supressZScaling the depth keeps a scale of 1 while x and y follow the list.
        object.SetLocalScale({scale, scale, _supressZScaling ? 1 : scale});
    }
    if (Has(_alignFlags, PositionList)) {
        const Vec3 place = EntryFor(_positions, ratio);
        object.SetLocalPosition({place.x, place.y, object.GetLocalPosition().z});
    }
    if (Has(_alignFlags, ZPositionList)) {
        const Vec3 place = object.GetLocalPosition();
        object.SetLocalPosition({place.x, place.y, EntryFor(_zPositions, ratio)});
    }
}

void ResolutionAnchor::PlaceAtEdges(Vec2 screen)
{
    using enum AnchorAlign;
    Object& object = GetObject();
    const Object& root = UIRoot::First()->GetObject();
    // The sums are done in the root's space, so the object may hang under a parent that is itself
    // shifted or scaled. ApplyValue has already checked that a root exists.
    Vec3 place = root.ToLocal(object.GetPosition());
    if (Has(_alignFlags, PosTop))
        place.y = screen.y / 2 - _posFromTop;
    if (Has(_alignFlags, PosBottom))
        place.y = _posFromBottom - screen.y / 2;
    if (Has(_alignFlags, PosLeft))
        place.x = _posFromLeft - screen.x / 2;
    // A distance of 140 from the right on a width of 1560 gives 780 - 140 = 640. If opposite flags
    // are both set, the later test wins: bottom over top, right over left.
    if (Has(_alignFlags, PosRight))
        place.x = screen.x / 2 - _posFromRight;
    // Axes without a flag keep their value, and without any edge flag the object is not written at
    // all.
    if (Has(_alignFlags, PosTop | PosBottom | PosLeft | PosRight))
        object.SetPosition(root.ToWorld(place));
}

template<class T> static bool Record(T& kept, const T& present, bool forcely)
{
    // The value is stored either way; the result only tells whether it differed or the caller
    // forced it.
    const bool isNew = forcely || kept != present;
    kept = present;
    return isNew;
}

void ResolutionAnchor::UpdateAnchor(bool forcely)
{
    using enum AnchorAlign;
    const Ref<UIRoot> root = UIRoot::First();
    const Ref<ResolutionManager> manager = ResolutionManager::Instance;
    if (!root || !manager)
        return;
    // The current ratio picks the list entry to overwrite, so the other ratios keep theirs.
    const auto ratio = size_t(manager->GetCurrRatioType());
    const Vec2 edge = ResolutionManager::GetScreenBounds(manager->GetCurrRatioType()) * 0.5f;
    const Object& object = GetObject();
    const Vec3 place = root->GetObject().ToLocal(object.GetPosition());
    const Vec3 own = object.GetLocalPosition();
    // A full screen widget has no distance to record here, so only a forced update counts as a
    // change.
    bool isModified = forcely && Has(_alignFlags, FullScreenWidget);
    // The |= always evaluates its right side, so each flagged value is recorded even after an
    // earlier one has changed. Using || here would skip the rest.
    if (Has(_alignFlags, PosTop))
        isModified |= Record(_posFromTop, edge.y - place.y, forcely);
    if (Has(_alignFlags, PosBottom))
        isModified |= Record(_posFromBottom, place.y + edge.y, forcely);
    if (Has(_alignFlags, PosLeft))
        isModified |= Record(_posFromLeft, place.x + edge.x, forcely);
    if (Has(_alignFlags, PosRight))
        isModified |= Record(_posFromRight, edge.x - place.x, forcely);
    // The x scale stands for the whole, as ApplyValue spreads one number over the axes.
    if (Has(_alignFlags, ScaleList) && !_scales.empty())
        isModified |= Record(_scales.at(ratio), object.GetLocalScale().x, forcely);
    // The stored z is put into the compared value, so a move in depth alone does not count as a
    // change of position.
    if (Has(_alignFlags, PositionList) && !_positions.empty())
        isModified |= Record(_positions.at(ratio), {own.x, own.y, _positions.at(ratio).z}, forcely);
    if (Has(_alignFlags, ZPositionList) && !_zPositions.empty())
        isModified |= Record(_zPositions.at(ratio), own.z, forcely);
    if (isModified)
        QvDebug::Log("ResolutionAnchor[" + object.name + "] Modified.");
}

void ResolutionAnchor::CopyFrom(const ResolutionAnchor& other)
{
    _alignFlags = other._alignFlags;
    _posFromTop = other._posFromTop;
    _posFromLeft = other._posFromLeft;
    _posFromBottom = other._posFromBottom;
    _posFromRight = other._posFromRight;
    _scales = other._scales;
    _positions = other._positions;
}
