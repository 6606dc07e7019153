/*
 * Turns an event into calls of model methods, in the order in which the layout binds them. Invoke
 * picks the bindings of that event and asks FindArguments what to pass to each.
 */
#include "View/GUI/Binding/MethodBinder.h"

COMPONENT(UIEventListenerBinder)
COMPONENT(UIEventListenerWithGameObjectBinder)
COMPONENT(UIEventListenerWithIntegerBinder)

void MethodBinder::Invoke(EventType eventType, const Value::List& ofEvent)
{
    const Ref<Model> model = GetModel();
    size_t index = 0;
    for (const MethodBindData& bound : _methodBindDatas) {
        if (!model || bound.eventType != eventType)
            continue;
        // The index moves on even when no arguments are found, so later methods keep their own
        // records.
        if (const auto arguments = FindArguments(eventType, index++, ofEvent))
            model->Call(bound.methodName, *arguments);
    }
}

template<class Data>
static std::optional<Value::List> FindRecord(const std::vector<Data>& records, BoundEvent eventType, size_t index)
{
    // Only records of the event count down: with Click, Press, Click, index 1 for Click finds the
    // third.
    for (const Data& record : records)
        if (record.eventType == eventType && index-- == 0)
            return Value::List(record.parameters.begin(), record.parameters.end());
    return std::nullopt;
}

std::optional<Value::List> UIEventListenerWithGameObjectBinder::FindArguments(
    EventType eventType, size_t index, const Value::List&) const
{
    return FindRecord(_gameObjectParamsDatas, eventType, index);
}

std::optional<Value::List> UIEventListenerWithIntegerBinder::FindArguments(
    EventType eventType, size_t index, const Value::List&) const
{
    return FindRecord(_integerParamDatas, eventType, index);
}
