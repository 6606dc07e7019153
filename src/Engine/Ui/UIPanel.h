#pragma once
#include "Engine/Ui/UIWidget.h"

enum class ClipMode : uint8_t { None, Hard, Soft };
enum class QueueMode : uint8_t { Automatic, StartAt, Explicit };

// Draws the widgets below it, up to the next panel, in few draw calls, and clips them.
class UIPanel : public UIElement {
public:
    QueueMode queueMode = QueueMode::Automatic;
    int startingRenderQueue = 3000;
    ClipMode clipMode = ClipMode::None;
    Vec2 clipSoftness;
    bool softBorderPadding = true;

    int GetDepth() const { return _depth; }
    void SetDepth(int depth);
    Vec4 GetBaseClip() const { return _baseClip; }      // centre x, y, width, height
    void SetBaseClip(Vec4 clip);
    Vec2 GetClipOffset() const { return _clipOffset; }
    void SetClipOffset(Vec2 offset);
    Vec4 GetFinalClip() const;                          // the base moved by the offset; the whole screen without clipping
    Vec2 GetViewSize() const;
    std::array<Vec3, 4> GetLocalCorners() const override;
    Vec3 ConstrainOffset(Vec2 contentMin, Vec2 contentMax) const;  // what brings the content inside the clip area
    bool IsVisible(const UIWidget& widget) const;
    bool IsInClip(Vec3 worldPoint) const;               // of this panel and those above it
    const std::vector<std::unique_ptr<UIDrawCall>>& GetDrawCalls() const { return _drawCalls; }
    const std::vector<UIWidget*>& GetWidgets();         // by depth, then in tree order
    int GetRebuildCount() const { return _rebuildCount; }

    void Refresh();                                     // does now what the layout step of the frame does
    static void RefreshAll();
    static const std::vector<UIPanel*>& All();          // by depth
    static UIPanel* Find(const Object& object);         // on it or the nearest above

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void SetRect(float x, float y, float width, float height) override;

private:
    friend class UIWidget;
    int _depth = 0;
    Vec4 _baseClip{0, 0, 300, 200};
    Vec2 _clipOffset;
    std::vector<UIWidget*> _widgets;
    std::vector<std::unique_ptr<UIDrawCall>> _drawCalls;
    bool _isSortNeeded = false, _isRebuildNeeded = true;
    int _rebuildCount = 0;
    FIELDS_ON(UIPanel, UIElement, queueMode, startingRenderQueue, clipMode, clipSoftness, softBorderPadding, _depth,
        _baseClip, _clipOffset)
};
