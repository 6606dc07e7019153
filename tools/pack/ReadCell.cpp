/*
 * Converts the text of a table cell into a value in memory, with the type's kind deciding how.
 * Plain texts and flags are handled here, and arrays of texts are split and read element by
 * element through ReadCell again. The other kinds go to ReadJson.
 */
#include "tools/pack/ReadCell.h"

#include "Engine/Base/Json.h"
#include "Engine/Base/Numbers.h"

static std::string WithLineBreaks(std::string text)
{
    // Replaces a written backslash and n, two characters, by one line break; i++ then steps over
    // it.
    for (size_t i = 0; (i = text.find("\\n", i)) != text.npos; i++)
        text.replace(i, 2, "\n");
    return text;
}

// Takes the name before the first bar and ORs it with the result for the rest. A part that is no
// known name may be a plain number, so names and numbers can be mixed.
static int ReadFlags(const EnumInfo& names, std::string_view cell)
{
    const size_t bar = std::min(cell.find('|'), cell.size());
    const std::string_view name = cell.substr(0, bar);
    auto value = names.ValueOf(name);
    if (!value)
        value = ParseInt(name);
    if (!value)
        throw std::runtime_error("there is no " + std::string(names.name) + " " + std::string(name));
    return int(*value) | (bar < cell.size() ? ReadFlags(names, cell.substr(bar + 1)) : 0);
}

void CheckJson(std::string_view text)
{
    constexpr TypeInfo anything{.kind = Kind::Opaque, .size = 0};
    ReadJson(text, anything, nullptr);
}

void ReadCell(const TypeInfo& type, std::string_view cell, void* place)
{
    if (cell.empty())
        return;
    const bool isList = type.kind == Kind::List || type.kind == Kind::Array || type.kind == Kind::Optional;
    // "1,2,3" becomes "[1,2,3]", but a cell that begins with a bracket stays as it is, so a list
    // of lists needs its outer brackets written out.
    const std::string json = isList && cell[0] != '[' ? "[" + std::string(cell) + "]" : std::string(cell);
    if (type.kind == Kind::Text) {
        *static_cast<std::string*>(place) = WithLineBreaks(json);
    } else if (type.kind == Kind::Enum) {
        *static_cast<int*>(place) = ReadFlags(*type.enumeration(), cell);
    } else if (type.kind == Kind::Array && type.element()->kind == Kind::Text) {
        // Texts that are JSON themselves stand there without further quotes.
        CheckJson(json);
        size_t i = 0;
        for (const JsonPart& part : SplitJson(json))
            ReadCell(*type.element(), part.text, type.at(place, i++));
    } else {
        ReadJson(json, type, place);
    }
}
