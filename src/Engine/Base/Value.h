#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Base/Registry.h"
#include "Engine/Base/Vec.h"

#include <functional>
#include <stdexcept>
#include <variant>

// One value of any of the types that layouts, clips, handlers and bindings pass around.
class Value {
public:
    using List = std::vector<Value>;

    Value() = default;
    template<class T> Value(const T& value) { Set(value); }

    bool IsNone() const { return _value.index() == 0; }
    bool IsVector() const { return std::holds_alternative<Vec3>(_value); }
    bool IsColor() const { return std::holds_alternative<Color>(_value); }
    bool IsText() const { return std::holds_alternative<std::string>(_value); }
    bool operator==(const Value&) const = default;    // same type and same value; objects by identity

    bool AsBool() const;      // numbers: not 0; texts: "true" or "yes"
    int64_t AsInt() const;    // texts are read; cut toward zero
    double AsDouble() const;
    std::string AsText() const;
    Color AsColor() const;    // texts as "rrggbb" or "rrggbbaa"
    Vec3 AsVector() const;
    AnyRef AsHandle() const;
    const List* AsList() const { return std::get_if<List>(&_value); }

    template<class T> T As() const
    {
        if constexpr (std::is_same_v<T, Value>)
            return *this;
        else if constexpr (std::is_same_v<T, bool>)
            return AsBool();
        else if constexpr (std::is_enum_v<T>)
            return IsText() ? EnumValue<T>(AsText()).value_or(T{}) : T(AsInt());
        else if constexpr (std::is_integral_v<T>)
            return T(AsInt());
        else if constexpr (std::is_floating_point_v<T>)
            return T(AsDouble());
        else if constexpr (std::is_same_v<T, Color>)
            return AsColor();
        else if constexpr (std::is_same_v<T, Vec3>)
            return AsVector();
        else if constexpr (requires { typename T::Target; })
            return AsHandle().template To<typename T::Target>();
        else
            return AsText();
    }

private:
    template<class T> void Set(const T& value)
    {
        if constexpr (std::is_same_v<T, bool>)
            _value = value;
        else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            _value = int64_t(value);
        else if constexpr (std::is_floating_point_v<T>)
            _value = double(value);
        else if constexpr (std::is_same_v<T, Color> || std::is_same_v<T, Vec3> || std::is_same_v<T, List>)
            _value = value;
        else if constexpr (requires { typename T::Target; })
            _value = AnyRef(value);
        else
            _value = std::string(value);
    }

    std::variant<std::monostate, bool, int64_t, double, std::string, Color, Vec3, AnyRef, List> _value;
};

// Reads and writes any named member through a Value or a text. Writing answers false when the kinds do not fit.
Value GetField(const Field& field, const void* record);
bool SetField(const Field& field, void* record, const Value& value);
Value GetValue(const TypeInfo& type, const void* place);
bool SetValue(const TypeInfo& type, void* place, const Value& value);

// Calls a method by name, with fewer arguments when it takes fewer. False when it is unknown or wants more.
bool CallMethod(const ClassInfo& info, void* target, std::string_view method, std::span<const Value> arguments = {});

// What an argument is read as. A view needs a text that lives until the method returns.
template<class A> using ArgumentValue =
    std::conditional_t<std::is_same_v<std::decay_t<A>, std::string_view>, std::string, std::decay_t<A>>;

template<auto method> struct MethodCall;
template<class C, class R, class... A, R (C::*method)(A...)> struct MethodCall<method> {
    static constexpr int parameterCount = sizeof...(A);
    template<size_t... i>
    static Value Run(C& target, [[maybe_unused]] std::span<const Value> arguments, std::index_sequence<i...>)
    {
        if constexpr (std::is_void_v<R>) {
            (target.*method)(arguments[i].template As<ArgumentValue<A>>()...);
            return {};
        } else {
            return Value((target.*method)(arguments[i].template As<ArgumentValue<A>>()...));
        }
    }
    static Value Call(void* target, std::span<const Value> arguments)
    {
        return Run(*static_cast<C*>(target), arguments, std::index_sequence_for<A...>());
    }
};
template<class C, class R, class... A, R (C::*method)(A...) const> struct MethodCall<method> {
    static constexpr int parameterCount = sizeof...(A);
    template<size_t... i>
    static Value Run(const C& target, [[maybe_unused]] std::span<const Value> arguments, std::index_sequence<i...>)
    {
        return Value((target.*method)(arguments[i].template As<ArgumentValue<A>>()...));
    }
    static Value Call(void* target, std::span<const Value> arguments)
    {
        return Run(*static_cast<C*>(target), arguments, std::index_sequence_for<A...>());
    }
};

template<auto method> Method MakeMethod(std::string_view name)
{
    return {name, MethodCall<method>::parameterCount, &MethodCall<method>::Call};
}
