#pragma once
#include "DB/RecordLayout.h"

#include <unordered_map>
#include <unordered_set>

// Makes a table file out of records. What it writes, DBFile reads.
class TablePacker {
public:
    explicit TablePacker(const RecordLayout& layout) : _layout(layout) {}

    // The id finds the record; the further key, if the table has one, finds the first record with it. Throws when the id
    // is there already.
    void Add(int id, const void* record, std::optional<int> furtherKey = {});
    std::string Finish() const;

private:
    uint32_t AddText(std::string_view text);

    const RecordLayout& _layout;
    std::vector<int> _ids, _furtherKeys;
    std::unordered_set<int> _knownIds;
    std::string _records;
    std::u16string _texts = std::u16string(1, 0);         // offset 0 means none
    std::unordered_map<std::string, uint32_t> _places;    // equal texts stand there once
};
