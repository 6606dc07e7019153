/*
 * Builds a table file in memory: Add collects ids, further keys, fixed-size records and texts in
 * separate buffers, and Finish joins them behind a header. Records hold the offsets of their
 * texts, not the texts.
 */
#include "tools/pack/TablePacker.h"

#include "DB/DBFile.h"
#include "Engine/Base/Json.h"
#include "Engine/Base/Utf.h"

#include <cstring>

// Copies the bytes as they lie in memory, so T must be a plain type without pointers.
template<class T> static void Append(std::string& out, const T* values, size_t count = 1)
{
    out.append(reinterpret_cast<const char*>(values), count * sizeof(T));
}

void TablePacker::Add(int id, const void* record, std::optional<int> furtherKey)
{
    // Checked first, so a refused record leaves nothing in the buffers.
    if (!_knownIds.insert(id).second)
        throw std::runtime_error("the id " + std::to_string(id) + " stands there twice");
    _ids.push_back(id);
    if (furtherKey)
        _furtherKeys.push_back(*furtherKey);
    for (const auto& [place, offset, size, text, isBool] : _layout.columns) {
        const char* member = static_cast<const char*>(record) + offset;
        if (!text) {
            _records.append(member, size);
            continue;
        }
        std::string content;
        // Other kinds with a text column become JSON. An empty list stays an empty text and gets
        // offset 0.
        if (text->kind == Kind::Text)
            content = *reinterpret_cast<const std::string*>(member);
        else if (text->count(member) > 0)
            WriteJson(content, *text, member);
        const uint32_t start = AddText(content);
        Append(_records, &start);
    }
}

uint32_t TablePacker::AddText(std::string_view text)
{
    if (text.empty())
        return 0;
    // Offsets count bytes, two per unit. After the leading zero, "ab" starts at 2 and takes three
    // units with its end, so the next text starts at 8.
    const auto [place, isNew] = _places.try_emplace(std::string(text), uint32_t(_texts.size() * 2));
    if (isNew)
        (_texts += ToUtf16(text)) += u'\0';
    return place->second;
}

std::string TablePacker::Finish() const
{
    const bool hasFurtherKeys = !_furtherKeys.empty();
    if (hasFurtherKeys && _furtherKeys.size() != _ids.size())
        throw std::runtime_error("either all records have a further key or none");
    const DBFile::Header header{{'Q', 'V', 'D', 'B'}, int(_ids.size()), int(_layout.record.fields.size()), int(_layout.size),
        int(_texts.size() * 2), hasFurtherKeys ? 2 : 1, 0};
    std::string file;
    // The reader relies on this order of the parts.
    Append(file, &header);
    Append(file, _ids.data(), _ids.size());
    Append(file, _furtherKeys.data(), _furtherKeys.size());
    file += _records;
    Append(file, _texts.data(), _texts.size());
    return file;
}
