#pragma once
#include "Engine/Ui/UIWidget.h"

ENUM(ClipMode, uint8_t, None, Hard, Soft)
// Which render queue the draw calls of a panel take: that of all plain panels, one after the other from a start, or one
// for all. 3D models between panels are ordered by the same numbers.
ENUM(QueueMode, uint8_t, Automatic, StartAt, Explicit)

// Draws the widgets below it, up to the next panel, in few draw calls, and clips them.
class UIPanel : public UIElement {
public:
    QueueMode queueMode = QueueMode::Automatic;
    int startingRenderQueue = 3000;
    ClipMode clipMode = ClipMode::None;
    Vec2 clipSoftness;
    bool softBorderPadding = true;
    bool isInner = false;    // its depth and queue count from the panel above: a list in a page in a popup

    int GetDepth() const;
    void SetDepth(int depth);
    int GetRenderQueue() const;                       // of its first draw call
    void Raise(int by);                               // depth and queue; an inner panel follows the one above by itself
    Vec4 GetBaseClip() const { return _baseClip; }    // centre x, y, width, height
    void SetBaseClip(Vec4 clip) { _baseClip = clip; }
    Vec2 GetClipOffset() const { return _clipOffset; }
    void SetClipOffset(Vec2 offset) { _clipOffset = offset; }
    Vec4 GetFinalClip() const;    // the base moved by the offset; the whole screen without clipping
    Vec2 GetViewSize() const;
    std::array<Vec3, 4> GetLocalCorners() const override;
    void SetRect(float left, float bottom, float width, float height) override;
    Vec3 ConstrainOffset(Vec2 contentMin, Vec2 contentMax) const;    // what brings the content inside the clip area
    bool IsVisible(const UIWidget& widget) const;
    bool IsInClip(Vec3 worldPoint) const;    // of this panel and those above it
    const std::vector<std::unique_ptr<UIDrawCall>>& GetDrawCalls() const { return _drawCalls; }
    int GetWidgetCount(size_t drawCall) const { return _widgetCounts.at(drawCall); }
    const std::vector<UIWidget*>& GetWidgets();    // by depth, then in tree order
    int GetDrawOrder(const UIWidget& widget);      // its place in that list
    int GetRebuildCount() const { return _rebuildCount; }

    void MarkWidgetsMoved() { _areWidgetsOld = true; }    // some came, went or changed their order
    void Refresh();                                       // does now what the layout step of the frame does
    static void RefreshAll();
    static const std::vector<UIPanel*>& All();     // by depth
    static UIPanel* Find(const Object& object);    // on it or the nearest above

    void OnEnabled() override;
    void OnDisabled() override;

private:
    UIPanel* FindAbove() const;
    void CollectWidgets();
    void RebuildDrawCalls();
    void PlaceDrawCalls();
    UIDrawCall& OpenDrawCall(size_t index, const TextureRef& texture, UIWidget& widget);

    int _depth = 0;
    Vec4 _baseClip{0, 0, 300, 200};
    Vec2 _clipOffset;
    std::vector<UIWidget*> _widgets;
    std::vector<std::unique_ptr<UIDrawCall>> _drawCalls;
    std::vector<int> _widgetCounts;    // of each draw call
    Vec4 _testedClip;
    uint32_t _fadeCount = 0, _treeCount = 0;
    bool _areWidgetsOld = true, _isRebuildNeeded = true;
    int _rebuildCount = 0;
    FIELDS_ON(UIPanel, UIElement, queueMode, startingRenderQueue, clipMode, clipSoftness, softBorderPadding, isInner, _depth,
        _baseClip, _clipOffset)
};
