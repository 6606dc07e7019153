/*
 * Shows a long list with a limited number of row objects that change their entry as it scrolls.
 * Init takes the callbacks, fits the number of nodes, finds the place to start and has
 * RebuildItemNodes fill the rows. Changes at the end of the list can go through FollowItemCount
 * instead, which touches only the rows concerned. _focusedIdx links focus and centring: Recenter
 * picks a line, and CenterOn starts a spring toward it and moves the focus there.
 */
#include "View/GUI/Controls/UIListView.h"

#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UISpring.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Controls/UiSound.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIListEntry)
COMPONENT(UIListView)

// ---- Entries ----

void UIListEntry::OnClickBt()
{
    if (scrollView)
        scrollView->OnClickEntry(GetObject());
}

void UIListEntry::OnLongTouch()
{
    if (scrollView)
        scrollView->OnLongTouchEntry(GetObject());
}

void UIListEntry::OnClick()
{
    if (GetObject().Get<UISmartButton>())
        return;
    if (uisound::play)
        uisound::play("UI_Button");
    OnClickBt();
}

void UIListView::OnClick() { QvDebug::Warning("OnClick scrollview"); }

void UIListView::Call(const OnClickListEntry& callback, const Object& entry)
{
    // A row is found by its object. One that is no longer among the nodes has no index to report,
    // so its click is dropped.
    const auto node = std::ranges::find(_nodeList, &entry, [](const Node& shown) { return shown.target.Get(); });
    if (!callback || node == _nodeList.end())
        return;
    const OnClickListEntry call = callback;    // it may start the list anew
    call(*node->target, node->index);
}

// ---- Showing ----

UIVirtualList::Grid UIListView::GetGrid() const
{
    return {movement == ScrollMovement::Horizontal, std::max(1, maxPerLine), cellWidth, cellHeight};
}

void UIListView::Init(
    int itemCnt, OnUpdateListEntry onUpdate, OnChangeFocusListEntry onChangeFocus, OnClickListEntry onClick, bool keepScrollPos)
{
    // The position is read before the other Init changes the list. An empty list has none worth
    // keeping.
    const auto scrollPos = keepScrollPos && _itemCount > 0 ? std::optional(GetCurrScrollPos()) : std::nullopt;
    Init(itemCnt, -1, std::move(onUpdate), std::move(onChangeFocus), std::move(onClick), scrollPos);
}

void UIListView::Init(int itemCnt, int focusIdx, OnUpdateListEntry onUpdate, OnChangeFocusListEntry onChangeFocus,
    OnClickListEntry onClick, std::optional<float> scrollPos)
{
    Require(movement == ScrollMovement::Horizontal || movement == ScrollMovement::Vertical, "A list goes down or to the right.");
    TakeItems(itemCnt, focusIdx, std::move(onUpdate));
    _onChangeFocusListEntry = std::move(onChangeFocus);
    onClickListEntry = std::move(onClick);

    if (!_reuseEntryUi)
        RemoveAll();
    SetPlace({});
    // This has to be read before the indices are reset below; RebuildItemNodes turns the nodes by
    // the difference.
    const int topBefore = getTopItemIndex();
    const size_t nodeCnt = size_t(GetNodeCnt());
    for (; _nodeList.size() > nodeCnt; _nodeList.pop_back())
        world::DestroyNow(_nodeList.back().target);
    // Without an index no node passes for up to date, so each one in use is filled again from the
    // new data.
    for (Node& node : _nodeList)
        node.index = -1;
    while (templatePrefab && _nodeList.size() < nodeCnt)
        MakeNode();
    _startPos = FindStartPos();
    RebuildItemNodes(topBefore, MoveToStart(scrollPos), _focusedIdx);
    // This comes last because TellFocus looks for the row by its index, which the rebuild has just
    // given out.
    TellFocus(_focusedIdx, true);
}

UIVirtualList::Node& UIListView::MakeNode()
{
    Node& node = AddNode(GetObject());
    node.target->SetActive(true);
    // Clicks and long touches on the entry reach the list through this link and are ignored
    // without it.
    node.target->GetOrAdd<UIListEntry>().scrollView = this;
    return node;
}

int UIListView::MoveToStart(std::optional<float> scrollPos)
{
    return scrollPos ? MoveToScrollPos(*scrollPos) : MoveToIndex(_focusedIdx, true);
}

// More entries may be in view now. The first one stays there.
void UIListView::OnPanelResized()
{
    if (_itemCount == 0)
        return;
    // The distance is measured from the old _startPos, before Init works out a new one. Content
    // moved 300 to the left gives a scroll position of 300.
    const Vec3 moved = GetObject().GetLocalPosition() - _startPos;
    Init(_itemCount, _focusedIdx, _onUpdateListEntry, _onChangeFocusListEntry, onClickListEntry,
        GetGrid().isHorizontal ? -moved.x : moved.y);
}

void UIListView::ShowNode(Node& node, int index)
{
    node.index = index;
    node.target->SetActive(index != -1);
    node.target->name = "item index:" + std::to_string(index);
    // The entry knows its index before the callback runs, so the callback can use it.
    if (const Ref<UIListEntry> entry = node.target->Get<UIListEntry>())
        entry->index = index;
    if (index != -1 && _onUpdateListEntry)    // one row that can't be filled spoils no others
        loop::Guard("a row of " + GetObject().name, [&] { _onUpdateListEntry(*node.target, index); });
}

void UIListView::RebuildItemNodes(int topBefore, int drawBegin, int focusIdx)
{
    // An empty list must not reach the clamp, whose upper limit would be below its lower one. A
    // focus of -1 becomes 0 here.
    const int centred = _itemCount == 0 ? -1 : std::clamp(focusIdx, 0, _itemCount - 1);
    if (CanCenter()) {
        _focusedIdx = centred;
        const int shownCnt = std::min(_itemCount, GetCapacity());
        // With 2 entries a line, 5 lines in view and entry 9 centred, this is 9 - 2 * 2 = 5, which
        // is then taken back to the start of its line.
        const int before = centred - GetGrid().maxPerLine * (GetMaxLines() / 2);
        if (centred >= 1)
            drawBegin = ToLineStart(std::min(std::max(0, before), std::max(0, GetLastFirstIndex(shownCnt))));
    }
    if (topBefore != -1)
        TurnNodes(drawBegin - topBefore);    // a finger may lie on one: it stays in its place
    for (size_t i = 0; i < _nodeList.size(); i++)
        if (const int index = drawBegin + int(i); index >= _itemCount)
            ShowNode(_nodeList[i], -1);
        else if (_nodeList[i].index != index)
            ShowNode(_nodeList[i], index);
    PlaceNodes();
    UpdateScrollbars(false);
    // IsCentering also asks whether the list is enabled, so a disabled one gets its rows but no
    // spring.
    if (centred >= 0 && IsCentering())
        CenterOnItem(centred);
}

// ---- Growing and shrinking ----

void UIListView::AddNextEntry(bool scrollToMax)
{
    _itemCount++;
    MarkBoundsStale();
    // While all entries fit, a new one needs a node of its own, so the list is set up again.
    // Beyond that the present nodes are enough.
    if (_itemCount <= GetCapacity())
        Init(_itemCount, 0, _onUpdateListEntry, _onChangeFocusListEntry, onClickListEntry);
    else
        FollowItemCount();
    if (scrollToMax && GetScrollMaxPos() > 0)
        SetFocusIndex(_itemCount - 1);
}

void UIListView::AddPrevEntry(int count)
{
    const float scrollPos = GetCurrScrollPos() + float(count) * GetGrid().GetCell();
    Init(_itemCount + count, 0, _onUpdateListEntry, _onChangeFocusListEntry, onClickListEntry, scrollPos);
}

void UIListView::RemoveEntry()
{
    if (_itemCount == 0)
        return;
    _itemCount--;
    // When the last entry goes, this becomes -1, which means no focus.
    _focusedIdx = std::min(_focusedIdx, _itemCount - 1);
    MarkBoundsStale();
    FollowItemCount();
    Refresh();
}

// The list has grown or shrunk at its end, maybe on a line in view.
void UIListView::FollowItemCount()
{
    const int first = getTopItemIndex();
    for (size_t i = 0; first != -1 && i < _nodeList.size(); i++) {
        // Node i stands for entry first + i, so the nodes have to be in order. With first at 4 and
        // 6 entries left, two nodes stay and the rest are hidden.
        const int index = first + int(i) < _itemCount ? first + int(i) : -1;
        if (_nodeList[i].index == index)
            continue;
        // A node coming into use gets its place before it is shown and filled.
        if (index != -1)
            _nodeList[i].target->SetLocalPosition(GetGrid().GetPlace(index));
        ShowNode(_nodeList[i], index);
    }
}

// ---- Places ----

float UIListView::GetCurrScrollPos()
{
    const Vec3 place = GetObject().GetLocalPosition();
    const Grid grid = GetGrid();
    // At the beginning, the first line is this far from the middle of the view. With a view of
    // 1000 and cells of 200 it is 400, so a horizontal list at x = -700 has scrolled 300.
    const float toFirstLine = (GetViewExtent() - grid.GetCell()) / 2;
    return grid.isHorizontal ? -(place.x + toFirstLine) : place.y - toFirstLine;
}

float UIListView::GetScrollMaxPos()
{
    const Vec3 size = GetBounds().GetSize();
    // Content of 2000 in a view of 1000 with a softness of 10 gives 1020. Content that fits gives
    // 0.
    return std::max(0.0f, (GetGrid().isHorizontal ? size.x : size.y) - (GetViewExtent() - 2 * GetSoftness()));
}

// ---- Focus ----

void UIListView::TellFocus(int index, bool isFocused)
{
    // An entry out of view has no node, so nobody is told about it.
    const Node* const node = FindNode(index);
    const OnChangeFocusListEntry call = _onChangeFocusListEntry;    // it may start the list anew
    if (node && call)
        call(*node->target, index, isFocused);
}

void UIListView::SetFocusIndex(int focusIdx)
{
    if (focusIdx != -1 && focusIdx >= _itemCount) {
        Log::w("the 'focusIdx' must be '-1' or less than the 'itemCount'.");
        focusIdx = _itemCount - 1;
    }
    // Moving first lets the newly focused entry have a row by the time it is told.
    MoveToIndex(focusIdx, false);
    // The new focus is stored before the old row is told, so its callback already sees the new
    // value.
    TellFocus(std::exchange(_focusedIdx, focusIdx), false);
    TellFocus(_focusedIdx, true);
}

// ---- One line always in its place ----

void UIListView::OnFirstFrame()
{
    UIVirtualList::OnFirstFrame();
    if (!useCenterOnChild)
        return;
    // These handlers are connected only here, so useCenterOnChild has to be set before the first
    // frame for the end of a drag to centre a line.
    onDragFinished.Add<&UIListView::Recenter>(this);
    // A scroll bar may outlive the list, so its handler holds a reference and checks it.
    for (const Ref<UIScrollBar>& bar : {horizontalScrollBar, verticalScrollBar})
        if (bar)
            bar->onDragFinished.Add([self = Ref<UIListView>(this)] {
                if (self)
                    self->Recenter();
            });
    Recenter();
}

static Vec3 MiddleOf(UIPanel& panel)
{
    const std::array<Vec3, 4> corners = panel.GetWorldCorners();
    return (corners[0] + corners[2]) * 0.5f;
}

Vec3 UIListView::GetPivot()
{
    const Vec2 view = GetPanel()->GetViewSize();
    const bool isHorizontal = GetGrid().isHorizontal;
    Vec3 shift;
    if (isHorizontal && __AlignOnChild == AlignOnChild::AlignLeft)
        shift.x = (view.x - cellWidth) / 2;
    else if (isHorizontal && __AlignOnChild == AlignOnChild::AlignRight)
        shift.x = (cellWidth - view.x) / 2;
    else if (!isHorizontal && __AlignOnChild == AlignOnChild::AlignTop)
        shift.y = (cellHeight - view.y) / 2;
    // The shift is in the list's own units; the scale turns it into world units.
    const Vec3 scale = GetObject().GetWorldScale();
    return MiddleOf(*GetPanel()) + Vec3{shift.x * scale.x, shift.y * scale.y, 0};
}

// Where the momentum would carry the content decides. A short flick turns to the next line all the same.
void UIListView::Recenter()
{
    if (!IsCentering() || _itemCount == 0 || !GetPanel())
        return;
    constexpr float strength = 9, seconds = 2;
    const Vec3 pivot = GetPivot();
    Vec3 momentum = GetMomentum() * factors.momentumAmount;
    // If the content moves on by some distance, the point that ends at the pivot now lies that far
    // on the other side, hence the subtraction.
    const Vec3 picked = GetObject().ToLocal(pivot - springs::Dampen(momentum, strength, seconds) * _recenterPickingLength);
    const Grid grid = GetGrid();
    const float line = grid.isHorizontal ? picked.x / cellWidth : -picked.y / cellHeight;
    const int lastLine = (_itemCount - 1) / grid.maxPerLine;
    int row = std::clamp(int(line + 0.5f), 0, lastLine);

    const Touch* const touch = UICamera::CurrentTouch();
    if (touch && nextPageThreshold != 0 && IsFocused(row)) {
        const float drag = grid.isHorizontal ? -touch->totalDelta.x : touch->totalDelta.y;
        if (std::abs(drag) > std::abs(nextPageThreshold))
            row = std::clamp(row + (drag > 0 ? 1 : -1), 0, lastLine);
    }
    CenterOn(row, pivot);
}

void UIListView::CenterOn(int line)
{
    if (GetPanel())
        CenterOn(line, GetPivot());
}

void UIListView::CenterOn(int line, Vec3 pivot)
{
    const Grid grid = GetGrid();
    const Vec3 offset = grid.GetPlace(line * grid.maxPerLine) - GetObject().ToLocal(pivot);
    // Only the scrolling direction counts, so the content does not drift sideways.
    const Vec3 along = grid.isHorizontal ? Vec3{offset.x, 0, 0} : Vec3{0, offset.y, 0};
    UISpring& spring = UISpring::Begin(GetObject(), GetObject().GetLocalPosition() - along, springStrength);
    spring.onFinished = onFinished;
    spring.onStep = [this] { UpdateCurrentPosition(); };
    // The focus changes as the spring starts, not when it comes to rest.
    OnCenterizingFinished(line);
    if (const auto tell = onCenter)    // it may replace itself
        tell(line);
}

bool UIListView::IsFocused(int line) const { return _focusedIdx != -1 && _focusedIdx / GetGrid().maxPerLine == line; }

// The first entry of the line has the focus.
void UIListView::OnCenterizingFinished(int line)
{
    if (IsFocused(line))
        return;
    const int first = line * GetGrid().maxPerLine;
    const int before = std::exchange(_focusedIdx, first);
    // Both rows are filled again after the focus has changed, so a row that draws its focus from
    // GetFocusIndex shows the new state.
    for (const int index : {before, first})
        if (const Node* const shown = FindNode(index); shown && _onUpdateListEntry)
            _onUpdateListEntry(*shown->target, index);
    TellFocus(first, true);
}
