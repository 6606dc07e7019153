#include "View/GUI/Controls/UIVirtualList.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UISpring.h"
#include "Framework/Compat/QvUtilScene.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIListViewFrame)

// ---- Measures ----

Vec3 UIVirtualList::Grid::GetPlace(int index) const
{
    const float line = float(index / maxPerLine), place = float(index % maxPerLine);
    return isHorizontal ? Vec3{cellWidth * line, -cellHeight * place, 0} : Vec3{cellWidth * place, -cellHeight * line, 0};
}

float UIVirtualList::GetViewExtent()
{
    const Vec4 clip = GetPanel()->GetFinalClip();
    return GetGrid().isHorizontal ? clip.z : clip.w;
}

float UIVirtualList::GetSoftness()
{
    const UIPanel& panel = *GetPanel();
    if (panel.clipMode != ClipMode::Soft)
        return 0;
    return GetGrid().isHorizontal ? panel.clipSoftness.x : panel.clipSoftness.y;
}

int UIVirtualList::GetMaxLines()
{
    const float lines = GetViewExtent() / GetGrid().GetCell();
    return int(std::ceil(lines)) + (lines == std::floor(lines) ? 2 : 1);
}

int UIVirtualList::GetLineCeiledCnt() const
{
    const int perLine = GetGrid().maxPerLine;
    return (_itemCount + perLine - 1) / perLine * perLine;
}

// The lines are centred across the axis, and the first one begins at the edge of the view.
Vec3 UIVirtualList::CalculateStartPos()
{
    const Grid grid = GetGrid();
    const Vec4 clip = GetPanel()->GetFinalClip();
    const float others = float(grid.maxPerLine - 1) / 2;
    if (grid.isHorizontal)
        return {-(clip.z - grid.cellWidth) / 2, grid.cellHeight * others, 0};
    return {-grid.cellWidth * others, (clip.w - grid.cellHeight) / 2, 0};
}

// Never shorter than the view, so that a short list always comes back to its place.
UIBounds UIVirtualList::CalculateBounds()
{
    const Grid grid = GetGrid();
    if (_itemCount == 0 || !GetPanel())
        return {.isEmpty = false};
    const float shortest = GetViewExtent() - 2 * GetSoftness();
    const float extent = std::max(float(GetLineCeiledCnt() / grid.maxPerLine) * grid.GetCell(), shortest);
    const float across = float(grid.maxPerLine), halfWidth = grid.cellWidth / 2, halfHeight = grid.cellHeight / 2;
    const auto [before, behind] = GetExtraBounds();
    UIBounds bounds;
    if (grid.isHorizontal) {
        bounds.Add(Vec3{-halfWidth - before, halfHeight, 0});
        bounds.Add(Vec3{extent - halfWidth + behind, halfHeight - grid.cellHeight * across, 0});
    } else {
        bounds.Add(Vec3{-halfWidth, halfHeight + before, 0});
        bounds.Add(Vec3{grid.cellWidth * across - halfWidth, halfHeight - extent - behind, 0});
    }
    return bounds;
}

// ---- Entries ----

void UIVirtualList::TakeItems(int itemCnt, int focusIdx, OnUpdateListEntry onUpdate)
{
    if (const Ref<UIListViewFrame> frame = GetObject().FindUp<UIListViewFrame>())
        frame->Init();
    _itemCount = std::max(0, itemCnt);
    _focusedIdx = std::min(focusIdx, _itemCount - 1);
    _onUpdateListEntry = std::move(onUpdate);
    MarkBoundsStale();
}

UIVirtualList::Node& UIVirtualList::AddNode(Object& parent)
{
    const Ref<Object> entry = QvUtil::AddChild(&parent, *templatePrefab);
    if (_templatePrefabScale != 1) {
        const Vec3 scale = entry->GetLocalScale();
        entry->SetLocalScale({scale.x * _templatePrefabScale, scale.y * _templatePrefabScale, scale.z});
    }
    if (!entry->Get<UIDragRelay>())
        entry->Add<UIDragRelay>().view = this;
    return _nodeList.emplace_back(Node{entry});
}

void UIVirtualList::RemoveAll()
{
    for (const Node& node : _nodeList)
        world::DestroyNow(node.target);
    _nodeList.clear();
}

void UIVirtualList::PlaceNodes()
{
    const Grid grid = GetGrid();
    for (const Node& node : _nodeList)
        node.target->SetLocalPosition(grid.GetPlace(node.index));
}

UIVirtualList::Node* UIVirtualList::FindNode(int index)
{
    const auto node = std::ranges::find(_nodeList, index, &Node::index);
    return index < 0 || node == _nodeList.end() ? nullptr : &*node;
}

Ref<Object> UIVirtualList::GetListEntry(int index) const
{
    const auto node = std::ranges::find(_nodeList, index, &Node::index);
    return index < 0 || node == _nodeList.end() ? Ref<Object>() : node->target;
}

Ref<Object> UIVirtualList::GetNeighbour(const Object& go, int step) const
{
    const auto node = std::ranges::find(_nodeList, &go, [](const Node& entry) { return entry.target.Get(); });
    const auto place = size_t(node - _nodeList.begin() + step);
    if (node == _nodeList.end() || place >= _nodeList.size() || !_nodeList[place].target->IsActive())
        return {};
    return _nodeList[place].target;
}

void UIVirtualList::Refresh()
{
    if (!_onUpdateListEntry)
        return;
    for (size_t i = 0; i < _nodeList.size(); i++)    // an entry may start the list anew
        if (const auto [target, index] = _nodeList[i]; index != -1 && index < _itemCount)
            _onUpdateListEntry(*target, index);
}

// ---- Going somewhere ----

// Shows the target in the middle of the view, as far as the content allows.
int UIVirtualList::MoveToIndex(int targetIdx, bool isOnInit)
{
    const Grid grid = GetGrid();
    const float line = float(std::max(0, targetIdx) / grid.maxPerLine), extent = GetViewExtent(), cell = grid.GetCell();
    if (IsCentering()) {
        DisableSpring();
        const float offset = line * cell - (extent - cell) / 2;
        SetPlace(_startPos + (grid.isHorizontal ? Vec3{-offset, 0, 0} : Vec3{0, offset, 0}));
        UpdateCurrentPosition();
        return 0;
    }
    const int first = MoveTo(line - (std::max(0.001f, extent / cell) - 1) / 2);
    if (isOnInit && GetPanel()->GetBaseClip().y != 0)
        SetPlace(GetObject().GetLocalPosition() + Vec3{0, GetPanel()->GetBaseClip().y, 0});
    return first;
}

int UIVirtualList::MoveTo(float topLine) { return MoveToScrollPos(topLine * GetGrid().GetCell()); }

int UIVirtualList::MoveToScrollPos(float scrollPos)
{
    constexpr float rounding = 0.001f;    // of a line
    DisableSpring();
    const Grid grid = GetGrid();
    const float cell = grid.GetCell(), soft = GetPanel()->softBorderPadding ? GetSoftness() : 0;
    const float last = float(GetLineCeiledCnt() / grid.maxPerLine) * cell - GetViewExtent();
    const float place = std::clamp(scrollPos, -soft, std::max(0.0f, soft + last));
    SetPlace(_startPos + (grid.isHorizontal ? Vec3{-place, 0, 0} : Vec3{0, place, 0}));
    UpdateCurrentPosition();
    const int top = cell > 0 ? int(place / cell + rounding) : 0, shownCnt = std::min(_itemCount, GetCapacity());
    return ToLineStart(std::clamp(top * grid.maxPerLine, 0, std::max(0, GetLastFirstIndex(shownCnt))));
}

// ---- Following the content ----

void UIVirtualList::MoveRelative(Vec3 offset)
{
    UIScrollView::MoveRelative(offset);
    UpdateCurrentPosition();
}

void UIVirtualList::SetDragAmount(float x, float y, bool updateScrollbars)
{
    UIScrollView::SetDragAmount(x, y, updateScrollbars);
    UpdateCurrentPosition();
}

bool UIVirtualList::RestrictWithinBounds(bool isInstant, bool horizontally, bool vertically)
{
    const bool hasMoved = UIScrollView::RestrictWithinBounds(isInstant, horizontally, vertically);
    if (const Ref<UISpring> spring = GetObject().Get<UISpring>())
        spring->onStep = [this] { UpdateCurrentPosition(); };    // the spring lives on the list's own object
    return hasMoved;
}

void UIVirtualList::UpdateCurrentPosition()
{
    const Vec3 offset = GetObject().GetLocalPosition() - _startPos;
    const Vec3 before = std::exchange(_prevPos, offset);
    const Grid grid = GetGrid();
    const bool hasMoved = grid.isHorizontal ? offset.x != before.x : offset.y != before.y;
    if (hasMoved && !_nodeList.empty() && _itemCount > 0)
        Recycle(grid.isHorizontal ? -offset.x / grid.cellWidth : offset.y / grid.cellHeight);
}

// The first entries become the last ones.
void UIVirtualList::TurnNodes(int entries)
{
    if (const int nodeCnt = int(_nodeList.size()))
        std::ranges::rotate(_nodeList, _nodeList.begin() + ((entries % nodeCnt) + nodeCnt) % nodeCnt);
}

// Entries that keep their data stay as they are.
void UIVirtualList::Recycle(float headLine)
{
    const Grid grid = GetGrid();
    const int head = ToLineStart(std::clamp(grid.maxPerLine * int(std::floor(headLine)), 0, _itemCount - 1));
    const int first = _nodeList.front().index;    // -1: all that were in view have been removed
    const int moved = first == -1 ? 0 : head - first;
    if (head == first || _nodeList.size() < 2)
        return;
    TurnNodes(moved);
    for (size_t i = 0; i < _nodeList.size(); i++) {
        const int index = head + int(i) < _itemCount ? head + int(i) : -1;
        if (_nodeList[i].index == index)
            continue;
        if (index != -1)    // the others stay where they are: out of view
            _nodeList[i].target->SetLocalPosition(grid.GetPlace(index));
        ShowNode(_nodeList[i], index);
    }
}

// ---- The frame around a list ----

void UIListViewFrame::Init()
{
    const Ref<UIWidget> widget = GetObject().Get<UIWidget>();
    if (_initialized || !widget)
        return;
    _initialized = true;
    widget->UpdateAnchors();
    if (!_scrollView)
        _scrollView = GetObject().FindDown<UIScrollView>(true);
    UIPanel* const panel = _scrollView ? _scrollView->GetPanel() : nullptr;
    if (!panel)
        return;
    const std::array<Vec3, 4> corners = widget->GetWorldCorners();
    _scrollView->GetObject().SetPosition((corners[0] + corners[2]) * 0.5f);
    const Vec4 clip = panel->GetFinalClip();
    panel->SetBaseClip({clip.x, clip.y, float(widget->GetWidth()), float(widget->GetHeight())});
    panel->SetClipOffset({});
}
