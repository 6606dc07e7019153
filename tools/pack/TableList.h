#pragma once
#include "DB/DbId.h"
#include "DB/RecordLayout.h"

struct TableInfo {
    std::string_view name;    // the class
    DbId id;
    const RecordLayout& layout;
    std::vector<const void*> (*readAll)();    // as the game does it
    std::optional<int> firstId;               // of tables whose rows are found by their place
};

// Every table that has a file.
const std::vector<TableInfo>& AllTables();
