#pragma once
#include "Engine/Ui/Layout/Layouts.h"
#include "View/GUI/Controls/UIVirtualList.h"

#include <algorithm>
#include <optional>

// Where in the view the centred line is held.
ENUM(AlignOnChild, uint8_t, AlignLeft, AlignRight, AlignCenter, AlignTop, AlignBottom)

class UIListView;

// On each entry of a list. Screens derive their rows from it, or find their part in the row's object.
class UIListEntry : public Component {
public:
    Ref<UIListView> scrollView;
    int index = -1;    // of the data that it shows

    void OnClickBt();    // for the click list of a button on the entry
    void OnLongTouch();
    void OnClick();    // a touch on the entry itself. One with a button of its own leaves it to that

private:
    FIELDS_ON(UIListEntry, Component)
    METHODS(UIListEntry, OnClickBt, OnLongTouch, OnClick)
};

// The list of all newer screens.
//
//   _mails->Rows<MailRow>(mails, [](MailRow& row, const Mail& mail) { row.title->SetText(mail.title); });
class UIListView : public UIVirtualList {
public:
    using OnChangeFocusListEntry = std::function<void(Object& entry, int index, bool isFocused)>;

    bool _reuseEntryUi = false;    // Init keeps the objects of the entries
    float _extraBoundsLower = 0, _extraBoundsUpper = 0;
    int maxPerLine = 1;
    float cellWidth = 200, cellHeight = 200;
    bool useCenterOnChild = false;    // one line always comes to rest at a fixed place
    AlignOnChild __AlignOnChild = AlignOnChild::AlignCenter;
    float springStrength = 8;
    float nextPageThreshold = 30;    // a drag that long goes to the next line; 0: to the nearest one always
    float _recenterPickingLength = 0.01f;
    std::function<void()> onFinished;          // has come to rest
    std::function<void(int line)> onCenter;    // starts to move there
    OnClickListEntry onClickListEntry, onLongTouchListEntry;

    // Focus -1: none. Without a scroll position the focus decides what shows.
    void Init(int itemCnt, int focusIdx, OnUpdateListEntry onUpdate, OnChangeFocusListEntry onChangeFocus = {},
        OnClickListEntry onClick = {}, std::optional<float> scrollPos = {});
    void Init(int itemCnt, OnUpdateListEntry onUpdate, OnChangeFocusListEntry onChangeFocus = {}, OnClickListEntry onClick = {},
        bool keepScrollPos = false);

    // One row for each element of a list that the view keeps. The scroll position stays.
    template<class Row, class Data, class Fill> void Rows(Data data, Fill fill, std::function<void(Row&, int)> click = {})
    {
        const auto kept = std::make_shared<const Data>(std::move(data));
        const auto update = [kept, fill](
                                Object& entry, int index) { fill(*layouts::FindPart<Row>(entry), (*kept)[size_t(index)]); };
        OnClickListEntry onClick;
        if (click)
            onClick = [click](Object& entry, int index) { click(*layouts::FindPart<Row>(entry), index); };
        Init(int(kept->size()), update, {}, std::move(onClick), true);
    }

    void AddNextEntry(bool scrollToMax);
    void AddPrevEntry(int count);    // what shows stays in its place
    void RemoveEntry();
    void SetFocusIndex(int focusIdx);
    int GetFocusIndex() const { return _focusedIdx; }    // the first of the centred line
    float GetCurrScrollPos();                            // from the beginning of the content
    float GetScrollMaxPos();
    template<class T> std::vector<Ref<T>> GetVisibleEntries() const
    {
        std::vector<Ref<T>> found;
        for (const Node& node : _nodeList)
            if (const Ref<T> part = node.index == -1 ? Ref<T>() : node.target->template Get<T>())
                found.push_back(part);
        return found;
    }

    void Recenter();
    void CenterOn(int line);
    void OnClickEntry(const Object& entry) { Call(onClickListEntry, entry); }
    void OnLongTouchEntry(const Object& entry) { Call(onLongTouchListEntry, entry); }
    void OnClick();    // beside the entries
    void OnPanelResized() override;
    void OnFirstFrame() override;

protected:
    Grid GetGrid() const override;
    bool IsCentering() const override { return useCenterOnChild && IsEnabled(); }
    void ShowNode(Node& node, int index) override;
    void FollowItemCount();
    Vec2 GetExtraBounds() const override { return {_extraBoundsLower, _extraBoundsUpper}; }

    // What older lists do otherwise.
    virtual int GetNodeCnt() { return std::min(_itemCount, GetCapacity()); }
    virtual Node& MakeNode();
    virtual Vec3 FindStartPos() { return CalculateStartPos(); }
    virtual int MoveToStart(std::optional<float> scrollPos);    // returns the first index to show
    virtual bool CanCenter() const { return useCenterOnChild; }
    virtual void CenterOnItem(int index) { CenterOn(index / GetGrid().maxPerLine); }
    virtual void TellFocus(int index, bool isFocused);

private:
    void Call(const OnClickListEntry& callback, const Object& entry);
    void RebuildItemNodes(int topBefore, int drawBegin, int focusIdx);
    bool IsFocused(int line) const;
    void OnCenterizingFinished(int line);
    Vec3 GetPivot();
    void CenterOn(int line, Vec3 pivot);

    OnChangeFocusListEntry _onChangeFocusListEntry;
    FIELDS_ON(UIListView, UIVirtualList, _reuseEntryUi, _extraBoundsLower, _extraBoundsUpper, maxPerLine, cellWidth, cellHeight,
        useCenterOnChild, __AlignOnChild, springStrength, nextPageThreshold, _recenterPickingLength)
    METHODS(UIListView, OnClick)
};
