/*
 * Turns objects into XML and back by walking their TypeInfo, so no type needs code of its own
 * here. Write recurses through the kinds and appends to one string. Reader consumes the text from
 * the front: Open takes an opening tag, and Read takes the content together with the closing tag,
 * so the two must stay in step. The object is filled while the text is read, so an exception
 * halfway leaves it partly changed.
 */
#include "Framework/Log/ObjectXml.h"

#include "Engine/Base/Value.h"

#include <algorithm>
#include <iterator>

static constexpr std::string_view header = R"(<?xml version="1.0" encoding="utf-8"?>)";
// Used in both directions. Other entities, such as "&apos;", stay as they stand when read.
static constexpr std::pair<char, std::string_view> escapes[] = {{'<', "&lt;"}, {'>', "&gt;"}, {'"', "&quot;"}, {'&', "&amp;"}};

static void Write(std::string& out, std::string_view name, const TypeInfo& type, void* place)
{
    // Writes the contained elements one after another under the given name, without an element
    // around them.
    const auto writeAll = [&](std::string_view itemName) {
        for (size_t i = 0; i < type.count(place); i++)
            Write(out, itemName, *type.element(), type.at(place, i));
    };
    // Leaves before a tag is opened: a filled optional x looks like a plain one, "<x>1</x>", and
    // an empty one writes nothing.
    if (type.kind == Kind::Shared || type.kind == Kind::Optional)
        return writeAll(name);
    if (type.kind == Kind::Handle || type.kind == Kind::Opaque)
        return;
    out.append("<").append(name).append(">");
    if (type.kind == Kind::Record) {
        for (const Field& field : type.record()->fields)
            Write(out, field.name, *field.type(), field.In(place));
    } else if (type.kind == Kind::List || type.kind == Kind::Array) {
        writeAll("item");
    } else if (type.kind == Kind::Map) {
        // A map is a flat run of key and value elements in turn, with the key as text. The reader
        // relies on that order.
        for (size_t i = 0; i < type.count(place); i++) {
            Write(out, "key", *TypeOf<std::string>(), type.keyAt(place, i));
            Write(out, "value", *type.element(), type.at(place, i));
        }
    } else {
        const Value value = GetValue(type, place);
        // Escaping applies to values alone; element names go out as they are.
        for (const char c : type.kind == Kind::Enum ? EnumNameOrNumber(*type.enumeration(), value.AsInt()) : value.AsText()) {
            const auto escape = std::ranges::find(escapes, c, [](const auto& entry) { return entry.first; });
            escape == std::end(escapes) ? out.append(1, c) : out.append(escape->second);
        }
    }
    out.append("</").append(name).append(">");
}

namespace {
    // A cursor over the caller's text, which must outlive it. Read and Skip start just behind an
    // opening tag and end just behind the matching closing tag.
    class Reader {
    public:
        explicit Reader(std::string_view text) : _rest(text) {}

        // The name of the next element, behind which the reader then stands; none when the present one ends.
        std::string_view Open()
        {
            const size_t from = _rest.find('<');
            // Also makes sure that there is a character behind '<' for the tests below.
            if (from == _rest.npos || from + 1 == _rest.size())
                throw std::invalid_argument("XML ends too early.");
            // The closing tag isn't consumed; whoever gets the empty name has to call Close.
            if (_rest[from + 1] == '/')
                return {};
            const std::string_view tag = Take(from + 1, '>');
            // Passes over the declaration and takes the next tag. The name ends at the first
            // blank, so attributes are dropped: "x a="1"" gives "x".
            return tag.starts_with('?') || tag.starts_with('!') ? Open() : tag.substr(0, tag.find_first_of(" \t\r\n"));
        }
        // Drops what stands before the closing tag and doesn't compare its name.
        void Close() { Take(_rest.find('<'), '>'); }

        // All up to the end of the present element.
        void Read(const TypeInfo& type, void* place)
        {
            switch (type.kind) {
            case Kind::Shared:
            // There is no Close here: holder and content share one element, and the inner Read has
            // already taken its closing tag.
            case Kind::Optional: type.resize(place, 1); return Read(*type.element(), type.at(place, 0));
            case Kind::Record:
                // Fields are found by name, so their order is free, and a field without an element
                // keeps its value.
                for (std::string_view name; !(name = Open()).empty();) {
                    const Field* const field = type.record()->Find(name);
                    field ? Read(*field->type(), field->In(place)) : Skip();
                }
                // Runs after the last field, so the hook sees the record as read.
                if (type.record()->onFieldsRead)
                    type.record()->onFieldsRead(place);
                return Close();
            case Kind::List:
            case Kind::Array:
                // A list is emptied and then grows by one per element. An array keeps its length:
                // surplus elements are skipped, and places without an element keep their values.
                if (type.kind == Kind::List)
                    type.resize(place, 0);
                for (size_t i = 0; !Open().empty(); i++) {
                    if (type.kind == Kind::List)
                        type.resize(place, i + 1);
                    i < type.count(place) ? Read(*type.element(), type.at(place, i)) : Skip();
                }
                return Close();
            case Kind::Map:
                type.resize(place, 0);
                for (size_t i = 0; !Open().empty(); i++) {
                    type.resize(place, i + 1);
                    Read(*TypeOf<std::string>(), type.keyAt(place, i));
                    // The loop's Open took the key's tag and this takes the value's. Neither name
                    // is looked at; the order alone decides.
                    Open();
                    Read(*type.element(), type.at(place, i));
                }
                return Close();
            case Kind::Handle:
            case Kind::Opaque: return Skip();
            default: SetValue(type, place, ReadText()); return Close();
            }
        }

    private:
        std::string_view Take(size_t from, char end)
        {
            // Close may pass npos as the start; find then gives npos too and the test throws. With
            // "<x>1</x>", a start of 1 and '>', the result is "x" and "1</x>" remains.
            const size_t to = _rest.find(end, from);
            if (from == _rest.npos || to == _rest.npos)
                throw std::invalid_argument("XML ends too early.");
            const std::string_view taken = _rest.substr(from, to - from);
            _rest.remove_prefix(to + 1);
            return taken;
        }
        // Descends into the children, so that a closing tag inside an unknown element isn't
        // mistaken for its own.
        void Skip()
        {
            while (!Open().empty())
                Skip();
            Close();
        }
        std::string ReadText()
        {
            const std::string_view raw = _rest.substr(0, _rest.find('<'));
            std::string text;
            for (size_t i = 0; i < raw.size();) {
                // One pass from left to right, so a decoded '&' isn't read again: "&amp;lt;"
                // becomes "&lt;", not "<".
                const auto escape =
                    std::ranges::find_if(escapes, [&](const auto& entry) { return raw.substr(i).starts_with(entry.second); });
                text += escape == std::end(escapes) ? raw[i] : escape->first;
                i += escape == std::end(escapes) ? 1 : escape->second.size();
            }
            return text;
        }

        std::string_view _rest;
    };
}

std::string ColoredLogHelper::SerializeObject(std::string_view name, const TypeInfo& type, const void* object)
{
    std::string out(header);
    // The TypeInfo functions take a mutable pointer, hence the cast; Write stores nothing through
    // it.
    Write(out, name, type, const_cast<void*>(object));
    return out;
}

void ColoredLogHelper::DeserializeObject(std::string_view text, const TypeInfo& type, void* object)
{
    Reader reader(text);
    // Catches a text whose first tag is a closing one. The root's name isn't compared with the
    // type, and what follows the root isn't read.
    if (reader.Open().empty())
        throw std::invalid_argument("XML without an element.");
    reader.Read(type, object);
}
