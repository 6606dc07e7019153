/*
 * Fits the shared UIListView to screens that measure their list by a grid and may return to an
 * earlier scroll place. Init stores that place and hands over to the base class, whose steps are
 * overridden here: nodes are made under the grid with a UIListEntryOld each, and MoveToStart picks
 * the first index. Clicks and long touches start at an entry, which runs its own callback or
 * passes itself up to its list, and the list calls the screen with the object and itemIndex. The
 * frame class forwards to the list and slides its entries with tweens.
 */
#include "View/GUI/Controls/UIListViewOld.h"

#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Controls/UiSound.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIListViewGrid)
COMPONENT(UIListEntryOld)
COMPONENT(UIListViewOld)
COMPONENT(UIListViewFrameOld)

// ---- Entries ----

Ref<UIListViewOld> UIListEntryOld::GetOwnerScrollView()
{
    // Once found, the owner is kept. While it is null, each call searches the parents again, so an
    // entry can be asked before it hangs under a list.
    if (!_ownerScrollView)
        _ownerScrollView = GetObject().FindUp<UIListViewOld>();
    return _ownerScrollView;
}

Ref<UIListView> UIListEntryOld::GetOwnerListView()
{
    if (!_ownerListView)
        _ownerListView = GetObject().FindUp<UIListView>();
    return _ownerListView;
}

void UIListEntryOld::OnClickBt()
{
    // The callback is copied before it runs, so a handler may replace or clear onClick without
    // destroying the function being executed.
    if (const CallbackType own = onClick)
        own();
    else if (const Ref<UIListViewOld> list = GetOwnerScrollView())
        list->OnClickListViewItem(*this);
    else if (const Ref<UIListView> newerList = GetOwnerListView())
        newerList->OnClickEntry(GetObject());
}

void UIListEntryOld::OnLongTouch()
{
    if (const CallbackType own = onLongTouch)
        own();
    else if (const Ref<UIListViewOld> list = GetOwnerScrollView())
        list->OnLongTouchListViewItem(*this);
    else if (const Ref<UIListView> newerList = GetOwnerListView())
        newerList->OnLongTouchEntry(GetObject());
}

// A button on the entry reports its clicks itself.
void UIListEntryOld::OnClick()
{
    // With current set, the call comes from within a button's dispatch, and SendClick has played
    // the sound already. Without it, an entry that has a button of its own ignores the call, or
    // one touch would count twice.
    if (!UISmartButton::current) {
        if (GetObject().Get<UISmartButton>())
            return;
        if (uisound::play)
            uisound::play("UI_Button");
    }
    OnClickBt();
}

void UIListViewOld::OnClickListViewItem(UIListEntryOld& item)
{
    if (const OnClickListEntry call = onClickListEntry)
        call(item.GetObject(), item.itemIndex);
}

void UIListViewOld::OnLongTouchListViewItem(UIListEntryOld& item)
{
    if (const OnClickListEntry call = onLongTouchListEntry)
        call(item.GetObject(), item.itemIndex);
}

// ---- Showing ----

UIVirtualList::Grid UIListViewOld::GetGrid() const
{
    // At least one entry per line, so a layout with 0 or less still gives usable line counts.
    return grid ? Grid{grid->isHorizontal, std::max(1, grid->maxPerLine), grid->cellWidth, grid->cellHeight} : Grid{};
}

void UIListViewOld::OnFirstFrame()
{
    UIVirtualList::OnFirstFrame();
    FindCentering();
}

void UIListViewOld::FindCentering()
{
    // Both Init and OnFirstFrame come here, in whichever order. The early return keeps the
    // callback from being attached again once the component is found.
    if (_centerOnChild || !grid)
        return;
    _centerOnChild = grid->GetObject().Get<UICenterOnChild>();
    if (_centerOnChild)
        _centerOnChild->onCenter = [this](Ref<Object> centred) { OnCenterizingFinished(centred); };
}

void UIListViewOld::Init(int itemCnt, int focusIdx, std::optional<ScrollValue> scrollValue, OnUpdateListEntry onUpdate,
    OnUpdateListEntry onChangeFocus, OnClickListEntry onClick)
{
    // While the base class sets up, TellFocus must not fill entries a second time and
    // SetFocusIndex is refused. Both look at this flag.
    _inited = false;
    FindCentering();
    // MoveToStart reads this, so it is set before the base Init. A drawBegin of -1 is what
    // GetScrollValue returns for an empty list and counts as no place; a place left from an
    // earlier Init is cleared as well.
    _goesBackTo = scrollValue && scrollValue->drawBegin != -1 ? scrollValue : std::nullopt;
    // The base callback hears of focus lost and gained, but the screen's callback takes no flag,
    // so only the gain is passed on.
    const auto tell = [onChangeFocus = std::move(onChangeFocus)](Object& entry, int index, bool isFocused) {
        if (isFocused && onChangeFocus)
            onChangeFocus(entry, index);
    };
    UIListView::Init(itemCnt, focusIdx, std::move(onUpdate), tell, std::move(onClick));
    _inited = true;
}

UIVirtualList::Node& UIListViewOld::MakeNode()
{
    Node& node = AddNode(grid->GetObject());
    // Setting the owner here spares the entry its search through the parents.
    node.target->GetOrAdd<UIListEntryOld>()._ownerScrollView = this;
    return node;
}

Vec3 UIListViewOld::FindStartPos()
{
    // Rounded to whole units away from zero: 100.5 becomes 101 and -100.5 becomes -101. The grid's
    // own position is then taken off, because the nodes are placed as its children.
    const Vec3 start = CalculateStartPos();
    const auto awayFromZero = [](float value) { return value < 0 ? -std::ceil(-value) : std::ceil(value); };
    return Vec3{awayFromZero(start.x), awayFromZero(start.y), 0} - (grid ? grid->GetObject().GetLocalPosition() : Vec3{});
}

void UIListViewOld::ShowNode(Node& node, int index)
{
    // Set before the base step, so whatever that step runs already finds the new index on the
    // entry.
    node.target->Get<UIListEntryOld>()->itemIndex = index;
    UIListView::ShowNode(node, index);
}

// ---- Going back to where it stood ----

UIListViewOld::ScrollValue UIListViewOld::GetScrollValue() const
{
    return _nodeList.empty() ? ScrollValue{} : ScrollValue{GetObject().GetLocalPosition(), getTopItemIndex()};
}

// The content may have become shorter since.
int UIListViewOld::MoveToStart(std::optional<float> scrollPos)
{
    if (!_goesBackTo)
        return UIListView::MoveToStart(scrollPos);
    const int shownCnt = std::min(_itemCount, GetCapacity());
    // The first index may be at most the count less what is shown. With a line-filled count of 20,
    // 8 shown and a saved 15, it becomes 12. The inner max keeps the upper limit from falling
    // below 0, which std::clamp does not allow.
    const int first = std::clamp(_goesBackTo->drawBegin, 0, std::max(0, GetLineCeiledCnt() - shownCnt));
    // The old place comes first because the bounds are measured from there. ConstrainOffset then
    // gives the shift that brings the content back within the panel, and it is added to the place.
    SetPlace({_goesBackTo->scrollPos.x, _goesBackTo->scrollPos.y, 0});
    const UIBounds& bounds = GetBounds();
    const Vec3 back = GetPanel()->ConstrainOffset({bounds.min.x, bounds.min.y}, {bounds.max.x, bounds.max.y});
    SetPlace(GetObject().GetLocalPosition() + back);
    return ToLineStart(first);
}

// ---- Focus ----

void UIListViewOld::TellFocus(int index, bool isFocused)
{
    // Filling comes before the focus is told, so that the focus callback has the last word on how
    // the entry looks. Indices without a node are skipped.
    if (const Node* const node = FindNode(index); node && _inited && updateListEntryOnFocusChanged && _onUpdateListEntry)
        _onUpdateListEntry(*node->target, index);
    UIListView::TellFocus(index, isFocused);
}

void UIListViewOld::SetFocusIndex(int focusIdx)
{
    QvDebug::Assert(_inited, "Not initialized yet.");
    if (_inited)
        UIListView::SetFocusIndex(focusIdx);
}

int UIListViewOld::GetFocusIndex() const
{
    // While centring is on, the answer is read from the object in the centre and not from
    // _focusedIdx. It is -1 if nothing is centred or that object is no entry.
    if (!IsCentering())
        return _focusedIdx;
    const Ref<Object> centred = _centerOnChild->GetCenteredObject();
    const Ref<UIListEntryOld> entry = centred ? centred->Get<UIListEntryOld>() : Ref<UIListEntryOld>();
    return entry ? entry->itemIndex : -1;
}

void UIListViewOld::OnCenterizingFinished(const Ref<Object>& centred)
{
    const Ref<UIListEntryOld> entry = centred ? centred->Get<UIListEntryOld>() : Ref<UIListEntryOld>();
    if (!entry || entry->itemIndex == _focusedIdx)
        return;
    // The new index is stored before anyone is told. Going from 3 to 5, entry 3 hears of its loss
    // while _focusedIdx is already 5, then entry 5 hears of its gain.
    TellFocus(std::exchange(_focusedIdx, entry->itemIndex), false);
    TellFocus(_focusedIdx, true);
}

// ---- The frame ----

void UIListViewFrameOld::Init(int itemCnt, int focusIdx, bool keepScrollPos, OnUpdateListEntry onUpdate,
    OnUpdateListEntry onChangeFocus, OnClickListEntry onClick)
{
    // Read before the list is set up anew, since that moves it. A list that is still empty yields
    // -1 and so starts from the beginning.
    const auto scrollValue = keepScrollPos ? std::optional(GetScrollValue()) : std::nullopt;
    _scrollView->Init(itemCnt, focusIdx, scrollValue, std::move(onUpdate), std::move(onChangeFocus), std::move(onClick));
}

void UIListViewFrameOld::StopFoldAnim()
{
    for (const tweens::Id tween : std::exchange(_tweeners, {}))
        tweens::Kill(tween);
}

void UIListViewFrameOld::StartFoldAnim(float firstDelay, bool isFolding)
{
    constexpr float delayStep = 0.05f;
    // Two relative tweens on one entry would add up and carry it too far, so a running animation
    // ends first.
    StopFoldAnim();
    _isFolding = isFolding;
    const float width = _scrollView->GetBounds().GetSize().x;
    const std::vector<UIVirtualList::Node>& nodes = _scrollView->GetListNodes();
    for (size_t i = 0; i < nodes.size(); i++) {
        Object& entry = *nodes[i].target;
        // With a width of 600, an entry coming in is put at x -600 and moves by 600 to 0, while
        // one going out moves by 600 from where it stands. With a first delay of 0.2, the third
        // entry starts at 0.2 + 2 * 0.05 = 0.3 seconds.
        if (!isFolding)
            entry.SetLocalPosition({-width, entry.GetLocalPosition().y, 0});
        _tweeners.push_back(tweens::Member(nodes[i].target, "position", Value(Vec3{width, 0, 0}),
            {.delay = firstDelay + delayStep * float(i), .ease = Ease::SineOut, .isRelative = true}));
    }
}

bool UIListViewFrameOld::IsFoldAnimPlaying() const
{
    // The check for emptiness must stay first, as front and back need an element.
    return !_tweeners.empty() && tweens::IsRunning(_isFolding ? _tweeners.front() : _tweeners.back());
}
