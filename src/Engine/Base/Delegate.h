#pragma once
#include "Engine/Base/Ref.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

// A callback that can be compared: the same target and the same method are the same callback, however often it is made.
//   Bind<&ChatUi::OnChat>(this)
// A target that is Tracked (a component, a scene object) is skipped once it is destroyed.
template<class... A> class Delegate {
public:
    Delegate() = default;

    template<auto method, class C> static Delegate Bind(C* target)
    {
        Delegate made;
        made._target = target;
        made._call = [](const Delegate& self, A... arguments) { (static_cast<C*>(self._target)->*method)(arguments...); };
        if constexpr (std::is_base_of_v<Tracked, C>) {
            made._life = target->GetLife();
            made._isTracked = true;
        }
        return made;
    }
    // A free function, or a static method.
    template<auto function> static Delegate Bind()
    {
        Delegate made;
        made._call = [](const Delegate&, A... arguments) { function(arguments...); };
        return made;
    }
    // Any callable. Equal only to copies of itself. With an owner it is skipped once the owner is destroyed.
    static Delegate Of(std::function<void(A...)> function, const Tracked* owner = nullptr)
    {
        Delegate made;
        made._function = std::make_shared<std::function<void(A...)>>(std::move(function));
        made._target = made._function.get();
        made._call = [](const Delegate& self, A... arguments) { (*self._function)(arguments...); };
        if (owner) {
            made._life = owner->GetLife();
            made._isTracked = true;
        }
        return made;
    }

    bool IsValid() const { return _call && (!_isTracked || _life.IsAlive()); }
    explicit operator bool() const { return IsValid(); }
    void operator()(A... arguments) const
    {
        if (IsValid())
            _call(*this, arguments...);
    }
    bool operator==(const Delegate& other) const { return _target == other._target && _call == other._call; }

private:
    void* _target = nullptr;
    void (*_call)(const Delegate&, A...) = nullptr;
    std::shared_ptr<std::function<void(A...)>> _function;
    Life _life;
    bool _isTracked = false;
};

// A list of callbacks. Raising calls the list as it stood when the raise began, in order of adding; the same callback
// added twice runs twice; removing takes the one added last. Handlers may change the list or destroy targets.
template<class... A> class Event {
public:
    using Handler = Delegate<A...>;

    void Add(Handler handler) { _handlers.push_back(std::move(handler)); }
    template<auto method, class C> void Add(C* target) { Add(Handler::template Bind<method>(target)); }
    template<auto function> void Add() { Add(Handler::template Bind<function>()); }
    // Keep the returned handler to remove it; or name an owner and forget about it.
    Handler Add(std::function<void(A...)> function, const Tracked* owner = nullptr)
    {
        return _handlers.emplace_back(Handler::Of(std::move(function), owner));
    }

    void Remove(const Handler& handler)
    {
        const auto found = std::find(_handlers.rbegin(), _handlers.rend(), handler);
        if (found != _handlers.rend())
            _handlers.erase(std::next(found).base());
    }
    template<auto method, class C> void Remove(C* target) { Remove(Handler::template Bind<method>(target)); }
    template<auto function> void Remove() { Remove(Handler::template Bind<function>()); }
    void Clear() { _handlers.clear(); }
    bool IsEmpty() const { return _handlers.empty(); }
    size_t Count() const { return _handlers.size(); }
    const std::vector<Handler>& GetHandlers() const { return _handlers; }

    void Raise(A... arguments)
    {
        if (_handlers.empty())
            return;
        const std::vector<Handler> now = _handlers;
        for (const Handler& handler : now)
            handler(arguments...);
        std::erase_if(_handlers, [](const Handler& handler) { return !handler.IsValid(); });
    }
    void operator()(A... arguments) { Raise(arguments...); }

private:
    std::vector<Handler> _handlers;
};
