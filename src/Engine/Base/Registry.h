#pragma once
#include "Engine/Base/ForEach.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// One list of names per class. It serves JSON, table rows, layouts, settings, handlers called by name, tweens and
// clips of named members, and the scenario files.
//
//   struct WhisperParam : DefaultParam {
//       std::string name, chat;
//       FIELDS_ON(WhisperParam, DefaultParam, name, chat)
//   };
//
//   FIELDS(Type, a, b)            the members of a class without a base that has fields
//   FIELDS_ON(Type, Base, a, b)   the same on top of Base's
//   MAYBE(Type, a, b)             further members that a layout may leave out; the others get a stand-in
//   METHODS(Type, OnClickOk)      methods that layouts, clips and messages may call by name
//   ALIASES(Type, "ruby=cash")    a second name for a field in JSON
//   ENUM(Fruit, int, Apple = 3, Pear)   an enumeration whose members have names at run time
//
// A record with a method `void OnFieldsRead()` is told when it was read from JSON or a table.

struct ClassInfo;
struct EnumInfo;
class Value;
template<class T> class Ref;
template<class T> struct TextMap;

enum class Kind : uint8_t {
    Bool,
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Text,        // std::string
    Enum,        // any enumeration; `enumeration` may have no names
    Record,      // a class with fields, held by value
    Shared,      // std::shared_ptr<T>: none is JSON null
    Optional,    // std::optional<T>
    List,        // std::vector<T>
    Array,       // T[n] and std::array<T, n>
    Map,         // TextMap<T>
    Handle,      // Ref<T> to a scene object or component
    Opaque,      // anything else: copied, but neither read nor written
};

// What the registry can do with one member type. Made once for each type, never for each record.
struct TypeInfo {
    Kind kind;
    uint32_t size;
    const TypeInfo* (*element)() = nullptr;    // of Shared, Optional, List, Array, Map
    const ClassInfo* (*record)() = nullptr;    // of Record; of Handle: the class it points to
    const EnumInfo* (*enumeration)() = nullptr;
    size_t (*count)(const void*) = nullptr;            // List, Array, Map; Shared and Optional: 0 or 1
    void (*resize)(void*, size_t) = nullptr;           // the same; new elements have their default value
    void* (*at)(void*, size_t) = nullptr;              // the same
    std::string* (*keyAt)(void*, size_t) = nullptr;    // Map
    void (*assign)(void* to, const void* from) = nullptr;
};
template<class T> const TypeInfo* TypeOf();

struct Field {
    std::string_view name;
    uint32_t offset = 0;
    const TypeInfo* (*type)() = nullptr;
    bool optional = false;    // named under MAYBE

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct Method {
    std::string_view name;
    int parameterCount;
    Value (*call)(void* target, std::span<const Value> arguments);
};

struct FieldTable {
    std::string_view typeName;
    std::span<const Field> fields;
    const ClassInfo& (*base)() = nullptr;
    ptrdiff_t (*baseOffset)() = nullptr;
};

struct ClassInfo {
    std::string_view name;    // without namespace
    const ClassInfo* base = nullptr;
    std::vector<Field> fields;    // own ones in declared order, then the base's
    size_t ownFieldCount = 0;
    std::vector<Method> methods;    // own ones, then the base's
    std::vector<std::pair<std::string_view, std::string_view>> aliases;
    void* (*make)() = nullptr;    // none for abstract classes
    void (*destroy)(void*) = nullptr;
    void (*onFieldsRead)(void*) = nullptr;

    const Field* Find(std::string_view field) const;    // by name or alias
    const Method* FindMethod(std::string_view method) const;
    bool Is(const ClassInfo& other) const;    // the same class or derived from it
};
template<class T> const ClassInfo& ClassOf();

struct EnumInfo {
    std::string_view name;
    struct Member {
        std::string_view name;
        int64_t value;
    };
    std::span<const Member> members;

    // Members keep their declared order; of two with one value the first gives the name.
    std::string_view NameOf(int64_t value) const;    // empty for none
    std::optional<int64_t> ValueOf(std::string_view name) const;
};

// The class's name without its namespace: names objects, files and log lines.
template<class T> constexpr std::string_view TypeName()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    const auto colon = text.substr(0, text.find('<')).rfind(':');
    return colon == text.npos ? text : text.substr(colon + 1);
}

// The name of an enumeration's member, or its number when it has none.
template<class E> std::string EnumName(E value);
template<class E> std::optional<E> EnumValue(std::string_view name);

#define FIELD_ENTRY_(Type, member) {#member, offsetof(Type, member), &::TypeOf<decltype(Type::member)>},
#define MAYBE_ENTRY_(Type, member) {#member, offsetof(Type, member), &::TypeOf<decltype(Type::member)>, true},
#define METHOD_ENTRY_(Type, method) ::MakeMethod<&Type::method>(#method),

// The lists start with an empty entry, so that a class may also name no member of its own.
#define FIELDS(Type, ...)                                                                                                        \
    template<class Lazy> friend const ::FieldTable& FieldsOf(const Type*, Lazy)                                                  \
    {                                                                                                                            \
        static constexpr ::Field list[] = {{}, FOR_EACH(FIELD_ENTRY_, Type, __VA_ARGS__)};                                       \
        static constexpr ::FieldTable table{#Type, {list + 1, std::size(list) - 1}};                                             \
        return table;                                                                                                            \
    }

#define FIELDS_ON(Type, Base, ...)                                                                                               \
    template<class Lazy> friend const ::FieldTable& FieldsOf(const Type*, Lazy)                                                  \
    {                                                                                                                            \
        static constexpr ::Field list[] = {{}, FOR_EACH(FIELD_ENTRY_, Type, __VA_ARGS__)};                                       \
        static constexpr ::FieldTable table{                                                                                     \
            #Type, {list + 1, std::size(list) - 1}, &::ClassOf<Base>, &::BaseOffset<Type, Base>};                                \
        return table;                                                                                                            \
    }

#define MAYBE(Type, ...)                                                                                                         \
    friend std::span<const ::Field> MaybeFieldsOf(const Type*)                                                                   \
    {                                                                                                                            \
        static constexpr ::Field list[] = {FOR_EACH(MAYBE_ENTRY_, Type, __VA_ARGS__)};                                           \
        return list;                                                                                                             \
    }

#define METHODS(Type, ...)                                                                                                       \
    friend std::span<const ::Method> MethodsOf(const Type*)                                                                      \
    {                                                                                                                            \
        static const ::Method list[] = {FOR_EACH(METHOD_ENTRY_, Type, __VA_ARGS__)};                                             \
        return list;                                                                                                             \
    }

#define ALIASES(Type, ...)                                                                                                       \
    friend std::span<const std::string_view> AliasesOf(const Type*)                                                              \
    {                                                                                                                            \
        static constexpr std::string_view list[] = {__VA_ARGS__};                                                                \
        return list;                                                                                                             \
    }

// Values may be numbers, shifts and earlier members joined by "|".
#define ENUM(Type, Base, ...)                                                                                                    \
    enum class Type : Base { __VA_ARGS__ };                                                                                      \
    inline const ::EnumInfo& EnumOf(Type)                                                                                        \
    {                                                                                                                            \
        static const auto members = ::ReadEnumMembers(#__VA_ARGS__);                                                             \
        static const ::EnumInfo info{#Type, members};                                                                            \
        return info;                                                                                                             \
    }

// Bit operations for an enumeration whose members are flags.
#define FLAGS(Type)                                                                                                              \
    constexpr Type operator|(Type a, Type b) { return Type(std::underlying_type_t<Type>(a) | std::underlying_type_t<Type>(b)); } \
    constexpr Type operator&(Type a, Type b) { return Type(std::underlying_type_t<Type>(a) & std::underlying_type_t<Type>(b)); } \
    constexpr Type operator~(Type a) { return Type(~std::underlying_type_t<Type>(a)); }                                          \
    constexpr Type& operator|=(Type& a, Type b) { return a = a | b; }                                                            \
    constexpr Type& operator&=(Type& a, Type b) { return a = a & b; }                                                            \
    constexpr bool Has(Type flags, Type any) { return (flags & any) != Type{}; }

#include "Engine/Base/RegistryDetail.h"
