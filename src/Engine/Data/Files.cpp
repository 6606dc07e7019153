/*
 * Reads and replaces whole files through POSIX calls and keeps a folder for one process. Replace
 * writes to the name from GetPlaceBeside and renames it over the target; Claim later sweeps up
 * such files by their .tmp ending, so the two must agree on it.
 */
#include "Engine/Data/Files.h"

#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <unistd.h>
#include <vector>

std::optional<std::string> files::Read(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return std::nullopt;
    std::string content;
    ssize_t count = 0;
    // The room at least doubles: 64 KiB, then 128, then 256 when reads fill it. After each read
    // the text is cut back to what arrived; a count of 0 is the end of the file.
    do {
        const size_t size = content.size();
        content.resize(size + std::max<size_t>(size, 64 * 1024));
        count = read(file, content.data() + size, content.size() - size);
        content.resize(size + size_t(std::max<ssize_t>(count, 0)));
    } while (count > 0);
    close(file);
    return count < 0 ? std::nullopt : std::optional(std::move(content));
}

static bool WriteAll(int file, std::string_view content)
{
    // A write may take only part, say 4 of 10 bytes; the other 6 go in the next round. An
    // interrupted one counts as 0 bytes and is repeated.
    while (!content.empty()) {
        const ssize_t count = write(file, content.data(), content.size());
        if (count < 0 && errno != EINTR)
            return false;
        content.remove_prefix(size_t(std::max<ssize_t>(count, 0)));
    }
    // The content must reach the disk before the rename, or a crash could leave the new name with
    // missing content.
    return fsync(file) == 0;
}

std::string files::GetPlaceBeside(const std::string& path) { return path + "." + std::to_string(getpid()) + ".tmp"; }

bool files::Replace(const std::string& path, std::string_view content)
{
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    const std::string beside = GetPlaceBeside(path);
    const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0)
        return false;
    const bool isWritten = WriteAll(file, content);
    // Kept at once, since close and remove may change errno.
    int reason = errno;
    close(file);
    if (isWritten && std::rename(beside.c_str(), path.c_str()) == 0)
        return true;
    if (isWritten)
        reason = errno;
    std::remove(beside.c_str());
    errno = reason;
    return false;
}

bool files::Claim(const std::string& folder)
{
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    const int file = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);    // stays open
    if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0)
        return false;
    // Collected first and removed afterwards, so that the folder does not change under the
    // iterator.
    std::vector<std::filesystem::path> halfWritten;
    for (std::filesystem::recursive_directory_iterator entry(folder, ignored), end; entry != end; entry.increment(ignored))
        if (entry->path().extension() == ".tmp" && entry->is_regular_file(ignored))
            halfWritten.push_back(entry->path());
    for (const auto& path : halfWritten)
        std::filesystem::remove(path, ignored);
    return true;
}
