/*
 * Opens a table file in two stages. The constructor checks the header against the file's length
 * and the record layout, cuts the bytes into records and texts, and builds the index maps.
 * ReadRecord later decodes one record into an object by walking the layout's columns, fetching
 * texts by offset and parsing lists from JSON. A bad header throws, while a bad list or text
 * offset only logs an error and leaves that field empty.
 */
#include "DB/DBFile.h"

#include "Engine/Base/Json.h"
#include "Engine/Base/Utf.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"

#include <cstring>

// No table has more than two.
static constexpr int maxIndexMapCnt = 16;
// Letters in all. Many records may name the same text, so that a small file could fill the memory.
static constexpr size_t maxTextRead = 64 << 20;

// Copies instead of casting, since values may lie unaligned. The caller must have checked the
// range.
template<class T> static T Read(std::string_view bytes, size_t place)
{
    T value;
    std::memcpy(&value, bytes.data() + place, sizeof value);
    return value;
}

bool IndexMap::Add(int key, int value)
{
    if (!values.emplace(key, value).second)
        return false;
    // A refused key is not listed, so keys match record numbers only in a map without duplicates.
    keys.push_back(key);
    return true;
}

int IndexMap::Find(int key) const
{
    const auto found = values.find(key);
    return found == values.end() ? -1 : found->second;
}

DBFile::DBFile(const std::string& path, const RecordLayout& layout) : _bytes(QvUtil::loadResource(path)), _layout(&layout)
{
    if (FrontInfo::isWhite())
        Log::d("Init DB[" + path + "]");
    const auto check = [&](bool isValid) { Require(isValid, "Invalid DB Asset:{0}", path); };
    check(_bytes && _bytes->size() >= sizeof(Header));
    const std::string_view all = *_bytes;
    const auto header = Read<Header>(all, 0);
    Require(header.recordSize == int(layout.size), "{0} - Record size mismatch. Header.RecordSize: {1} DefClass.Size: {2}",
        layout.record.name, header.recordSize, layout.size);

    check(header.recordCnt >= 0 && header.indexMapCnt >= 0 && header.indexMapCnt <= maxIndexMapCnt);
    // Computed in 64 bits so that a huge count cannot wrap and pass the check. With 100 records of
    // 40 bytes and 2 maps, the records start at 28 + 800 = 828 and the texts at 4828.
    const int64_t mapSize = int64_t(header.recordCnt) * 4;
    const int64_t records = sizeof(Header) + mapSize * header.indexMapCnt;
    const int64_t texts = records + int64_t(header.recordCnt) * header.recordSize;
    check(texts <= int64_t(all.size()));
    _recordCnt = header.recordCnt;
    // Both views point into the bytes that _bytes keeps alive.
    _records = all.substr(records, texts - records);
    _texts = all.substr(texts);

    indexMaps.resize(header.indexMapCnt);
    for (size_t map = 0; map < indexMaps.size(); map++) {
        IndexMap& index = indexMaps[map];
        index.keys.reserve(_recordCnt);
        index.values.reserve(_recordCnt);
        for (int i = 0; i < _recordCnt; i++) {
            const int key = Read<int32_t>(all, sizeof(Header) + map * mapSize + i * 4);
            // Map 0 must be filled first, because the others store its ids. A repeated key is an
            // error there, but in a further map the first record keeps it.
            if (!index.Add(key, map == 0 ? i : indexMaps[0].keys[i]) && map == 0)
                ExceptionUtil::Throw("{0} - Two records have the id {1}", layout.record.name, key);
        }
    }
}

void DBFile::ReadRecord(int recordIdx, void* record) const
{
    // The record number is not checked here; DBBase does that before calling.
    const std::string_view packed = _records.substr(size_t(recordIdx) * _layout->size, _layout->size);
    for (const auto& [place, offset, size, text, isBool] : _layout->columns) {
        char* target = static_cast<char*>(record) + offset;
        // Any nonzero byte becomes true; copying a byte such as 2 into a bool would be undefined.
        if (isBool)
            *reinterpret_cast<bool*>(target) = packed[place] != 0;
        else if (!text)
            std::memcpy(target, packed.data() + place, size);
        else if (const auto start = Read<uint32_t>(packed, place); text->kind == Kind::Text)
            *reinterpret_cast<std::string*>(target) = FetchText(start);
        else if (const std::string json = FetchText(start); !json.empty())
            ReadList(json, *text, target);
    }
    // Runs last, so the hook sees every column filled.
    if (_layout->record.onFieldsRead)
        _layout->record.onFieldsRead(record);
}

void DBFile::ReadList(std::string_view json, const TypeInfo& type, void* list) const
{
    try {
        ReadJson(json, type, list);
    } catch (const JsonError& failure) {
        QvDebug::Error(std::string(_layout->record.name) + " - " + failure.what());
        // Drops elements that were read before the failure.
        type.resize(list, 0);
    }
}

std::string DBFile::FetchText(uint32_t offset) const
{
    // Offset 0 stands for an empty text and is never looked up.
    if (offset == 0)
        return {};
    // Steps by whole UTF-16 units: from offset 10 to a zero at 16 makes three letters. Reaching
    // the end without a zero counts as outside.
    for (size_t end = offset; end + 2 <= _texts.size(); end += 2)
        if (!Read<char16_t>(_texts, end)) {
            std::u16string text((end - offset) / 2, 0);
            std::memcpy(text.data(), _texts.data() + offset, end - offset);
            // Adds up over all reads from this file, repeated ones included.
            _textRead += text.size();
            Require(_textRead <= maxTextRead, "{0} - the texts are too long", _layout->record.name);
            return ToUtf8(text);
        }
    QvDebug::Error(std::string(_layout->record.name) + " - text " + std::to_string(offset) + " lies outside the file");
    return {};
}
