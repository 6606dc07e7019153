/*
 * Binds events of an object to methods of its view's model. Each handler hands its event and what
 * that event tells to Invoke, which goes through the bound methods. The derived classes differ
 * only in where the arguments come from: the event itself, or records kept in the layout.
 */
#pragma once
#include "View/GUI/Binding/Binder.h"

ENUM(BoundEvent, uint8_t, Submit, Click, DoubleClick, Hover, Press, Select, Scroll, DragStart, Drag, DragOver, DragOut, DragEnd,
    Drop, Key, Tooltip)

struct MethodBindData {
    using EventType = BoundEvent;
    EventType eventType = EventType::Submit;
    std::string methodName;    // of the model
    FIELDS(MethodBindData, eventType, methodName)
    ALIASES(MethodBindData, "on=eventType", "call=methodName")
};

// Calls methods of the model when its object is touched.
class MethodBinder : public Binder {
public:
    using EventType = BoundEvent;

    // Events without a value pass an empty list, so under UIEventListenerBinder a method that
    // wants an argument is not called for them.
    void OnSubmit() { Invoke(EventType::Submit); }
    void OnClick() { Invoke(EventType::Click); }
    void OnDoubleClick() { Invoke(EventType::DoubleClick); }
    // The flag reaches the model only through UIEventListenerBinder; the binders with records
    // ignore it.
    void OnHover(bool isOver) { Invoke(EventType::Hover, {isOver}); }
    void OnPress(bool isPressed) { Invoke(EventType::Press, {isPressed}); }
    void OnSelect(bool isSelected) { Invoke(EventType::Select, {isSelected}); }
    void OnScroll(float delta) { Invoke(EventType::Scroll, {delta}); }
    void OnDragStart() { Invoke(EventType::DragStart); }
    void OnDrag() { Invoke(EventType::Drag); }
    void OnDragOver() { Invoke(EventType::DragOver); }
    void OnDragOut() { Invoke(EventType::DragOut); }
    void OnDragEnd() { Invoke(EventType::DragEnd); }
    void OnDrop(Ref<Object> dropped) { Invoke(EventType::Drop, {dropped}); }
    void OnKey(std::string key) { Invoke(EventType::Key, {key}); }
    void OnTooltip(bool isShown) { Invoke(EventType::Tooltip, {isShown}); }

protected:
    // For the method that is bound to the event as the index-th, from 0. None: that one is not called.
    virtual std::optional<Value::List> FindArguments(EventType eventType, size_t index, const Value::List& ofEvent) const = 0;

private:
    void Invoke(EventType eventType, const Value::List& ofEvent = {});

    // The order matters twice: methods are called in it, and a method's place among those of the
    // same event selects its record.
    std::vector<MethodBindData> _methodBindDatas;
    FIELDS_ON(MethodBinder, Binder, _methodBindDatas)
    METHODS(MethodBinder, OnSubmit, OnClick, OnDoubleClick, OnHover, OnPress, OnSelect, OnScroll, OnDragStart, OnDrag, OnDragOver,
        OnDragOut, OnDragEnd, OnDrop, OnKey, OnTooltip)
};

// The methods get what the event tells.
class UIEventListenerBinder final : public MethodBinder {
    std::optional<Value::List> FindArguments(EventType, size_t, const Value::List& ofEvent) const override { return ofEvent; }
    FIELDS_ON(UIEventListenerBinder, MethodBinder)
};

// The methods get what the layout says: the first method of an event the first record of that event, and so on.
struct GameObjectParamsData {
    BoundEvent eventType = BoundEvent::Submit;
    // Passed in this order. An empty list still counts as a record, and the method is then called
    // without arguments.
    std::vector<Ref<Object>> parameters;
    FIELDS(GameObjectParamsData, eventType, parameters)
};
class UIEventListenerWithGameObjectBinder final : public MethodBinder {
    std::optional<Value::List> FindArguments(EventType eventType, size_t index, const Value::List&) const override;

    // Two methods on Click need two Click records. With only one, the second method is not called,
    // even if it wants no arguments.
    std::vector<GameObjectParamsData> _gameObjectParamsDatas;
    FIELDS_ON(UIEventListenerWithGameObjectBinder, MethodBinder, _gameObjectParamsDatas)
};

struct IntegerParamData {
    BoundEvent eventType = BoundEvent::Submit;
    std::vector<int> parameters;
    FIELDS(IntegerParamData, eventType, parameters)
};
class UIEventListenerWithIntegerBinder final : public MethodBinder {
    std::optional<Value::List> FindArguments(EventType eventType, size_t index, const Value::List&) const override;

    // Matched to the methods event by event, so records of different events may be mixed freely.
    std::vector<IntegerParamData> _integerParamDatas;
    FIELDS_ON(UIEventListenerWithIntegerBinder, MethodBinder, _integerParamDatas)
};
