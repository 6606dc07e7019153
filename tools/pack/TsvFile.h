#pragma once
#include <string>
#include <vector>

// A text file of rows. Cells stand between tabs; the first line names the columns; lines that begin with "#" and columns
// whose names do are notes.
struct TsvFile {
    struct Row {
        int line;
        std::vector<std::string> cells;    // one for each column
    };
    std::string path;
    std::vector<std::string> columns;
    std::vector<Row> rows;

    explicit TsvFile(const std::string& path);
    [[noreturn]] void Fail(const Row& row, const std::string& reason) const;
};
