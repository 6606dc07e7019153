#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Ui/Collider.h"

class UICamera;

struct Touch {
    int id = 0;                                         // fingers from 0; mouse buttons are -1, -2, -3
    Vec2 position, delta, totalDelta, pressPosition;    // pixels from the bottom-left
    double pressTime = 0;                               // unscaled
    bool isDown = false, isDragging = false, isClickPossible = true;
    Ref<Object> pressed, current;    // the object that got the press, and the one below the finger now
    Ref<UICamera> camera;            // which saw the pressed object
    Vec3 worldPoint;                 // of the last hit
};

// Whoever takes letters while it is selected: a text input.
class UIKeyTaker {
public:
    virtual ~UIKeyTaker() = default;
    virtual bool TakeKey(std::string_view key) = 0;    // false: the key is not for it
    virtual void TakeText(std::string_view typed, std::string_view composing) = 0;
    virtual Vec3 GetTextPlace() const = 0;    // in the world, where the next letter comes
};

// Makes a camera take part in touches. Objects hear of them by message: OnPress(bool), OnClick, OnDoubleClick,
// OnDragStart, OnDrag(delta), OnDragEnd, OnDragOver(object), OnDragOut(object), OnDrop(object), OnHover(bool),
// OnSelect(bool), OnScroll(float), OnKey(key), OnSubmit, OnTooltip(bool).
class UICamera : public Component {
public:
    enum class EventType : uint8_t { World3D, UI3D, World2D, UI2D };
    EventType eventType = EventType::UI2D;
    uint32_t eventMask = ~0u;    // layers whose objects hear of touches; may change at any time
    bool hasWheel = true;
    float tooltipDelay = 1;

    // Called before the object's own method.
    static inline Event<Object*, bool> onPress, onHover;
    static inline Event<Object*> onClick, onDoubleClick, onDragStart, onDragEnd;
    static inline Event<Object*, Vec2> onDrag;
    static inline Event<Object*, Object*> onDragOver;

    static const Touch* CurrentTouch();    // none outside a dispatch
    static bool IsAnythingDown();
    static Ref<Object> HitTest(Vec2 screen, Vec3* worldPoint = nullptr);
    static std::vector<Ref<UICamera>> All();    // highest camera depth first
    static Ref<UICamera> Current();             // of the present touch, else of the last hit
    static Ref<Object> GetSelected();
    static void Select(Ref<Object> object);    // text inputs have the keys while selected

    // From the window, or from a test.
    static void Press(int id, Vec2 screen);
    static void Move(int id, Vec2 screen);
    static void Release(int id);
    static void ReleaseAll();    // the window lost its focus
    static void Scroll(Vec2 screen, float amount);
    // "Escape", "F5", "Return", "Backspace", "Left"… A key that is held down repeats for text inputs alone.
    static void Key(std::string_view key, bool isRepeat = false);
    static void Text(std::string_view typed, std::string_view composing);    // Hangul in the making
    static std::optional<Vec2> GetTextPlace();      // pixels; none while nothing that takes letters is selected
    static inline Event<std::string_view> onKey;    // keys that no input took

    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Collider::Found FindHit(Vec2 screen) const;
    FIELDS_ON(UICamera, Component, eventType, eventMask, hasWheel, tooltipDelay)
};
