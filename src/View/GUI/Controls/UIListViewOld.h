#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UICenterOnChild.h"
#include "View/GUI/Controls/UIListView.h"

#include <optional>

class UIListViewOld;

// The measures of an old list. Its entries are the children of this object.
class UIListViewGrid : public Component {
public:
    bool isHorizontal = false;
    int maxPerLine = 1;
    float cellWidth = 200, cellHeight = 200;
    FIELDS_ON(UIListViewGrid, Component, isHorizontal, maxPerLine, cellWidth, cellHeight)
};

// On each entry of an old list; it also serves entries of a UIListView, and such without any list.
class UIListEntryOld : public Component {
public:
    using CallbackType = std::function<void()>;

    CallbackType onClick, onLongTouch;    // go before those of the list
    int itemIndex = -1;

    Ref<UIListViewOld> GetOwnerScrollView();
    Ref<UIListView> GetOwnerListView();
    void OnClickBt();
    void OnLongTouch();
    void OnClick();

private:
    friend class UIListViewOld;
    Ref<UIListViewOld> _ownerScrollView;
    Ref<UIListView> _ownerListView;
    FIELDS_ON(UIListEntryOld, Component)
    METHODS(UIListEntryOld, OnClickBt, OnLongTouch, OnClick)
};

// The list of the older screens: a UIListView whose measures stand in a grid, which hides entries without data, centres with
// a component of the toolkit, and can go back to where it stood.
class UIListViewOld : public UIListView {
public:
    struct ScrollValue {
        Vec3 scrollPos;
        int drawBegin = -1;    // the first index; -1: none
    };

    Ref<UIListViewGrid> grid;
    bool updateListEntryOnFocusChanged = false;    // entries that lose or gain the focus are filled anew

    void Init(int itemCnt, int focusIdx, std::optional<ScrollValue> scrollValue, OnUpdateListEntry onUpdate,
        OnUpdateListEntry onChangeFocus, OnClickListEntry onClick);
    ScrollValue GetScrollValue() const;
    void SetFocusIndex(int focusIdx);
    int GetFocusIndex() const;
    void AddItem() {}                     // entries come with Init
    void SetTemplate(int /*count*/) {}    // the content's size is known at any time
    Ref<Object> GetListViewItem(int idx) const { return GetListEntry(idx); }
    void OnClickListViewItem(UIListEntryOld& item);
    void OnLongTouchListViewItem(UIListEntryOld& item);
    void OnFirstFrame() override;

protected:
    Grid GetGrid() const override;
    bool IsCentering() const override { return _centerOnChild && _centerOnChild->IsEnabled(); }
    void ShowNode(Node& node, int index) override;
    int GetLastFirstIndex(int shownCnt) const override { return _itemCount - shownCnt; }
    int GetNodeCnt() override { return grid ? std::min(GetLineCeiledCnt(), GetCapacity()) : 0; }
    Node& MakeNode() override;
    Vec3 FindStartPos() override;
    int MoveToStart(std::optional<float> scrollPos) override;
    bool CanCenter() const override { return bool(_centerOnChild); }
    void CenterOnItem(int index) override { _centerOnChild->CenterOn(GetListViewItem(index)); }
    void TellFocus(int index, bool isFocused) override;

private:
    void FindCentering();
    void OnCenterizingFinished(const Ref<Object>& centred);

    std::optional<ScrollValue> _goesBackTo;
    Ref<UICenterOnChild> _centerOnChild;
    bool _inited = false;
    FIELDS_ON(UIListViewOld, UIListView, updateListEntryOnFocusChanged)
    MAYBE(UIListViewOld, grid)
};

// What screens hold of an old list. Its entries can fly out to the right, and in from the left.
class UIListViewFrameOld : public Component {
public:
    using OnUpdateListEntry = UIVirtualList::OnUpdateListEntry;
    using OnClickListEntry = UIVirtualList::OnClickListEntry;

    Ref<UIListViewOld> _scrollView;

    void Init(int itemCnt, int focusIdx, bool keepScrollPos, OnUpdateListEntry onUpdate, OnUpdateListEntry onChangeFocus = {},
        OnClickListEntry onClick = {});
    void Init(int itemCnt, int focusIdx, OnUpdateListEntry onUpdate, OnUpdateListEntry onChangeFocus = {},
        OnClickListEntry onClick = {})
    {
        Init(itemCnt, focusIdx, false, std::move(onUpdate), std::move(onChangeFocus), std::move(onClick));
    }
    UIListViewOld::ScrollValue GetScrollValue() const { return _scrollView->GetScrollValue(); }
    void SetFocusIndex(int focusIdx) { _scrollView->SetFocusIndex(focusIdx); }
    int GetFocusIndex() const { return _scrollView->GetFocusIndex(); }
    Ref<Object> GetListEntry(int idx) const { return _scrollView->GetListViewItem(idx); }
    void Refresh() { _scrollView->Refresh(); }

    void StartFoldAnim(float firstDelay, bool isFolding);
    bool IsFoldAnimPlaying() const;    // until the first has gone, or the last has come
    void OnDestroyed() override { StopFoldAnim(); }

private:
    void StopFoldAnim();

    bool _isFolding = false;
    std::vector<tweens::Id> _tweeners;
    FIELDS_ON(UIListViewFrameOld, Component, _scrollView)
};
