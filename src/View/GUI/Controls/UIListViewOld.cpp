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
    return grid ? Grid{grid->isHorizontal, std::max(1, grid->maxPerLine), grid->cellWidth, grid->cellHeight} : Grid{};
}

void UIListViewOld::OnFirstFrame()
{
    UIVirtualList::OnFirstFrame();
    FindCentering();
}

void UIListViewOld::FindCentering()
{
    if (_centerOnChild || !grid)
        return;
    _centerOnChild = grid->GetObject().Get<UICenterOnChild>();
    if (_centerOnChild)
        _centerOnChild->onCenter = [this](Ref<Object> centred) { OnCenterizingFinished(centred); };
}

void UIListViewOld::Init(int itemCnt, int focusIdx, std::optional<ScrollValue> scrollValue, OnUpdateListEntry onUpdate,
    OnUpdateListEntry onChangeFocus, OnClickListEntry onClick)
{
    _inited = false;
    FindCentering();
    TakeItems(itemCnt, focusIdx, std::move(onUpdate));
    _onChangeFocusListEntry = std::move(onChangeFocus);
    onClickListEntry = std::move(onClick);

    RemoveAll();
    SetPlace({});
    const size_t nodeCnt = size_t(std::min(GetLineCeiledCnt(), GetCapacity()));
    while (templatePrefab && grid && _nodeList.size() < nodeCnt) {
        Object& entry = *AddNode(grid->GetObject()).target;
        entry.GetOrAdd<UIListEntryOld>()._ownerScrollView = this;
    }
    const Vec3 start = CalculateStartPos();
    const auto awayFromZero = [](float value) { return value < 0 ? -std::ceil(-value) : std::ceil(value); };
    _startPos = Vec3{awayFromZero(start.x), awayFromZero(start.y), 0} - (grid ? grid->GetObject().GetLocalPosition() : Vec3{});
    const bool goesBack = scrollValue && scrollValue->drawBegin != -1;
    RebuildItemNodes(goesBack ? MoveToScrollValue(*scrollValue) : MoveToIndex(_focusedIdx, true), _focusedIdx);
    if (_onChangeFocusListEntry && _focusedIdx != -1) {
        QvDebug::Assert(bool(GetListViewItem(_focusedIdx)), "No entry shows the focused item.");
        TellFocus();
    }
    _inited = true;
}

void UIListViewOld::ShowNode(Node& node, int index)
{
    node.index = index;
    node.target->name = "item index:" + std::to_string(index);
    node.target->Get<UIListEntryOld>()->itemIndex = index;
    node.target->SetActive(index != -1);
    if (index != -1 && _onUpdateListEntry)
        _onUpdateListEntry(*node.target, index);
}

void UIListViewOld::RebuildItemNodes(int drawBegin, int focusIdx)
{
    const int centred = _itemCount == 0 ? -1 : std::clamp(focusIdx, 0, _itemCount - 1);
    const int shownCnt = std::min(_itemCount, GetCapacity());
    if (_centerOnChild) {
        _focusedIdx = centred;
        const int before = centred - GetGrid().maxPerLine * (GetMaxLines() / 2);
        if (centred >= 1)
            drawBegin = ToLineStart(std::min(std::max(0, before), std::max(0, _itemCount - shownCnt)));
    }
    for (size_t i = 0; i < _nodeList.size(); i++)
        ShowNode(_nodeList[i], drawBegin + int(i) < _itemCount ? drawBegin + int(i) : -1);
    PlaceNodes();
    UpdateScrollbars(false);
    if (centred >= 0 && IsCentering())
        _centerOnChild->CenterOn(GetListViewItem(centred));
}

// ---- Going back to where it stood ----

UIListViewOld::ScrollValue UIListViewOld::GetScrollValue() const
{
    return _nodeList.empty() ? ScrollValue{} : ScrollValue{GetObject().GetLocalPosition(), getTopItemIndex()};
}

// The content may have become shorter since.
int UIListViewOld::MoveToScrollValue(const ScrollValue& value)
{
    const int shownCnt = std::min(_itemCount, GetCapacity());
    const int first = std::clamp(value.drawBegin, 0, std::max(0, GetLineCeiledCnt() - shownCnt));
    SetPlace({value.scrollPos.x, value.scrollPos.y, 0});
    const UIBounds& bounds = GetBounds();
    const Vec3 back = GetPanel()->ConstrainOffset({bounds.min.x, bounds.min.y}, {bounds.max.x, bounds.max.y});
    SetPlace(GetObject().GetLocalPosition() + back);
    return ToLineStart(first);
}

// ---- Focus ----

void UIListViewOld::FillOnFocusChange(int index)
{
    const Node* const node = FindNode(index);
    if (updateListEntryOnFocusChanged && node && _onUpdateListEntry)
        _onUpdateListEntry(*node->target, index);
}

void UIListViewOld::TellFocus()
{
    const Node* const node = FindNode(_focusedIdx);
    if (const OnUpdateListEntry call = _onChangeFocusListEntry; call && node)
        call(*node->target, _focusedIdx);
}

void UIListViewOld::SetFocusIndex(int focusIdx)
{
    if (focusIdx != -1 && focusIdx >= _itemCount) {
        QvDebug::Assert(false, "the 'focusIdx' must be '-1' or less than the 'itemCount'.");
        focusIdx = _itemCount - 1;
    }
    if (!_inited)
        return QvDebug::Assert(false, "Not initialized yet.");
    MoveToIndex(focusIdx, false);
    FillOnFocusChange(std::exchange(_focusedIdx, focusIdx));
    FillOnFocusChange(_focusedIdx);
    TellFocus();
}

int UIListViewOld::GetFocusIndex() const
{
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
    FillOnFocusChange(std::exchange(_focusedIdx, entry->itemIndex));
    FillOnFocusChange(_focusedIdx);
    TellFocus();
}

// ---- The frame ----

void UIListViewFrameOld::Init(int itemCnt, int focusIdx, bool keepScrollPos, OnUpdateListEntry onUpdate,
    OnUpdateListEntry onChangeFocus, OnClickListEntry onClick)
{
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
    StopFoldAnim();
    _isFolding = isFolding;
    const float width = _scrollView->GetBounds().GetSize().x;
    const std::vector<UIVirtualList::Node>& nodes = _scrollView->GetListNodes();
    for (size_t i = 0; i < nodes.size(); i++) {
        Object& entry = *nodes[i].target;
        if (!isFolding)
            entry.SetLocalPosition({-width, entry.GetLocalPosition().y, 0});
        _tweeners.push_back(tweens::Member(nodes[i].target, "position", Value(Vec3{width, 0, 0}),
            {.delay = firstDelay + delayStep * float(i), .ease = Ease::SineOut, .isRelative = true}));
    }
}

bool UIListViewFrameOld::IsFoldAnimPlaying() const
{
    return !_tweeners.empty() && tweens::IsRunning(_isFolding ? _tweeners.front() : _tweeners.back());
}
