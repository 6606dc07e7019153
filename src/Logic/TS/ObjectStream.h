#pragma once
#include <cstdint>
#include <deque>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Objects in the published binary serialisation format [MS-NRBF], as far as scenario files use it: classes with their members,
// texts, and lists. What a file says is only taken apart here; nothing in it can name a class into being.
namespace objectstream {
    struct Error : std::runtime_error {
        using runtime_error::runtime_error;
    };

    enum class Primitive : uint8_t { None = 0, Bool = 1, Int32 = 8, Int64 = 9, Single = 11, UInt32 = 15 };
    enum class MemberKind : uint8_t { Primitive, Text, Any, SystemClass, Class, AnyList, TextList, PrimitiveList };

    struct MemberType {
        MemberKind kind{};
        Primitive primitive{};    // of Primitive and PrimitiveList
        std::string className;    // of SystemClass and Class; lists of a class end in "[]"
    };

    // The description that all objects of a class share.
    struct Shape {
        std::string className;
        std::vector<std::string> names;
        std::vector<MemberType> types;
        bool isValue = false;    // stands within its owner; enumerations do
    };

    struct Object;
    using Item = std::variant<std::monostate, int64_t, float, const Object*>;    // none, a number, anything else

    struct Object {
        const Shape* shape = nullptr;    // none for texts and lists
        std::vector<Item> items;         // the members in their order, or what is in the list
        MemberType listOf;               // what a list holds
        bool isText = false;
        std::string text;

        const Item* Find(std::string_view member) const;
    };

    // Owns all objects of a stream.
    struct Graph {
        std::deque<Shape> shapes;
        std::deque<Object> objects;
        const Object* root = nullptr;    // none for an empty stream
    };

    Graph Read(std::string_view& bytes);    // takes one stream off the front; throws Error
    void Write(std::string& out, const Object& root);
}
