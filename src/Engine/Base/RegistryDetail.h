/*
 * Works out at compile time what the registry can do with a member type, and gathers at run time
 * what it knows about a class. TypeOf picks the Ops that fits the type and adds assignment where
 * the type allows it. ClassOf collects the lists the macros declared and passes them to
 * MakeClassInfo, once per class. The two refer to each other through function pointers that are
 * called later, so types may contain lists of themselves or point at one another.
 */
#pragma once
// The templates behind Registry.h. Include that one.

#include <array>
#include <type_traits>

// Measures how far static_cast shifts the pointer. The address must not be null, because a null
// pointer stays null in the cast and the shift would read as 0.
template<class Type, class Base> ptrdiff_t BaseOffset()
{
    alignas(16) static char somewhere[1];
    auto* whole = reinterpret_cast<Type*>(somewhere);
    return reinterpret_cast<char*>(static_cast<Base*>(whole)) - somewhere;
}

// True also for a class that merely inherits from one with FIELDS, since its pointer converts to
// the base's. The 0 fills the Lazy parameter, which holds back the function's body until it is
// used.
template<class T>
concept HasFields = requires(const T* type)
{
    FieldsOf(type, 0);
};
// The null pointer just selects the overload. A class without fields gets the empty table, whose
// missing base makes MakeClassInfo return early.
template<class T> const FieldTable& FieldTableOf()
{
    static constexpr FieldTable none{};
    if constexpr (HasFields<T>)
        return FieldsOf(static_cast<const T*>(nullptr), 0);
    else
        return none;
}

// What a class without that line has: nothing.
inline std::span<const Field> MaybeFieldsOf(const void*) { return {}; }
// A conversion to const void* ranks below one to the class or a base of it, so a list declared by
// a macro wins over these.
inline std::span<const Method> MethodsOf(const void*) { return {}; }
inline std::span<const std::string_view> AliasesOf(const void*) { return {}; }

// Carries what needs the type T over to MakeClassInfo, which is no template. It owns nothing: the
// table and the lists are statics of the macros' functions.
struct ClassParts {
    std::string_view name;
    const FieldTable& fields;
    std::span<const Field> maybe;
    std::span<const Method> methods;
    std::span<const std::string_view> aliases;
    void* (*make)();
    void (*destroy)(void*);
    void (*onFieldsRead)(void*);
};
ClassInfo MakeClassInfo(const ClassParts& parts);
const ClassInfo* FindSceneClass(std::string_view name);    // of a component, a base of components or the scene object

// The first call builds the description, and that of the base within it. Field types are not
// resolved here, so a class with a list of itself does not enter its own initialisation again.
template<class T> const ClassInfo& ClassOf()
{
    static const ClassInfo info = [] {
        const T* type = nullptr;
        ClassParts parts{TypeName<T>(), FieldTableOf<T>(), MaybeFieldsOf(type), MethodsOf(type), AliasesOf(type), {}, {}, {}};
        // Stays null for abstract classes and those without a default constructor, so callers must
        // check it.
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
            parts.make = +[]() -> void* { return new T(); };
        // The record must be given as the address of the T itself: void* carries no type by which
        // a base's address could be corrected.
        if constexpr (std::is_destructible_v<T>)
            parts.destroy = +[](void* record) { delete static_cast<T*>(record); };
        if constexpr (requires(T & record) { record.OnFieldsRead(); })
            parts.onFieldsRead = +[](void* record) { static_cast<T*>(record)->OnFieldsRead(); };
        return MakeClassInfo(parts);
    }();
    return info;
}

std::vector<EnumInfo::Member> ReadEnumMembers(std::string_view list);    // "Apple = 3, Pear"

// An ellipsis is the last choice in overload resolution, so the function made by ENUM is
// preferred. Other enumerations get an info without members, and EnumName then writes their
// number.
inline const EnumInfo& EnumOf(...)
{
    static constexpr EnumInfo none{};
    return none;
}
template<class E> const EnumInfo* EnumInfoOf() { return &EnumOf(E{}); }

std::string EnumNameOrNumber(const EnumInfo& info, int64_t value);
template<class E> std::string EnumName(E value) { return EnumNameOrNumber(EnumOf(value), int64_t(value)); }
template<class E> std::optional<E> EnumValue(std::string_view name)
{
    const auto value = EnumOf(E{}).ValueOf(name);
    return value ? std::optional(E(*value)) : std::nullopt;
}

namespace registry_detail {
    // What is not listed below counts as Opaque until Ops finds it to be an enumeration or a
    // record.
    template<class T> constexpr Kind numberKind = Kind::Opaque;
    template<> inline constexpr Kind numberKind<bool> = Kind::Bool;
    template<> inline constexpr Kind numberKind<int8_t> = Kind::Int8;
    template<> inline constexpr Kind numberKind<uint8_t> = Kind::UInt8;
    template<> inline constexpr Kind numberKind<int16_t> = Kind::Int16;
    template<> inline constexpr Kind numberKind<uint16_t> = Kind::UInt16;
    template<> inline constexpr Kind numberKind<int32_t> = Kind::Int32;
    template<> inline constexpr Kind numberKind<uint32_t> = Kind::UInt32;
    template<> inline constexpr Kind numberKind<int64_t> = Kind::Int64;
    template<> inline constexpr Kind numberKind<uint64_t> = Kind::UInt64;
    // long long is a type of its own beside int64_t here; without these two it would be Opaque.
    template<> inline constexpr Kind numberKind<long long> = Kind::Int64;
    template<> inline constexpr Kind numberKind<unsigned long long> = Kind::UInt64;
    template<> inline constexpr Kind numberKind<float> = Kind::Float;
    template<> inline constexpr Kind numberKind<double> = Kind::Double;
    template<> inline constexpr Kind numberKind<std::string> = Kind::Text;

    template<class T> const ClassInfo* ClassPointer() { return &ClassOf<T>(); }
    // Found by name: who refers to a component need not compile what that one consists of.
    template<class T> const ClassInfo* ReferredClass()
    {
        // Looked up once for each T; the answer is kept, whatever it was.
        static const ClassInfo* const found = FindSceneClass(TypeName<T>());
        return found;
    }
    template<class T> void Assign(void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }

    // For types without a specialisation below: numbers, text, enumerations, records and the rest.
    // An enumeration keeps its own size, so one based on uint8_t must be read and written as a
    // single byte.
    template<class T> struct Ops {
        static constexpr TypeInfo Make()
        {
            TypeInfo info{numberKind<T>, sizeof(T)};
            if constexpr (std::is_enum_v<T>) {
                info.kind = Kind::Enum;
                info.enumeration = &EnumInfoOf<T>;
            } else if constexpr (HasFields<T>) {
                info.kind = Kind::Record;
                info.record = &ClassPointer<T>;
            }
            return info;
        }
    };
    template<class T> struct Ops<std::vector<T>> {
        using V = std::vector<T>;
        static constexpr TypeInfo Make()
        {
            TypeInfo info{Kind::List, sizeof(V), &TypeOf<T>};
            info.count = [](const void* list) { return static_cast<const V*>(list)->size(); };
            // May move the elements, so pointers got from at are invalid afterwards.
            info.resize = [](void* list, size_t count) { static_cast<V*>(list)->resize(count); };
            // vector<bool> packs its elements into bits that have no address, so at stays null for
            // it.
            if constexpr (!std::is_same_v<T, bool>)
                info.at = [](void* list, size_t i) -> void* { return static_cast<V*>(list)->data() + i; };
            return info;
        }
    };
    template<class T> struct Ops<std::shared_ptr<T>> {
        using V = std::shared_ptr<T>;
        static constexpr TypeInfo Make()
        {
            // Takes this way for anything but records, numbers and text. MakeShared is then not
            // compiled, so T may be a class that is merely declared.
            if constexpr (!HasFields<T> && numberKind<T> == Kind::Opaque)
                return {Kind::Opaque, sizeof(V)};    // an asset
            else
                return MakeShared();
        }
        static constexpr TypeInfo MakeShared()
        {
            TypeInfo info{Kind::Shared, sizeof(V), &TypeOf<T>};
            info.count = [](const void* pointer) -> size_t { return *static_cast<const V*>(pointer) ? 1 : 0; };
            // A count above 0 makes a new default object even if there is one already; other
            // holders keep the old one. An abstract T cannot be made, so the pointer ends up empty
            // whatever the count.
            info.resize = [](void* pointer, size_t count) {
                if constexpr (std::is_abstract_v<T>)
                    static_cast<V*>(pointer)->reset();
                else
                    *static_cast<V*>(pointer) = count ? std::make_shared<T>() : nullptr;
            };
            // Null when the pointer is empty.
            info.at = [](void* pointer, size_t) -> void* { return static_cast<V*>(pointer)->get(); };
            return info;
        }
    };
    // Shared and never written: assets, clips.
    template<class T> struct Ops<std::shared_ptr<const T>> {
        // TypeOf still adds assign, so the pointer itself can be copied.
        static constexpr TypeInfo Make() { return {Kind::Opaque, sizeof(std::shared_ptr<const T>)}; }
    };
    template<class T> struct Ops<std::optional<T>> {
        using V = std::optional<T>;
        static constexpr TypeInfo Make()
        {
            TypeInfo info{Kind::Optional, sizeof(V), &TypeOf<T>};
            info.count = [](const void* value) -> size_t { return static_cast<const V*>(value)->has_value(); };
            // emplace replaces a value that is already there with a default one.
            info.resize = [](void* value, size_t count) {
                if (count)
                    static_cast<V*>(value)->emplace();
                else
                    static_cast<V*>(value)->reset();
            };
            // Needs a value to be there: check count or call resize with 1 first.
            info.at = [](void* value, size_t) -> void* { return &**static_cast<V*>(value); };
            return info;
        }
    };
    // The length is part of the type, so resize stays null and count ignores its argument.
    template<class T, size_t n> struct Ops<T[n]> {
        static constexpr TypeInfo Make()
        {
            TypeInfo info{Kind::Array, sizeof(T[n]), &TypeOf<T>};
            info.count = [](const void*) { return n; };
            info.at = [](void* list, size_t i) -> void* { return static_cast<T*>(list) + i; };
            return info;
        }
    };
    // Works on the same code because a std::array begins with its elements. Unlike T[n] it can be
    // assigned, so TypeOf gives it assign.
    template<class T, size_t n> struct Ops<std::array<T, n>> : Ops<T[n]> {
    };
    // Entries are reached by position and not by key: keyAt and at with the same index give the
    // two halves of one entry. Entries added by resize have an empty key until the caller fills it
    // in.
    template<class T> struct Ops<TextMap<T>> {
        using V = TextMap<T>;
        static constexpr TypeInfo Make()
        {
            TypeInfo info{Kind::Map, sizeof(V), &TypeOf<T>};
            info.count = [](const void* map) { return static_cast<const V*>(map)->entries.size(); };
            info.resize = [](void* map, size_t count) { static_cast<V*>(map)->entries.resize(count); };
            info.at = [](void* map, size_t i) -> void* { return &static_cast<V*>(map)->entries[i].second; };
            info.keyAt = [](void* map, size_t i) { return &static_cast<V*>(map)->entries[i].first; };
            return info;
        }
    };
    // The class is looked up when record is first called, so building this needs no more of T than
    // its name.
    template<class T> struct Ops<Ref<T>> {
        static constexpr TypeInfo Make()
        {
            TypeInfo info{Kind::Handle, sizeof(Ref<T>)};
            info.record = &ReferredClass<T>;
            return info;
        }
    };
}

// The info is a compile-time constant, so it is ready before any static initialiser runs.
template<class T> const TypeInfo* TypeOf()
{
    static constexpr TypeInfo info = [] {
        TypeInfo made = registry_detail::Ops<T>::Make();
        // Types that cannot be copied, and plain arrays, leave assign null.
        if constexpr (std::is_copy_assignable_v<T>)
            made.assign = &registry_detail::Assign<T>;
        return made;
    }();
    return &info;
}
