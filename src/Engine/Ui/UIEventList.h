#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"

#include <functional>
#include <utility>

// One handler of a control: a callable, or a component's registered method with arguments bound in the layout.
struct UIHandler {
    std::function<void()> function;
    Ref<Component> target;
    std::string method;
    std::vector<Value> arguments;
    bool isOnce = false;

    bool IsValid() const;
    bool Run() const;    // false when the target is gone or has no such method
    FIELDS(UIHandler, function, target, method, arguments, isOnce)
};

// The handlers of a control in order. Running one may change the list.
class UIEventList {
public:
    std::vector<UIHandler> handlers;

    void Add(std::function<void()> function, bool isOnce = false);
    void Add(Ref<Component> target, std::string_view method, std::vector<Value> arguments = {});
    void Set(std::function<void()> function);    // in place of all others
    void Remove(Ref<Component> target, std::string_view method);
    void Clear() { handlers.clear(); }
    bool IsEmpty() const;
    void Run();
    FIELDS(UIEventList, handlers)
};

// While handlers run, the control whose they are stands in the `current` of its class.
template<class T> class CurrentControl {
public:
    CurrentControl(Ref<T>& current, T* control) : _current(current), _outer(std::exchange(current, control)) {}
    ~CurrentControl() { _current = _outer; }
    CurrentControl(const CurrentControl&) = delete;
    CurrentControl& operator=(const CurrentControl&) = delete;

private:
    Ref<T>& _current;
    Ref<T> _outer;
};
