#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

// A box or capsule that can be touched. On the interface it is flat and follows its widget's size.
class Collider : public Component {
public:
    enum class Shape : uint8_t { Box, Capsule };
    Shape shape = Shape::Box;
    Vec3 center, size{1, 1, 1};
    float height = 2, radius = 0.5f;
    bool is2D = false;
    FIELDS_ON(Collider, Component, shape, center, size, height, radius, is2D)
};

struct Touch {
    int id = 0;                         // mouse buttons are -1, -2, -3
    Vec2 position, delta, totalDelta, pressPosition;    // pixels from the bottom-left
    double pressTime = 0;               // unscaled
    bool isDown = false, isDragging = false, isClickPossible = true;
    Ref<Object> pressed, current, dragged;
    Vec3 worldPoint;                    // of the last hit
};

// Makes a camera take part in touches. Objects hear of them by message: OnPress(bool), OnClick, OnDoubleClick,
// OnDragStart, OnDrag(delta), OnDragEnd, OnDragOver(object), OnDragOut(object), OnDrop(object), OnHover(bool),
// OnSelect(bool), OnScroll(float), OnKey(key), OnSubmit, OnTooltip(bool).
class UICamera : public Component {
public:
    enum class EventType : uint8_t { World3D, UI3D, World2D, UI2D };
    EventType eventType = EventType::UI2D;
    uint32_t eventMask = ~0u;

    // Called before the object's own method.
    static inline Event<Object*, bool> onPress, onHover;
    static inline Event<Object*> onClick, onDoubleClick, onDragStart, onDragEnd;
    static inline Event<Object*, Vec2> onDrag;
    static inline Event<Object*, Object*> onDragOver;

    static const Touch* CurrentTouch();                 // none outside a dispatch
    static bool IsAnythingDown();
    static Ref<Object> HitTest(Vec2 screen, Vec3* worldPoint = nullptr);
    static const std::vector<Ref<UICamera>>& All();     // highest camera depth first
    static Ref<UICamera> Current();                     // whose object is being told
    static Ref<Object> GetSelected();
    static void Select(Ref<Object> object);             // text inputs have the keys while selected

    // From the window, or from a test.
    static void Press(int id, Vec2 screen);
    static void Move(int id, Vec2 screen);
    static void Release(int id);
    static void Scroll(Vec2 screen, float amount);
    static void Key(std::string_view key);              // "Escape", "F5", "Return", "Backspace", "Left"…
    static void Text(std::string_view typed, std::string_view composing);   // Hangul in the making
    static inline Event<std::string_view> onKey;        // keys that no input took

private:
    FIELDS_ON(UICamera, Component, eventType, eventMask)
};
