/*
 * Gathers the enabled widgets under each panel, joins their vertices into draw calls and hands
 * these to the draw list. RefreshAll runs the frame's step: each active panel collects its widgets
 * if the tree changed, lets them update, rebuilds its calls only when a widget or the order asks
 * for it, and then places them anew. Enabled panels register in one shared list; the one nearest
 * above a widget owns it, so a panel that comes or goes makes the one above collect again. Clip
 * areas are in the panel's local space, as centre and full size.
 */
#include "Engine/Ui/UIPanel.h"

#include "Engine/Scene/Loop.h"
#include "Engine/Ui/UIRoot.h"

#include <algorithm>

COMPONENT(UIPanel)

static constexpr int plainRenderQueue = 3000;

static std::vector<UIPanel*>& Panels()
{
    // Made at the first call, so it exists however early a panel registers.
    static std::vector<UIPanel*> panels;
    return panels;
}

const std::vector<UIPanel*>& UIPanel::All()
{
    auto& panels = Panels();
    // Depths change without notice to this list, so the order is checked at each call. The stable
    // sort keeps panels of equal depth in the order they had.
    if (!std::ranges::is_sorted(panels, {}, &UIPanel::GetDepth))
        std::ranges::stable_sort(panels, {}, &UIPanel::GetDepth);
    return panels;
}

UIPanel* UIPanel::Find(const Object& object)
{
    for (const Object* above = &object; above; above = above->GetParent())
        for (Component* component : above->GetComponents())
            if (auto* panel = ElementAs<UIPanel>(component); panel && panel->IsEnabled())
                return panel;
    return nullptr;
}

UIPanel* UIPanel::FindAbove() const
{
    // Starts at the parent, as Find would otherwise return this panel itself.
    const Object* parent = GetObject().GetParent();
    return parent ? Find(*parent) : nullptr;
}

void UIPanel::OnEnabled()
{
    Panels().push_back(this);
    MarkWidgetsMoved();
    // Widgets that the panel above has drawn until now belong to this one.
    if (UIPanel* above = FindAbove())
        above->MarkWidgetsMoved();
}

void UIPanel::OnDisabled()
{
    std::erase(Panels(), this);
    // The draw list holds plain pointers, so the calls must leave it before clear() destroys them.
    for (const auto& call : _drawCalls)
        drawlist::Remove(call.get());
    _drawCalls.clear();
    _widgets.clear();
    if (UIPanel* above = FindAbove())
        above->MarkWidgetsMoved();
}

// Depth and render queue

int UIPanel::GetDepth() const
{
    const UIPanel* above = isInner ? FindAbove() : nullptr;
    // Adds up through nested inner panels: a _depth of 3 under a panel at 10 gives 13.
    return above ? above->GetDepth() + _depth : _depth;
}

void UIPanel::SetDepth(int depth)
{
    const UIPanel* above = isInner ? FindAbove() : nullptr;
    // Takes the total depth and stores only the difference: 13 under a panel at 10 stores 3.
    _depth = above ? depth - above->GetDepth() : depth;
}

int UIPanel::GetRenderQueue() const
{
    // An inner panel ignores its own mode and start here. Under a panel that starts at 3100, a
    // _depth of 2 gives 3102; under an automatic one the queue stays the same.
    if (const UIPanel* above = isInner ? FindAbove() : nullptr)
        return above->GetRenderQueue() + (above->queueMode == QueueMode::Automatic ? 0 : _depth);
    return queueMode == QueueMode::Automatic ? plainRenderQueue : startingRenderQueue;
}

void UIPanel::Raise(int by)
{
    if (isInner && FindAbove())
        return;
    _depth += by;
    startingRenderQueue += by;
}

// The clip area

Vec4 UIPanel::GetFinalClip() const
{
    if (clipMode == ClipMode::None) {
        const Vec2 size = UIRoot::GetScreenSize();
        return {0, 0, size.x, size.y};
    }
    return {_baseClip.x + _clipOffset.x, _baseClip.y + _clipOffset.y, _baseClip.z, _baseClip.w};
}

Vec2 UIPanel::GetViewSize() const
{
    const Vec4 clip = GetFinalClip();
    return {clip.z, clip.w};
}

std::array<Vec3, 4> UIPanel::GetLocalCorners() const
{
    const Vec4 clip = GetFinalClip();
    const float left = clip.x - clip.z / 2, right = clip.x + clip.z / 2;
    const float bottom = clip.y - clip.w / 2, top = clip.y + clip.w / 2;
    return {Vec3{left, bottom}, {left, top}, {right, top}, {right, bottom}};
}

void UIPanel::SetRect(float left, float bottom, float width, float height)
{
    const Vec3 place = GetObject().GetLocalPosition();
    // Position and offset are subtracted because they are added again when the clip is used. With
    // left 100, width 200, position 50 and offset 10, the base centre is 140.
    SetBaseClip({left + width / 2 - place.x - _clipOffset.x, bottom + height / 2 - place.y - _clipOffset.y, width, height});
}

// How far a span must move to lie within the limits. One that is longer than they are may stand anywhere between.
static float OffsetInto(float from, float to, float lowest, float highest)
{
    // A span of 0 to 150 in limits of 0 to 100 has an excess of 50, so the limits become -50 to
    // 150 and it stays. At 20 to 170 it must move by -20.
    if (const float excess = (to - from) - (highest - lowest); excess > 0) {
        lowest -= excess;
        highest += excess;
    }
    return from < lowest ? lowest - from : to > highest ? highest - to : 0;
}

Vec3 UIPanel::ConstrainOffset(Vec2 contentMin, Vec2 contentMax) const
{
    const Vec4 clip = GetFinalClip();
    const Vec2 padding = softBorderPadding && clipMode == ClipMode::Soft ? clipSoftness : Vec2{};
    const float halfWidth = clip.z / 2 - padding.x, halfHeight = clip.w / 2 - padding.y;
    return {OffsetInto(contentMin.x, contentMax.x, clip.x - halfWidth, clip.x + halfWidth),
        OffsetInto(contentMin.y, contentMax.y, clip.y - halfHeight, clip.y + halfHeight)};
}

bool UIPanel::IsVisible(const UIWidget& widget) const
{
    if (clipMode == ClipMode::None)
        return true;
    const Vec4 clip = GetFinalClip();
    // Tests the upright box around the four corners, so a rotated widget may count as visible when
    // only its box overlaps. Panels above are not asked, unlike in IsInClip.
    Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
    for (const Vec3& corner : widget.GetLocalCorners()) {
        const Vec3 point = widget._place.Point(corner);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return max.x > clip.x - clip.z / 2 && min.x < clip.x + clip.z / 2 && max.y > clip.y - clip.w / 2
        && min.y < clip.y + clip.w / 2;
}

bool UIPanel::IsInClip(Vec3 worldPoint) const
{
    if (clipMode != ClipMode::None) {
        const Vec4 clip = GetFinalClip();
        const Vec3 point = GetObject().ToLocal(worldPoint);
        if (std::abs(point.x - clip.x) > clip.z / 2 || std::abs(point.y - clip.y) > clip.w / 2)
            return false;
    }
    const UIPanel* above = FindAbove();
    return !above || above->IsInClip(worldPoint);
}

// Widgets

static void Collect(Object& object, const UIPanel& panel, std::vector<UIWidget*>& widgets)
{
    if (!object.IsActive())
        return;
    // Widgets may precede a panel among the components of the same object. The count lets them be
    // withdrawn, since they belong to that panel, as does everything below it.
    const size_t count = widgets.size();
    for (Component* component : object.GetComponents()) {
        if (!component->IsEnabled())
            continue;
        if (auto* widget = ElementAs<UIWidget>(component)) {
            widgets.push_back(widget);
        } else if (const auto* other = ElementAs<UIPanel>(component); other && other != &panel) {
            widgets.resize(count);
            return;
        }
    }
    for (Object* child : object.GetChildren())
        Collect(*child, panel, widgets);
}

void UIPanel::CollectWidgets()
{
    _areWidgetsOld = false;
    _treeCount = Object::GetTreeChangeCount();
    // Shared by all panels to save allocations; after the swap it holds the old list until the
    // next call clears it.
    static std::vector<UIWidget*> found;
    found.clear();
    Collect(GetObject(), *this, found);
    if (!std::ranges::is_sorted(found, {}, &UIWidget::GetDepth))
        std::ranges::stable_sort(found, {}, &UIWidget::GetDepth);
    // The same widgets in the same order need no rebuild; their draw order still holds.
    if (found == _widgets)
        return;
    _widgets.swap(found);
    for (size_t i = 0; i < _widgets.size(); i++) {
        _widgets[i]->_drawOrder = int(i);
        _widgets[i]->_placeVersion = 0;    // it may come from another panel
    }
    _isRebuildNeeded = true;
}

const std::vector<UIWidget*>& UIPanel::GetWidgets()
{
    if (_areWidgetsOld || _treeCount != Object::GetTreeChangeCount())
        CollectWidgets();
    return _widgets;
}

int UIPanel::GetDrawOrder(const UIWidget& widget)
{
    // The order is written while collecting, so the list must be current first.
    GetWidgets();
    return widget._drawOrder;
}

// Drawing

void UIPanel::Refresh()
{
    GetWidgets();
    const Vec4 clip = GetFinalClip();
    const bool hasClipMoved = clip != _testedClip, hasFaded = _fadeCount != GetFadeCount();
    _testedClip = clip;
    _fadeCount = GetFadeCount();
    for (UIWidget* widget : _widgets) {
        widget->OnUpdateWidget();
        // Unlike ||, this calls Refresh on every widget even when a rebuild is already certain.
        _isRebuildNeeded |= widget->Refresh(*this, hasFaded, hasClipMoved);
    }
    if (_isRebuildNeeded)
        RebuildDrawCalls();
    // Done each time, since the panel, its depth or its clip may change without a rebuild.
    PlaceDrawCalls();
}

UIDrawCall& UIPanel::OpenDrawCall(size_t index, const TextureRef& texture, UIWidget& widget)
{
    // Calls are reused from one rebuild to the next; index is at most one past the last.
    if (index == _drawCalls.size()) {
        _drawCalls.push_back(std::make_unique<UIDrawCall>());
        drawlist::Add(_drawCalls.back().get());
    }
    UIDrawCall& call = *_drawCalls[index];
    call.texture = texture;
    call.material = widget.GetMaterial();
    call.vertices.clear();
    call.version++;
    call.onRender = nullptr;
    // The callback keeps a reference, so the widget must outlive this use of the call.
    if (!widget.onRender.IsEmpty())
        call.onRender = [&widget](Material& material) { widget.onRender.Raise(material); };
    return call;
}

// Neighbours in the order of drawing that look alike share a call.
void UIPanel::RebuildDrawCalls()
{
    _isRebuildNeeded = false;
    _rebuildCount++;
    UIDrawCall* call = nullptr;
    size_t callCount = 0;
    _widgetCounts.clear();
    for (UIWidget* widget : _widgets) {
        const auto& vertices = widget->_vertices;
        for (size_t i = 0; i < widget->_runs.size(); i++) {
            const auto& [start, texture] = widget->_runs[i];
            // A run ends where the next begins: with starts 0 and 8 and 12 vertices, the runs are
            // 0 to 8 and 8 to 12.
            const size_t end = i + 1 < widget->_runs.size() ? widget->_runs[i + 1].start : vertices.size();
            if (start == end)
                continue;
            // A widget with onRender neither joins the call before it nor lets the next run join
            // its own.
            if (!call || call->texture != texture || call->material != widget->GetMaterial() || call->onRender
                || !widget->onRender.IsEmpty()) {
                call = &OpenDrawCall(callCount++, texture, *widget);
                _widgetCounts.push_back(0);
            }
            // Counts runs, so a widget with two textures counts in both calls.
            _widgetCounts.back()++;
            call->vertices.insert(call->vertices.end(), vertices.begin() + ptrdiff_t(start), vertices.begin() + ptrdiff_t(end));
        }
    }
    while (_drawCalls.size() > callCount) {
        drawlist::Remove(_drawCalls.back().get());
        _drawCalls.pop_back();
    }
}

void UIPanel::PlaceDrawCalls()
{
    if (_drawCalls.empty())
        return;
    static std::vector<UIClip> clips;
    clips.clear();
    // Every clipping panel up to the root adds its area, as nested areas all apply. UIClip takes
    // half sizes.
    for (const UIPanel* panel = this; panel; panel = panel->FindAbove()) {
        if (panel->clipMode == ClipMode::None)
            continue;
        const Vec4 clip = panel->GetFinalClip();
        clips.push_back({panel->GetObject().GetLocalToWorld().Inverse(), {clip.x, clip.y, clip.z / 2, clip.w / 2},
            panel->clipMode == ClipMode::Soft ? panel->clipSoftness : Vec2{}});
    }
    int queue = GetRenderQueue();
    const int depth = GetDepth();
    for (const auto& call : _drawCalls) {
        call->renderQueue = queue;
        call->depth = depth;
        call->layer = GetObject().layer;
        call->place = GetObject().GetLocalToWorld();
        call->clips = clips;
        // Adds one only for StartAt: three calls from 3000 get 3000, 3001 and 3002. In the other
        // modes they share a queue.
        queue += queueMode == QueueMode::StartAt;
    }
}

void UIPanel::RefreshAll()
{
    // A copy, because a refresh may enable or disable panels and so change the shared list during
    // the loop.
    const std::vector<UIPanel*> panels = All();
    for (UIPanel* panel : panels)
        if (panel->IsActiveAndEnabled())
            loop::Guard("UIPanel.Refresh", [&] { panel->Refresh(); });
}
