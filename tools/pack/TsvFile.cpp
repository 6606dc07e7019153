/*
 * Reads a whole file into rows that have exactly one cell per column, and reports bad rows with
 * path and line.
 */
#include "tools/pack/TsvFile.h"

#include "Engine/Data/Files.h"

#include <stdexcept>

static std::vector<std::string> Split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    // Runs once more when start equals the size, so "a" with a tab behind it gives two cells, the
    // second empty.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        parts.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

TsvFile::TsvFile(const std::string& path) : path(path)
{
    int line = 0;
    for (const std::string& text : Split(files::Read(path).value(), '\n')) {
        line++;
        // Before the columns are known, "#" may begin the name of the first column.
        if (text.empty() || (text[0] == '#' && !columns.empty()))
            continue;
        std::vector<std::string> cells = Split(text, '\t');
        if (columns.empty()) {
            columns = std::move(cells);
            continue;
        }
        rows.push_back({line, std::move(cells)});
        // Must precede the resize, which would silently drop surplus cells; missing ones become
        // empty.
        if (rows.back().cells.size() > columns.size())
            Fail(rows.back(), "more cells than columns");
        rows.back().cells.resize(columns.size());
    }
}

void TsvFile::Fail(const Row& row, const std::string& reason) const
{
    throw std::runtime_error(path + ":" + std::to_string(row.line) + ": " + reason);
}
