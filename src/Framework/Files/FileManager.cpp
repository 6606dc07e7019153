/*
 * Loads, saves and deletes files by path, and unpacks GZip data held in memory. Loading is
 * layered: raw bytes, then text without its byte order mark, then lines. A missing file passes up
 * through the layers as no value, while one that exists but cannot be read throws.
 */
#include "Framework/Files/FileManager.h"

#include "Engine/Data/Files.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"

#include <filesystem>
#include <memory>
#include <sstream>
#include <system_error>
#include <zlib.h>

namespace fs = std::filesystem;

void FileManager::SaveText(const std::string& filePath, std::string_view text)
{
    if (!files::Replace(filePath, text))
        throw std::system_error(errno, std::generic_category(), filePath);
}

void FileManager::SaveBytes(const std::string& filePath, std::string_view bytes, int count)
{
    // A negative count takes everything, and one beyond the end is cut to the size there is.
    SaveText(filePath, count < 0 ? bytes : bytes.substr(0, size_t(count)));
}

std::optional<std::string> FileManager::LoadBytes(const std::string& filePath)
{
    if (!fs::exists(filePath))
        return std::nullopt;
    auto bytes = files::Read(filePath);
    if (!bytes)
        throw std::system_error(errno, std::generic_category(), filePath);
    return bytes;
}

std::optional<std::string> FileManager::LoadText(const std::string& filePath)
{
    auto text = LoadBytes(filePath);
    if (text && QvUtil::HasBomUTF8(*text))
        text->erase(0, 3);
    return text;
}

std::optional<std::vector<std::string>> FileManager::LoadTextLineArray(const std::string& filePath)
{
    const auto text = LoadText(filePath);
    if (!text)
        return std::nullopt;
    std::vector<std::string> lines;
    std::istringstream stream(*text);
    // The body strips the '\r' before the loop's last clause stores the line, so "a\r\nb\n" gives
    // "a" and "b", with no empty line at the end.
    for (std::string line; std::getline(stream, line); lines.push_back(line))
        if (line.ends_with('\r'))
            line.pop_back();
    return lines;
}

void FileManager::DeleteFile(const std::string& filePath)
{
    std::error_code missing;
    fs::remove(filePath, missing);
    fs::remove(files::GetPlaceBeside(filePath), missing);
}

void FileManager::DeleteAllFilesRecursively(const std::string& dirName)
{
    std::error_code failure;
    for (const auto& entry : fs::directory_iterator(dirName, failure)) {
        // A linked folder is not entered; just the link goes. Real folders are emptied first,
        // because fs::remove refuses one that still has content.
        if (entry.is_directory() && !entry.is_symlink())
            DeleteAllFilesRecursively(entry.path());
        fs::remove(entry.path(), failure);
        if (failure)
            QvDebug::Error(entry.path().string() + ": " + failure.message());
    }
}

void FileManager::DeletePersistentDataPath() { DeleteAllFilesRecursively(QvApplication::safeDataPath()); }

std::string FileManager::UnZip(std::string_view stream)
{
    z_stream state{};
    state.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(stream.data()));
    state.avail_in = uInt(stream.size());
    // Adding 16 to the window bits makes zlib expect a GZip header and trailer.
    inflateInit2(&state, 16 + MAX_WBITS);
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> guard(&state, inflateEnd);

    constexpr size_t maxSize = 256 << 20;
    std::string content;
    int result = Z_OK;
    // A stream that is cut off ends the loop with an error code from inflate, and one that unpacks
    // to 256 MiB or more without ending leaves it at Z_OK. Both then fail the check for
    // Z_STREAM_END.
    while (result == Z_OK && content.size() < maxSize) {
        char piece[4096];
        state.next_out = reinterpret_cast<Bytef*>(piece);
        state.avail_out = sizeof piece;
        result = inflate(&state, Z_NO_FLUSH);
        content.append(piece, sizeof piece - state.avail_out);
    }
    if (result != Z_STREAM_END)
        throw std::runtime_error("Not a GZip stream, cut off or too large");
    return content;
}
