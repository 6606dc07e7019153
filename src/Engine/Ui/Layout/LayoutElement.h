#pragma once
#include "Engine/Ui/Layout/LayoutAttributes.h"
#include "Engine/Ui/UIWidget.h"

ENUM(LayoutFlow, uint8_t, box, row, column, grid)
ENUM(LayoutAlign, uint8_t, start, center, end)

class UIFit;

// One rectangle of a layout while it is being built. Many get no object of their own: they only place what is in them.
// Rectangles are counted from the top-left corner of the whole layout, downwards.
struct LayoutElement {
    LayoutSource source;
    LayoutElement* parent = nullptr;
    std::vector<std::unique_ptr<LayoutElement>> children;

    LayoutFlow flow = LayoutFlow::box;
    float gap = 0;
    Vec4 pad;                                    // left, top, right, bottom
    std::optional<LayoutAlign> align, valign;    // sideways, up and down
    int columns = 1;
    LayoutLength width, height;
    std::optional<LayoutDock> dock;
    bool isContainer = false;    // fills across, where other things take their natural size

    Ref<Object> object;    // where the children go: the nearest one outwards when it has none
    Ref<UIWidget> widget;
    bool isFlowing = false;    // closes gaps while it lives
    bool isField = false;      // code knows it
    bool isLayout = false;     // begins another layout

    Vec2 natural;
    Rect rect;

    void TakeArrangement(LayoutAttributes& attributes);
    LayoutElement& Add(const LayoutSource& childSource);
    // Works out all rectangles: natural sizes from the inside outwards, then places from the outside inwards.
    void Arrange(Vec2 size);
    void Place(const Rect& place);    // once it is measured
    // Writes places and sizes into the objects.
    void Bake();
    Vec2 GetOrigin() const;    // of the object: the widget's pivot, else the middle

private:
    void AddFlow();
    void AddFollowers(UIFit& card);
    void Measure();
    Vec2 MeasureFlow() const;
    void PlaceInFlow(const Rect& inside);
    void PlaceInGrid(const Rect& inside);
    void PlaceDocked(const Rect& place);
    float LengthOf(const LayoutElement& child, bool isVertical, float available, float share) const;
    LayoutLength::Kind KindOf(const LayoutElement& child, bool isVertical) const;
};
