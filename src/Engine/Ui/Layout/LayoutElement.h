#pragma once
#include "Engine/Ui/Layout/LayoutAttributes.h"
#include "Engine/Ui/UIWidget.h"

ENUM(LayoutFlow, uint8_t, box, row, column, grid)
ENUM(LayoutAlign, uint8_t, start, center, end)

// How one element wants to stand among the others, and where it stands.
struct LayoutPlace {
    LayoutFlow flow = LayoutFlow::box;
    float gap = 0;
    Vec4 pad;                                    // left, top, right, bottom
    std::optional<LayoutAlign> align, valign;    // sideways, up and down
    int columns = 1;
    LayoutLength width, height;
    std::optional<LayoutDock> dock;
    bool isContainer = false;    // fills across, where other things take their natural size
    bool isFlowing = false;      // closes gaps while it lives
    bool isFitting = false;      // is as high as what it shows while it lives, at most as high as it is here

    Vec2 natural;
    Rect rect;    // counted from the top-left corner of the whole layout, downwards
};

// One rectangle of a layout while it is being built. Many get no object of their own: they only place what is in them.
struct LayoutElement : LayoutPlace {
    LayoutSource source;
    LayoutElement* parent = nullptr;
    std::vector<std::unique_ptr<LayoutElement>> children;

    Ref<Object> object;    // where the children go: the nearest one outwards when it has none
    Ref<UIWidget> widget;
    bool isField = false;     // code knows it
    bool isLayout = false;    // begins another layout
    bool isGone = false;      // hidden, so that its room is free

    void TakeArrangement(LayoutAttributes& attributes);
    LayoutElement& Add(const LayoutSource& childSource);
    // Works out all rectangles: natural sizes from the inside outwards, then places from the outside inwards.
    void Arrange(Vec2 size);
    void Place(const Rect& place);    // once it is measured
    // Writes places and sizes into the objects.
    void Bake();
    Vec2 GetOrigin() const;                   // of the object: the widget's pivot, else the middle
    const LayoutElement* GetOuter() const;    // the nearest one around it that has an object
    bool Fills(bool isVertical) const;        // takes the room that there is, whatever is in it
    Vec2 MeasureFlow() const;                 // what its children need

private:
    void AddFlow();
    void AddFit();
    void Measure();
    void PlaceInFlow(const Rect& inside);
    void PlaceInGrid(const Rect& inside);
    void PlaceDocked(const Rect& place);
    float LengthOf(const LayoutElement& child, bool isVertical, float available, float share) const;
    LayoutLength::Kind KindOf(const LayoutElement& child, bool isVertical) const;
};
