/*
 * Opens a zip from disk or from memory, and lists its files at once, so that a bad archive or name
 * throws in the constructor. Contents are unpacked only by Read, which takes names as GetNames
 * gives them.
 */
#include "Bundle/ZipArchive.h"

#include "Engine/Data/Paths.h"
#include "Framework/Log/ExceptionUtil.h"

#include <zip.h>

ZipArchive::ZipArchive(const std::string& path) : _zip(zip_open(path.c_str(), ZIP_RDONLY, nullptr), &zip_discard) { ReadNames(); }

ZipArchive::ZipArchive(std::string_view bytes)
{
    // The 0 leaves the bytes with the caller: libzip neither copies nor frees them.
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
    _zip = {zip_open_from_source(source, ZIP_RDONLY, nullptr), &zip_discard};
    // An opened archive owns its source; after a failure it is still ours to free.
    if (!_zip)
        zip_source_free(source);
    ReadNames();
}

void ZipArchive::ReadNames()
{
    Require(_zip != nullptr, "Not a zip file");
    for (zip_int64_t i = 0; i < zip_get_num_entries(_zip.get(), 0); i++) {
        const std::string name = zip_get_name(_zip.get(), zip_uint64_t(i), 0);
        if (name.ends_with('/'))
            continue;    // a folder
        Require(paths::IsSafe(name), "Invalid name in a zip file: {0}", name);
        _names.push_back(name);
    }
}

std::string ZipArchive::Read(const std::string& name, size_t maxSize) const
{
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen(_zip.get(), name.c_str(), 0), &zip_fclose);
    std::string content;
    char piece[64 << 10];
    // 1 only lets the loop start; a file that cannot be opened skips it and fails below as
    // damaged.
    zip_int64_t count = file ? 1 : -1;
    while (count > 0) {
        count = zip_fread(file.get(), piece, sizeof piece);
        content.append(piece, size_t(std::max<zip_int64_t>(count, 0)));
        // Checked after each piece, so content passes the limit by 64 KiB at most.
        Require(content.size() <= maxSize, "Too large in a zip file: {0}", name);
    }
    Require(count == 0, "Damaged in a zip file: {0}", name);
    return content;
}
