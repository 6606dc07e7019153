#pragma once
#include "Engine/Ui/UIScrollView.h"

// What both list views share: a list or grid of any length, of which only the entries in view exist as objects. They are
// used again as the content scrolls. The content's first entry stands at the origin; lines follow down or to the right.
class UIVirtualList : public UIScrollView {
public:
    using OnUpdateListEntry = std::function<void(Object& entry, int index)>;
    using OnClickListEntry = std::function<void(Object& entry, int index)>;

    struct Node {
        Ref<Object> target;
        int index = -1;    // of the data that it shows; -1: none
    };

    Ref<Object> templatePrefab;    // an entry; screens may take another one before Init
    float _templatePrefabScale = 1;

    int GetItemCount() const { return _itemCount; }
    const std::vector<Node>& GetListNodes() const { return _nodeList; }    // in the order in which they show
    int getTopItemIndex() const { return _nodeList.empty() ? -1 : _nodeList.front().index; }
    // The entries around one; none when it has no neighbour with data there.
    Ref<Object> GetPrevNodeObj(const Object& go) const { return GetNeighbour(go, -1); }
    Ref<Object> GetNextNodeObj(const Object& go) const { return GetNeighbour(go, 1); }
    Ref<Object> GetListEntry(int index) const;    // null when it is out of view
    void Refresh();                               // fills what shows anew
    void RemoveAll();

    // Follows the content: entries that have left the view come back at the other end with other data.
    void UpdateCurrentPosition();

    void MoveRelative(Vec3 offset) override;
    void SetDragAmount(float x, float y, bool updateScrollbars) override;
    using UIScrollView::RestrictWithinBounds;
    bool RestrictWithinBounds(bool isInstant, bool horizontally, bool vertically) override;

protected:
    struct Grid {
        bool isHorizontal = false;
        int maxPerLine = 1;
        float cellWidth = 200, cellHeight = 200;

        float GetCell() const { return isHorizontal ? cellWidth : cellHeight; }
        Vec3 GetPlace(int index) const;
    };
    virtual Grid GetGrid() const = 0;
    virtual bool IsCentering() const = 0;                 // one line always comes to rest in the middle
    virtual void ShowNode(Node& node, int index) = 0;     // index -1: nothing
    virtual Vec2 GetExtraBounds() const { return {}; }    // before the first line and behind the last
    virtual int GetLastFirstIndex(int shownCnt) const { return GetLineCeiledCnt() - shownCnt; }

    UIBounds CalculateBounds() override;
    void TakeItems(int itemCnt, int focusIdx, OnUpdateListEntry onUpdate);    // the first step of every Init
    Node& AddNode(Object& parent);
    void PlaceNodes();
    void TurnNodes(int entries);
    float GetViewExtent();
    float GetSoftness();    // of the view's edges, along the axis
    int GetMaxLines();      // of entries that can be in view, and one more
    int GetCapacity() { return GetMaxLines() * GetGrid().maxPerLine; }
    int GetLineCeiledCnt() const;    // the number of items, with the last line filled up
    int ToLineStart(int index) const { return index - index % GetGrid().maxPerLine; }
    Vec3 CalculateStartPos();
    // Both return the first index to show.
    int MoveToIndex(int targetIdx, bool isOnInit);
    int MoveToScrollPos(float scrollPos);
    Node* FindNode(int index);

    int _itemCount = 0, _focusedIdx = -1;
    Vec3 _startPos, _prevPos;
    std::vector<Node> _nodeList;
    OnUpdateListEntry _onUpdateListEntry;

private:
    Ref<Object> GetNeighbour(const Object& go, int step) const;
    int MoveTo(float topLine);
    void Recycle(float headLine);

    FIELDS_ON(UIVirtualList, UIScrollView, _templatePrefabScale)
    MAYBE(UIVirtualList, templatePrefab)
};

// Fits a list to the frame widget around it, before the list is first shown.
class UIListViewFrame : public Component {
public:
    Ref<UIScrollView> _scrollView;

    void Init();    // only the first time
    void OnFirstFrame() override { Init(); }

private:
    bool _initialized = false;
    FIELDS_ON(UIListViewFrame, Component)
    MAYBE(UIListViewFrame, _scrollView)
};
