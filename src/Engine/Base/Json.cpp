/*
 * Reads JSON text into records and writes records back, both led by TypeInfo: a switch on the kind
 * picks the code, and recursion follows lists, maps and nested records. ReadJson parses the whole
 * text with simdjson, sets the room that this thread may fill and hands the root to Read, whose
 * helpers throw JsonError with the key when a value does not fit. Writer appends to the caller's
 * string. SplitJson scans by hand, cuts a single level into pieces and uses ReadJson just for the
 * keys.
 */
#include "Engine/Base/Json.h"

#include "Engine/Base/Log.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Base/Utf.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <simdjson.h>

using simdjson::dom::element;
using simdjson::dom::element_type;

namespace {
    // The parser refuses deeper nesting, which also bounds the recursion of Read.
    constexpr size_t maxDepth = 64;
    constexpr size_t maxSize = 32 << 20;
    constexpr size_t maxRoom = 128 << 20;                     // for all that a text lists: "{}" may stand for a large record
    // A text of 1 MB may fill 16 + 4 = 20 MB; from 28 MB on, maxRoom is the limit.
    constexpr size_t freeRoom = 16 << 20, roomPerByte = 4;    // short texts get less
    // Bytes counted so far and the most that the current text may take, a pair for each thread.
    // ReadJson must set both before it calls Read.
    thread_local size_t roomTaken, roomLeft;

    // Call it before the memory is claimed, so that a text that asks for too much fails before the
    // resize.
    void TakeRoom(std::string_view key, size_t bytes)
    {
        roomTaken += bytes;
        if (roomTaken > roomLeft)
            throw JsonError("JSON: \"" + std::string(key) + "\" holds too much");
    }

    std::string_view KindText(element value)
    {
        switch (value.type()) {
        case element_type::ARRAY: return "a list";
        case element_type::OBJECT: return "an object";
        case element_type::STRING: return "a text";
        case element_type::BOOL: return "true or false";
        case element_type::NULL_VALUE: return "null";
        default: return "a number";
        }
    }

    [[noreturn]] void Fail(std::string_view key, std::string_view wanted, element got)
    {
        throw JsonError(
            "JSON: \"" + std::string(key) + "\" wants " + std::string(wanted) + ", not " + std::string(KindText(got)));
    }

    // Goes through int64_t and compares after the cast to T: 300 read into an int8_t becomes 44,
    // differs from 300 and is refused.
    template<class T> void ReadWhole(std::string_view key, void* place, element value)
    {
        T& target = *static_cast<T*>(place);
        // The upper half of this range does not fit an int64_t, so it is read directly.
        if constexpr (std::is_same_v<T, uint64_t>) {
            if (value.get(target) != simdjson::SUCCESS)
                Fail(key, "a whole number from 0", value);
        } else {
            int64_t whole;
            double real;
            if (value.get(whole) != simdjson::SUCCESS) {
                // 5.0 is the whole number 5.
                if (!value.is_double() || value.get(real) != simdjson::SUCCESS || real != std::trunc(real)
                    || std::abs(real) > 9e15)
                    Fail(key, "a whole number", value);
                // 9e15 lies just below 2^53, up to which a double holds whole numbers exactly, so
                // the cast loses nothing.
                whole = int64_t(real);
            }
            target = T(whole);
            if (int64_t(target) != whole)
                throw JsonError("JSON: \"" + std::string(key) + "\" is out of range: " + std::to_string(whole));
        }
    }

    // A text is tried as a member name first and then as a number, so "3" and 3 give the same
    // result.
    void ReadEnum(std::string_view key, const TypeInfo& type, void* place, element value)
    {
        int64_t number;
        if (std::string_view name; value.get(name) == simdjson::SUCCESS) {
            auto member = type.enumeration()->ValueOf(name);
            if (!member)
                member = ParseInt(name);
            if (!member)    // one that only a newer server knows: keep the default
                return enginelog::Warn("JSON: \"" + std::string(key) + "\" has the unknown value " + std::string(name));
            number = *member;
        } else {
            ReadWhole<int64_t>(key, &number, value);
        }
        // The enumeration's own type is not known here, just its size, so an integer of the same
        // width does the store.
        switch (type.size) {
        case 1: *static_cast<int8_t*>(place) = int8_t(number); break;
        case 2: *static_cast<int16_t*>(place) = int16_t(number); break;
        case 4: *static_cast<int32_t*>(place) = int32_t(number); break;
        default: *static_cast<int64_t*>(place) = number;
        }
    }

    void Read(std::string_view key, const TypeInfo& type, void* place, element value);

    // Servers send fields in the order of the record, so the next one is nearly always the next field.
    const Field* FindFrom(const ClassInfo& info, size_t& next, std::string_view key)
    {
        if (next < info.fields.size() && info.fields[next].name == key)
            return &info.fields[next++];
        const Field* found = info.Find(key);
        // After a jump the guess goes on behind the field just found, so a missing or unknown key
        // costs one search and not one for every key after it.
        if (found)
            next = size_t(found - info.fields.data()) + 1;
        return found;
    }

    // People write colours as "rrggbb" and places as [x, y, z].
    bool ReadShortForm(const ClassInfo& info, void* place, element value)
    {
        std::string_view text;
        // A Color is recognised by the identity of its ClassInfo, whatever its fields are.
        if (&info == &ClassOf<Color>() && value.get(text) == simdjson::SUCCESS) {
            const auto color = ParseColor(text);
            if (color)
                *static_cast<Color*>(place) = *color;
            // On false, ReadRecord goes on and fails with the message that an object is wanted.
            return color.has_value();
        }
        simdjson::dom::array numbers;
        // A first field of type float makes a record count as a vector. A list that is too long is
        // refused; a shorter one leaves the rest as it was, so [1, 2] read into x, y, z keeps z.
        const bool isVector = !info.fields.empty() && info.fields[0].type() == TypeOf<float>();
        if (!isVector || value.get(numbers) != simdjson::SUCCESS || numbers.size() > info.fields.size())
            return false;
        size_t i = 0;
        for (element number : numbers) {
            Read(info.fields[i].name, *info.fields[i].type(), info.fields[i].In(place), number);
            i++;
        }
        return true;
    }

    void ReadRecord(std::string_view key, const ClassInfo& info, void* place, element value)
    {
        if (!value.is_object() && ReadShortForm(info, place, value))
            return;
        simdjson::dom::object object;
        if (value.get(object) != simdjson::SUCCESS)
            Fail(key, "an object", value);
        size_t next = 0;
        // Null is dropped here because Read would take it for a value of the wrong kind. A key
        // that comes twice is read twice, the later value over the earlier.
        for (const auto& [name, member] : object)
            if (const Field* field = FindFrom(info, next, name); field && !member.is_null())
                Read(name, *field->type(), field->In(place), member);
        // Runs after the last member, so the hook finds the nested records filled already.
        if (info.onFieldsRead)
            info.onFieldsRead(place);
    }

    void ReadList(std::string_view key, const TypeInfo& type, void* place, element value)
    {
        simdjson::dom::array array;
        // A type that gives no access to its elements by place cannot be filled here and fails in
        // the same way.
        if (value.get(array) != simdjson::SUCCESS || !type.at)
            Fail(key, "a list", value);
        // A List is emptied and then grows with the text. An Array keeps its length: surplus items
        // are dropped, and places without an item keep their old value.
        const bool isList = type.kind == Kind::List;
        const TypeInfo& elementType = *type.element();
        const size_t count = isList ? array.size() : std::min(array.size(), type.count(place));
        if (isList)
            type.resize(place, 0);
        size_t i = 0;
        for (element item : array) {
            if (i == count)
                break;
            if (isList && i == type.count(place)) {    // it grows while it is read: a wrong item ends it early
                // The size doubles from 64 up to count: 100 items resize to 64 first and then to
                // 100. The room is charged for the added part alone.
                const size_t next = std::min(count, std::max<size_t>(64, i * 2));
                TakeRoom(key, (next - i) * elementType.size);
                type.resize(place, next);
            }
            // A null item still takes its place, so the items after it keep their index. CloseGaps
            // can remove null shared entries later.
            if (!item.is_null())
                Read(key, elementType, type.at(place, i), item);
            i++;
        }
    }

    void ReadMap(std::string_view key, const TypeInfo& type, void* place, element value)
    {
        simdjson::dom::object object;
        if (value.get(object) != simdjson::SUCCESS)
            Fail(key, "an object", value);
        type.resize(place, 0);
        // Members are appended in the order of the text, and a name that comes twice gets two
        // entries. With null the key is kept and its value stays as resize made it.
        for (const auto& [name, member] : object) {
            const size_t i = type.count(place);
            TakeRoom(name, type.element()->size);
            type.resize(place, i + 1);
            *type.keyAt(place, i) = name;
            if (!member.is_null())
                Read(name, *type.element(), type.at(place, i), member);
        }
    }

    // The place must hold an object of exactly this type, since the cases cast it by kind alone.
    void Read(std::string_view key, const TypeInfo& type, void* place, element value)
    {
        switch (type.kind) {
        case Kind::Bool:
            if (value.get(*static_cast<bool*>(place)) != simdjson::SUCCESS)
                Fail(key, "true or false", value);
            return;
        case Kind::Int8: return ReadWhole<int8_t>(key, place, value);
        case Kind::UInt8: return ReadWhole<uint8_t>(key, place, value);
        case Kind::Int16: return ReadWhole<int16_t>(key, place, value);
        case Kind::UInt16: return ReadWhole<uint16_t>(key, place, value);
        case Kind::Int32: return ReadWhole<int32_t>(key, place, value);
        case Kind::UInt32: return ReadWhole<uint32_t>(key, place, value);
        case Kind::Int64: return ReadWhole<int64_t>(key, place, value);
        case Kind::UInt64: return ReadWhole<uint64_t>(key, place, value);
        case Kind::Float:
        case Kind::Double: {
            double real;
            if (value.get(real) != simdjson::SUCCESS)
                Fail(key, "a number", value);
            // 1e39 fits a double but not a float, which ends near 3.4e38, and casting it would
            // have no defined result.
            if (type.kind == Kind::Float && std::abs(real) > std::numeric_limits<float>::max())
                Fail(key, "a number of that size", value);
            if (type.kind == Kind::Float)
                *static_cast<float*>(place) = float(real);
            else
                *static_cast<double*>(place) = real;
            return;
        }
        case Kind::Text: {
            std::string_view text;
            if (value.get(text) != simdjson::SUCCESS)
                Fail(key, "a text", value);
            *static_cast<std::string*>(place) = text;
            return;
        }
        case Kind::Enum: return ReadEnum(key, type, place, value);
        case Kind::Record: return ReadRecord(key, *type.record(), place, value);
        // The target of a shared pointer is an object of its own and is charged; an optional
        // carries its value inside itself.
        case Kind::Shared: TakeRoom(key, type.element()->size); [[fallthrough]];
        // The resize to 1 makes sure that there is a value before at(place, 0) is used.
        case Kind::Optional: type.resize(place, 1); return Read(key, *type.element(), type.at(place, 0), value);
        case Kind::List:
        case Kind::Array: return ReadList(key, type, place, value);
        case Kind::Map: return ReadMap(key, type, place, value);
        // These kinds have no JSON form, so the value is passed over without an error. Writer
        // leaves such fields out of records and writes null for them elsewhere.
        case Kind::Handle:
        case Kind::Opaque: return;
        }
    }

    // Keeps a reference to the output string, which must outlive it, and the current depth for
    // indenting.
    class Writer {
    public:
        Writer(std::string& out, JsonStyle style) : _out(out), _style(style) {}

        void Write(const TypeInfo& type, const void* place)
        {
            switch (type.kind) {
            case Kind::Bool: _out += *static_cast<const bool*>(place) ? "true" : "false"; return;
            case Kind::Int8: return Whole(*static_cast<const int8_t*>(place));
            case Kind::UInt8: return Whole(*static_cast<const uint8_t*>(place));
            case Kind::Int16: return Whole(*static_cast<const int16_t*>(place));
            case Kind::UInt16: return Whole(*static_cast<const uint16_t*>(place));
            case Kind::Int32: return Whole(*static_cast<const int32_t*>(place));
            case Kind::UInt32: return Whole(*static_cast<const uint32_t*>(place));
            case Kind::Int64: return Whole(*static_cast<const int64_t*>(place));
            case Kind::UInt64: return Whole(*static_cast<const uint64_t*>(place));
            case Kind::Float: _out += NumberText(*static_cast<const float*>(place)); return;
            case Kind::Double: _out += NumberText(*static_cast<const double*>(place)); return;
            case Kind::Text: return WriteJsonText(_out, *static_cast<const std::string*>(place), _style.ascii);
            case Kind::Enum: return Enumeration(type, place);
            case Kind::Record: return Record(*type.record(), place);
            case Kind::Shared:
            case Kind::Optional:
                // type.at wants a place that it may change, hence the const_casts here and below;
                // Writer just reads through them.
                if (!type.count(place))
                    _out += "null";
                else
                    Write(*type.element(), type.at(const_cast<void*>(place), 0));
                return;
            case Kind::List:
            case Kind::Array:
                return Block(
                    '[', ']', type.count(place), [&](size_t i) { Write(*type.element(), type.at(const_cast<void*>(place), i)); });
            case Kind::Map:
                return Block('{', '}', type.count(place), [&](size_t i) {
                    Key(*type.keyAt(const_cast<void*>(place), i));
                    Write(*type.element(), type.at(const_cast<void*>(place), i));
                });
            case Kind::Handle:
            case Kind::Opaque: _out += "null"; return;
            }
        }

    private:
        template<class T> void Whole(T value)
        {
            // A 64-bit number takes at most 20 characters with its sign, so to_chars cannot run
            // out of room.
            char buffer[24];
            _out.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
        }

        void Enumeration(const TypeInfo& type, const void* place)
        {
            // The counterpart of the store in ReadEnum. Reading with the right width and sign
            // matters: a one-byte -1 must widen to -1, not to 255, to find its name.
            const int64_t value = type.size == 1 ? *static_cast<const int8_t*>(place)
                : type.size == 2                 ? *static_cast<const int16_t*>(place)
                : type.size == 4                 ? *static_cast<const int32_t*>(place)
                                                 : *static_cast<const int64_t*>(place);
            WriteJsonText(_out, EnumNameOrNumber(*type.enumeration(), value));
        }

        void Key(std::string_view key)
        {
            WriteJsonText(_out, key, _style.ascii);
            _out += _style.indented ? ": " : ":";
        }

        void Record(const ClassInfo& info, const void* place)
        {
            // Collected before writing, so that Block gets the number of members that are really
            // written and sets its commas by it.
            std::vector<std::pair<std::string_view, const Field*>> members;
            members.reserve(info.fields.size());
            for (const Field& field : info.fields)
                if (const TypeInfo& type = *field.type(); type.kind != Kind::Handle && type.kind != Kind::Opaque)
                    if (!_style.skipNone || !IsNone(type, field.In(place)))
                        members.emplace_back(field.name, &field);
            // An alias writes the value of a field once more under a second name. That name must
            // belong to a field, as the result of Find is followed below.
            for (const auto& [alias, name] : info.aliases)
                members.emplace_back(alias, info.Find(name));
            Block('{', '}', members.size(), [&](size_t i) {
                Key(members[i].first);
                Write(*members[i].second->type(), members[i].second->In(place));
            });
        }

        // Means a missing value and not an empty one: empty texts and lists are written even with
        // skipNone.
        static bool IsNone(const TypeInfo& type, const void* place)
        {
            return (type.kind == Kind::Shared || type.kind == Kind::Optional) && !type.count(place);
        }

        template<class F> void Block(char open, char close, size_t count, F item)
        {
            _out += open;
            _depth++;
            for (size_t i = 0; i < count; i++) {
                if (i)
                    _out += ',';
                Line();
                item(i);
            }
            // Lowered before the last line break, so that the closing bracket lines up with the
            // line that opened the block. Without items there is no break, and "[]" stays in one
            // piece.
            _depth--;
            if (count)
                Line();
            _out += close;
        }

        void Line()
        {
            if (_style.indented)
                _out.append("\n").append(size_t(_depth) * 2, ' ');
        }

        std::string& _out;
        JsonStyle _style;
        int _depth = 0;
    };
}

// Whoever cuts a name in the middle of a picture sign leaves half a pair, which is no letter.
static std::string MendHalfSigns(std::string_view text)
{
    const auto unitAt = [&](size_t i) -> unsigned {    // of "\\ud83c"
        unsigned unit = 0;
        const bool isUnit = i + 6 <= text.size() && text[i] == '\\' && text[i + 1] == 'u'
            && std::from_chars(text.data() + i + 2, text.data() + i + 6, unit, 16).ptr == text.data() + i + 6;
        return isUnit ? unit : 0;
    };
    std::string mended(text);
    for (size_t i = 0; i < text.size(); i++) {
        if (text[i] != '\\')
            continue;
        const unsigned unit = unitAt(i), next = unitAt(i + 6);
        const bool isFirst = unit >= 0xd800 && unit < 0xdc00, isSecond = unit >= 0xdc00 && unit < 0xe000;
        const bool isPair = isFirst && next >= 0xdc00 && next < 0xe000;
        // The replacement is six characters long like the escape it covers, so i stays right for
        // both strings.
        if ((isFirst || isSecond) && !isPair)
            mended.replace(i, 6, "\\ufffd");
        // With the loop's own step a whole pair skips 12 characters and anything else 2. Skipping
        // 2 also keeps the second of two backslashes from being taken for the start of an escape.
        i += isPair ? 11 : 1;
    }
    return mended;
}

// The place must hold a finished object, because fields that the text lacks keep their value. If
// reading throws halfway, what was read until then stays in the record.
void ReadJson(std::string_view text, const TypeInfo& type, void* place, std::string_view key)
{
    // Kept for each thread so that its buffers are used again. The parsed values live in it and
    // end with its next parse.
    thread_local simdjson::dom::parser parser;
    element root;
    if (text.size() > maxSize)    // also as far as the library counts the elements of a list
        throw JsonError("JSON: the text is too long");
    if (parser.allocate(text.size(), maxDepth) != simdjson::SUCCESS)
        throw JsonError("JSON: no memory for the text");
    auto error = parser.parse(text.data(), text.size()).get(root);
    // The search for half signs runs just after a string error, so good texts do not pay for it.
    // The mended copy may go after the call, as the parser keeps its own copy of the strings.
    if (error == simdjson::STRING_ERROR)
        error = parser.parse(MendHalfSigns(text)).get(root);
    if (error)
        throw JsonError(std::string("JSON: ") + simdjson::error_message(error));
    roomTaken = 0;
    roomLeft = std::min(maxRoom, freeRoom + roomPerByte * text.size());
    // A text that is just null leaves the record as it is.
    if (!root.is_null())
        Read(key, type, place, root);
}

void WriteJson(std::string& out, const TypeInfo& type, const void* place, JsonStyle style)
{
    Writer(out, style).Write(type, place);
}

void WriteJsonText(std::string& out, std::string_view text, bool ascii)
{
    static constexpr char hex[] = "0123456789abcdef";
    const auto escape = [&](char16_t unit) {
        out += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4)
            out += hex[unit >> shift & 15];
    };
    out += '"';
    for (size_t i = 0; i < text.size(); i++) {
        // char may be signed; without the cast, bytes from 0x80 up would be negative and end in
        // the branch for control characters.
        const auto c = static_cast<unsigned char>(text[i]);
        if (c == '"' || c == '\\')
            (out += '\\') += char(c);
        else if (c == '\n')
            out += "\\n";
        else if (c == '\r')
            out += "\\r";
        else if (c == '\t')
            out += "\\t";
        else if (c < 0x20)
            escape(c);
        else if (c < 0x80 || !ascii)
            out += char(c);
        else {
            // Takes the first byte with the continuation bytes (10xxxxxx) behind it, so that a
            // whole sign is converted at once. A sign above U+FFFF gives two units and so two
            // escapes. The loop's own step then passes the last byte.
            size_t length = 1;
            while (i + length < text.size() && (static_cast<unsigned char>(text[i + length]) & 0xC0) == 0x80)
                length++;
            for (char16_t unit : ToUtf16(text.substr(i, length)))
                escape(unit);
            i += length - 1;
        }
    }
    out += '"';
}

// Decodes the keys but leaves the values as raw text, so an error inside a value shows when that
// piece is read. To split a piece further, pass its line as firstLine, and messages still count
// from the outer text.
std::vector<JsonPart> SplitJson(std::string_view text, int firstLine)
{
    std::vector<JsonPart> parts;
    int line = firstLine;
    size_t i = 0;
    const auto skipSpace = [&] {
        for (; i < text.size() && (text[i] == ' ' || text[i] == '\n' || text[i] == '\r' || text[i] == '\t'); i++)
            line += text[i] == '\n';
    };
    // Starts on the opening quote and ends behind the closing one. The character after a backslash
    // is skipped, so \" does not end the text; min keeps i in range if the quote never comes.
    const auto skipText = [&] {
        for (i++; i < text.size() && text[i] != '"'; i++)
            i += text[i] == '\\';
        i = std::min(i + 1, text.size());
    };
    // Leaves i on the comma or bracket that ends the value, or at the end of the text.
    const auto skipValue = [&] {
        int depth = 0;
        for (; i < text.size(); i++) {
            const char c = text[i];
            if (c == '"') {
                skipText();
                // skipText already stands behind the quote, and the loop steps on once more.
                i--;
            } else if (c == '[' || c == '{')
                depth++;
            else if (c == ']' || c == '}') {
                // In {"a": [1, 2]} the ] lowers the depth from 1 to 0, and the } met at 0 belongs
                // to the level being split and ends the value.
                if (depth-- == 0)
                    return;
            } else if (c == ',' && depth == 0)
                return;
            line += c == '\n';
        }
    };

    const auto fail = [&](const std::string& reason) { throw JsonError("JSON: line " + std::to_string(line) + ": " + reason); };

    skipSpace();
    if (i == text.size() || (text[i] != '{' && text[i] != '['))
        fail("an object or a list must stand here");
    const bool isObject = text[i++] == '{';
    // The space is skipped before each test, so a comma right before the closing bracket is
    // accepted.
    for (skipSpace(); i < text.size() && text[i] != '}' && text[i] != ']'; skipSpace()) {
        JsonPart part{{}, {}, line};
        if (isObject) {
            const size_t start = i;
            if (text[i] != '"')
                fail("a name in quotes must stand here");
            skipText();
            // The piece includes its quotes and is thus a JSON text by itself, which lets ReadJson
            // resolve the escapes.
            ReadJson(text.substr(start, i - start), part.key);
            skipSpace();
            if (i == text.size() || text[i] != ':')
                fail("\":\" is missing after \"" + part.key + "\"");
            i++;
            skipSpace();
        }
        // Set again because the value may start on a later line than its key.
        part.line = line;
        const size_t start = i;
        skipValue();
        // Points into the caller's text, which must outlive the parts. Space between the value and
        // the next comma or bracket stays in the piece.
        part.text = text.substr(start, i - start);
        parts.push_back(std::move(part));
        if (i < text.size() && text[i] == ',')
            i++;
    }
    // The loop stops at either closing bracket; here it must be the one that matches the opening.
    if (i == text.size() || text[i] != (isObject ? '}' : ']'))
        fail(isObject ? "\"}\" is missing" : "\"]\" is missing");
    i++;
    skipSpace();
    if (i < text.size())
        fail("something follows the end");
    return parts;
}
