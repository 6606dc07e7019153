#include "DB/RowPlace.h"

#include "Engine/Data/Paths.h"

#include <filesystem>
#include <fstream>

std::string WithPlaceOfRow(const std::string& complaint)
{
    const size_t space = complaint.find(' '), colon = complaint.find(':');
    if (colon == complaint.npos || space > colon)
        return complaint;
    const std::string table = complaint.substr(0, space) + ".", id = complaint.substr(space + 1, colon - space - 1) + "\t";
    std::error_code missing;
    for (const char* folder : {"/tables", "/texts"})
        for (const auto& entry : std::filesystem::directory_iterator(paths::content + folder, missing)) {
            if (!entry.path().filename().string().starts_with(table))
                continue;
            std::ifstream lines(entry.path());
            int number = 1;
            for (std::string line; std::getline(lines, line); number++)
                if (line.starts_with(id))
                    return entry.path().string() + ":" + std::to_string(number) + ": " + complaint;
        }
    return complaint;
}
