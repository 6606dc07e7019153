#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Ui/UIBounds.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIScrollBar.h"

class UICenterOnChild;

ENUM(ScrollMovement, uint8_t, Horizontal, Vertical, Unrestricted, Custom)
ENUM(ScrollEffect, uint8_t, None, Momentum, MomentumAndSpring)
ENUM(ScrollBarShow, uint8_t, Always, OnlyIfNeeded, WhenDragging)

// How a view answers to fingers and wheels. The game names sets of them.
struct ScrollFactors {
    float scrollWheelFactor = 0.25f, momentumAmount = 35, momentumDampingFactor = 9;
};

// A window onto a larger content. It stands on the object of a clipping panel and moves that object itself: every step of
// it moves the clip area the other way, so that the window stands still while the content passes below.
class UIScrollView : public Component {
public:
    ScrollMovement movement = ScrollMovement::Vertical;
    Vec2 customMovement{1, 0};
    ScrollEffect dragEffect = ScrollEffect::MomentumAndSpring;
    bool restrictWithinPanel = true;
    int factorType = 0;    // which of the common factors
    ScrollFactors factors;
    static inline std::vector<ScrollFactors> commonFactors;    // by factor type; taken over at the first frame
    Ref<UIScrollBar> horizontalScrollBar, verticalScrollBar;
    ScrollBarShow showScrollBars = ScrollBarShow::OnlyIfNeeded;
    Ref<UICenterOnChild> centerOnChild;    // which announces itself

    Event<> onDragStarted, onDragFinished, onMomentumMove, onStoppedMoving;

    UIPanel* GetPanel();
    const UIBounds& GetBounds();    // of the content, in the space of this object
    void MarkBoundsStale() { _areBoundsKnown = false; }
    bool CanMoveHorizontally() const;
    bool CanMoveVertically() const;
    bool ShouldMove();    // the content does not fit, or may always move
    bool IsPressed() const { return _isPressed; }
    bool IsDragging() const { return _isPressed && _isDragging; }
    Vec3 GetMomentum() const { return _momentum; }    // in the world

    void SetPlace(Vec3 localPosition);         // of this object; the window stays where it is
    virtual void MoveRelative(Vec3 offset);    // in local units
    void MoveAbsolute(Vec3 worldOffset);
    // Brings the content back into view, at once or by a spring. True when it had to.
    virtual bool RestrictWithinBounds(bool isInstant);
    virtual bool RestrictWithinBounds(bool isInstant, bool horizontally, bool vertically);
    // Shows the content from its beginning (0) to its end (1). Top and left are the beginning.
    virtual void SetDragAmount(float x, float y, bool updateScrollbars);
    void ResetPosition();
    virtual void OnPanelResized() { RestrictWithinBounds(true); }    // the window shows more, or less
    void UpdateScrollbars(bool recalculateBounds);
    void DisableSpring();

    // What the drag relay of a child passes on.
    void Press(bool isDown);
    void Drag();
    void Scroll(float amount);
    void OnPress(bool isDown) { Press(isDown); }
    void OnDrag() { Drag(); }
    void OnScroll(float amount) { Scroll(amount); }

    void OnFirstFrame() override;
    void OnLateFrame() override;

protected:
    virtual UIBounds CalculateBounds();
    void FadeScrollBars(float seconds);
    bool IsCoasting() const;    // by momentum or wheel
    void Coast(float seconds);
    void Rest();    // ends it for good

    Vec3 _momentum;
    float _scrollAmount = 0;
    bool _isPressed = false, _isDragging = false, _shouldMove = false;

private:
    Vec3 GetScrollDirection(float amount) const;    // of the wheel, in the world
    void EndPress();
    void WatchScrollBars();
    void OnScrollBarChanged();

    UIBounds _bounds;
    bool _areBoundsKnown = false, _isUpdatingBars = false;
    FIELDS_ON(UIScrollView, Component, movement, customMovement, dragEffect, restrictWithinPanel, factorType, showScrollBars)
    MAYBE(UIScrollView, horizontalScrollBar, verticalScrollBar)
    METHODS(UIScrollView, OnPress, OnDrag, OnScroll)
};
