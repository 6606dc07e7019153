/*
 * Sets the starting folders and checks relative paths by their text alone, without looking at the
 * disk.
 */
#include "Engine/Data/Paths.h"

#include <filesystem>

static std::string BesideProgram(const char* folder)
{
    // If the link cannot be read, the path is empty and the folder is relative to the working
    // directory.
    std::error_code failure;
    return (std::filesystem::read_symlink("/proc/self/exe", failure).parent_path() / folder).string();
}

std::string paths::content = "content";
std::string paths::built = BesideProgram("content");
std::string paths::data = BesideProgram("data");
std::string paths::cache = BesideProgram("cache");

bool paths::IsSafe(std::string_view relative)
{
    // The length 3 is needed because the last sign is a zero, which would otherwise end the list.
    if (relative.find_first_of(std::string_view("\\:\0", 3)) != relative.npos)
        return false;
    for (size_t start = 0;;) {
        const auto end = std::min(relative.find('/', start), relative.size());
        const std::string_view part = relative.substr(start, end - start);
        // An empty part also catches "", "/a", "a//b" and "a/". A name such as "..a" passes.
        if (part.empty() || part == "." || part == "..")
            return false;
        if (end == relative.size())
            return true;
        start = end + 1;
    }
}
