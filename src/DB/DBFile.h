#pragma once
#include "DB/RecordLayout.h"

#include <unordered_map>

// The keys of a table's records, in the order of the file and with a quick way back.
struct IndexMap {
    std::vector<int> keys;
    std::unordered_map<int, int> values;

    bool Add(int key, int value);    // false when the key is there already
    int Find(int key) const;         // the key's value, or -1
};

// The bytes of one table file: checked when it is opened, decoded record by record. Everything is little-endian:
// the header, the index maps with one key for each record, the records, the texts as UTF-16 with a zero at the end.
class DBFile {
public:
    struct Header {
        char sig[4];
        int32_t recordCnt, fieldCnt, recordSize, textBufferSize, indexMapCnt, flags;
    };

    DBFile() = default;    // a table without records
    // Throws when there is no such file, or when its header fits neither the file nor the records' class.
    DBFile(const std::string& path, const RecordLayout& layout);

    int GetRecordCnt() const { return _recordCnt; }
    void ReadRecord(int recordIdx, void* record) const;

    // Map 0 leads from ids to record numbers; the others from a further key to the id of its first record.
    std::vector<IndexMap> indexMaps;

private:
    // A text outside the file, or a list that is none, leaves an error line and an empty field.
    std::string FetchText(uint32_t offset) const;
    void ReadList(std::string_view json, const TypeInfo& type, void* list) const;

    std::shared_ptr<const std::string> _bytes;
    const RecordLayout* _layout = nullptr;
    int _recordCnt = 0;
    std::string_view _records, _texts;
    mutable size_t _textRead = 0;
};
