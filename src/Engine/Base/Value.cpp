/*
 * Converts between Value, which holds one of several types, and typed memory described by a
 * TypeInfo. The As methods turn whatever is held into the wanted type and fall back to a default
 * when that makes no sense. GetValue and SetValue switch on the kind of the type and call
 * themselves for optionals and list elements. The field functions add only the place of a member
 * in its record.
 */
#include "Engine/Base/Value.h"

#include "Engine/Base/Numbers.h"

// Texts are settled first, so "1" is false here although AsDouble would read it as a number. None,
// colours, vectors, handles and lists reach AsDouble, get 0 and are false.
bool Value::AsBool() const
{
    if (const auto* text = std::get_if<std::string>(&_value))
        return *text == "true" || *text == "yes";
    if (const auto* flag = std::get_if<bool>(&_value))
        return *flag;
    return AsDouble() != 0;
}

int64_t Value::AsInt() const
{
    if (const auto* whole = std::get_if<int64_t>(&_value))
        return *whole;
    // A text that ParseInt declines is not lost: it gets a second chance as a fraction through
    // AsDouble.
    if (const auto* text = std::get_if<std::string>(&_value))
        if (const auto whole = ParseInt(*text))
            return *whole;
    return int64_t(AsDouble());
}

double Value::AsDouble() const
{
    if (const auto* number = std::get_if<double>(&_value))
        return *number;
    if (const auto* whole = std::get_if<int64_t>(&_value))
        return double(*whole);
    if (const auto* flag = std::get_if<bool>(&_value))
        return *flag;
    if (const auto* text = std::get_if<std::string>(&_value))
        return ParseDouble(*text).value_or(0);
    return 0;
}

// None, colours, vectors, handles and lists have no text form here and give an empty text.
std::string Value::AsText() const
{
    if (const auto* text = std::get_if<std::string>(&_value))
        return *text;
    if (const auto* flag = std::get_if<bool>(&_value))
        return *flag ? "true" : "false";
    if (const auto* whole = std::get_if<int64_t>(&_value))
        return std::to_string(*whole);
    if (const auto* number = std::get_if<double>(&_value))
        return NumberText(*number);
    return {};
}

Color Value::AsColor() const
{
    if (const auto* color = std::get_if<Color>(&_value))
        return *color;
    if (const auto* text = std::get_if<std::string>(&_value))
        if (const auto color = ParseColor(*text))
            return *color;
    // The default Color has all four parts at 1, so an unreadable colour shows as opaque white.
    return {};
}

Vec3 Value::AsVector() const
{
    const auto* vector = std::get_if<Vec3>(&_value);
    return vector ? *vector : Vec3{};
}

AnyRef Value::AsHandle() const
{
    const auto* handle = std::get_if<AnyRef>(&_value);
    return handle ? *handle : AnyRef{};
}

template<class T> static T& At(void* place) { return *static_cast<T*>(place); }
template<class T> static const T& At(const void* place) { return *static_cast<const T*>(place); }

// Reads with sign, so a byte of 0xC8 comes out as -56. GetValue therefore reads the unsigned kinds
// up to 32 bits by their own types, where the same byte is 200.
static int64_t ReadSized(uint32_t size, const void* place)
{
    switch (size) {
    case 1: return At<int8_t>(place);
    case 2: return At<int16_t>(place);
    case 4: return At<int32_t>(place);
    default: return At<int64_t>(place);
    }
}

// Keeps only the low bits that fit the size. This serves signed and unsigned members alike: 200 is
// stored as the byte 0xC8 either way, and 300 in one byte leaves 44.
static void WriteSized(uint32_t size, void* place, int64_t value)
{
    switch (size) {
    case 1: At<int8_t>(place) = int8_t(value); break;
    case 2: At<int16_t>(place) = int16_t(value); break;
    case 4: At<int32_t>(place) = int32_t(value); break;
    default: At<int64_t>(place) = value;
    }
}

Value GetValue(const TypeInfo& type, const void* place)
{
    switch (type.kind) {
    case Kind::Bool: return At<bool>(place);
    case Kind::UInt8: return At<uint8_t>(place);
    case Kind::UInt16: return At<uint16_t>(place);
    case Kind::UInt32: return At<uint32_t>(place);
    case Kind::Int8:
    case Kind::Int16:
    case Kind::Int32:
    case Kind::Int64:
    case Kind::UInt64:
    case Kind::Enum: return ReadSized(type.size, place);
    case Kind::Float: return At<float>(place);
    case Kind::Double: return At<double>(place);
    case Kind::Text: return At<std::string>(place);
    case Kind::Handle: return Value(At<Ref<Tracked>>(place));
    // An empty optional reads as none, and SetValue turns none back into an empty optional. The
    // const_cast is needed because `at` takes a mutable place; the element is only read.
    case Kind::Optional: return type.count(place) ? GetValue(*type.element(), type.at(const_cast<void*>(place), 0)) : Value();
    case Kind::Record:
        // Records are told apart by the address of their class description. Only these two have a
        // form in Value; others read as none.
        if (type.record() == &ClassOf<Color>())
            return At<Color>(place);
        if (type.record() == &ClassOf<Vec3>())
            return At<Vec3>(place);
        return {};
    case Kind::List:
    case Kind::Array: {
        Value::List list;
        for (size_t i = 0; i < type.count(place); i++)
            list.push_back(GetValue(*type.element(), type.at(const_cast<void*>(place), i)));
        return list;
    }
    default: return {};
    }
}

// Handles and arrays can be read by GetValue but have no case here, so writing them answers false.
bool SetValue(const TypeInfo& type, void* place, const Value& value)
{
    switch (type.kind) {
    case Kind::Bool: At<bool>(place) = value.AsBool(); return true;
    case Kind::Int8:
    case Kind::UInt8:
    case Kind::Int16:
    case Kind::UInt16:
    case Kind::Int32:
    case Kind::UInt32:
    case Kind::Int64:
    case Kind::UInt64: WriteSized(type.size, place, value.AsInt()); return true;
    case Kind::Enum: {
        // Going through text lets names and numbers share one path: an integer 3 becomes "3", is
        // looked up as a name and then parsed. A number need not belong to a member of the
        // enumeration.
        const std::string name = value.AsText();
        const auto member = type.enumeration()->ValueOf(name);
        if (!member && !ParseInt(name))
            return false;
        WriteSized(type.size, place, member ? *member : *ParseInt(name));
        return true;
    }
    case Kind::Float: At<float>(place) = float(value.AsDouble()); return true;
    case Kind::Double: At<double>(place) = value.AsDouble(); return true;
    case Kind::Text: At<std::string>(place) = value.AsText(); return true;
    case Kind::Optional:
        // The optional has to be filled before its element has an address to write to. None
        // empties it and counts as success.
        type.resize(place, !value.IsNone());
        return value.IsNone() || SetValue(*type.element(), type.at(place, 0), value);
    case Kind::Record:
        if (type.record() == &ClassOf<Color>()) {
            At<Color>(place) = value.AsColor();
            return true;
        }
        if (type.record() == &ClassOf<Vec3>()) {
            At<Vec3>(place) = value.AsVector();
            return true;
        }
        return false;
    case Kind::List: {
        const auto* list = value.AsList();
        if (!list || !type.at)
            return false;
        // The list takes its new length before elements are written. Writing stops at the first
        // element that does not fit, and those before it keep their new values.
        type.resize(place, list->size());
        for (size_t i = 0; i < list->size(); i++)
            if (!SetValue(*type.element(), type.at(place, i), (*list)[i]))
                return false;
        return true;
    }
    default: return false;
    }
}

Value GetField(const Field& field, const void* record) { return GetValue(*field.type(), field.In(record)); }
bool SetField(const Field& field, void* record, const Value& value) { return SetValue(*field.type(), field.In(record), value); }

bool CallMethod(const ClassInfo& info, void* target, std::string_view name, std::span<const Value> arguments)
{
    const Method* method = info.FindMethod(name);
    if (!method || size_t(method->parameterCount) > arguments.size())
        return false;
    // `call` casts the target to the method's class without a check, so it must point to an object
    // of that class. The method's result is dropped.
    method->call(target, arguments.first(method->parameterCount));
    return true;
}
