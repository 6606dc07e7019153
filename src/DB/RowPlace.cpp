/*
 * Finds the row that a complaint is about. The start of the complaint is split into a table name
 * and a row id, then the files of that table are read line by line until one begins with the id or
 * with a name that hashes to it. Without a match the complaint comes back unchanged.
 */
#include "DB/RowPlace.h"

#include "Engine/Data/Paths.h"
#include "Framework/Math/CRC32.h"

#include <filesystem>
#include <fstream>

// The id of a row with a name is made from it.
static std::string GetNumber(const std::string& line)
{
    return std::to_string(CRC32::GetHashForAnsi(std::string_view(line).substr(0, line.find('\t')))) + "\t";
}

std::string WithPlaceOfRow(const std::string& complaint)
{
    const size_t space = complaint.find(' '), colon = complaint.find(':');
    // With no space at all, space is npos and thus larger than colon, so this one test covers that
    // case too.
    if (colon == complaint.npos || space > colon)
        return complaint;
    // The dot keeps SkillDB from matching a longer table name, and the tab keeps id 110 from
    // matching row 1101.
    const std::string table = complaint.substr(0, space) + ".", id = complaint.substr(space + 1, colon - space - 1) + "\t";
    // With an error code, a folder that doesn't exist gives an empty loop and no exception.
    std::error_code missing;
    for (const char* folder : {"/tables", "/texts"})
        for (const auto& entry : std::filesystem::directory_iterator(paths::content + folder, missing)) {
            if (!entry.path().filename().string().starts_with(table))
                continue;
            std::ifstream lines(entry.path());
            int number = 1;
            for (std::string line; std::getline(lines, line); number++)
                if (line.starts_with(id) || GetNumber(line) == id)
                    return entry.path().string() + ":" + std::to_string(number) + ": " + complaint;
        }
    return complaint;
}
