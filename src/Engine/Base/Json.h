#pragma once
#include "Engine/Base/Registry.h"

#include <stdexcept>

// Records to JSON and back, by the names that their FIELDS lines give.
//
// Reading: keys may come in any order, unknown ones are ignored, missing ones and null keep what the field has.
// Whole numbers are exact; one that does not fit its field, or a value of the wrong kind, throws JsonError with the key.
// Enumerations are written as member names and read from names or numbers. Colours may be read from "rrggbb" or "rrggbbaa",
// vectors from lists of numbers.
// Writing: own fields first, then the base's; texts stay UTF-8 unless `ascii` asks for \uXXXX.

struct JsonError : std::runtime_error {
    using runtime_error::runtime_error;
};

struct JsonStyle {
    bool indented = false;
    bool ascii = false;
    bool skipNone = false;    // leave out null members
};

void ReadJson(std::string_view text, const TypeInfo& type, void* place, std::string_view key = "(root)");
void WriteJson(std::string& out, const TypeInfo& type, const void* place, JsonStyle style = {});
void WriteJsonText(std::string& out, std::string_view text, bool ascii = false);    // with its quotes

template<class T> void ReadJson(std::string_view text, T& record) { ReadJson(text, *TypeOf<T>(), &record); }
template<class T> T FromJson(std::string_view text)
{
    T record{};
    ReadJson(text, record);
    return record;
}
template<class T> std::string ToJson(const T& record, JsonStyle style = {})
{
    std::string out;
    WriteJson(out, *TypeOf<T>(), &record, style);
    return out;
}

// One level of a JSON object or array as pieces of its text, for readers that look at the keys themselves.
struct JsonPart {
    std::string key;          // empty in arrays
    std::string_view text;    // points into the text that was split
    int line;                 // counted from 1
};
std::vector<JsonPart> SplitJson(std::string_view text, int firstLine = 1);
