#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Plain files. Saving leaves the old content or the new one, never half; a failure throws std::system_error.
namespace FileManager {
    void SaveText(const std::string& filePath, std::string_view text);
    void SaveBytes(const std::string& filePath, std::string_view bytes, int count = -1);    // -1: all
    std::optional<std::string> LoadText(const std::string& filePath);                       // none when there is no such file
    std::optional<std::string> LoadBytes(const std::string& filePath);
    std::optional<std::vector<std::string>> LoadTextLineArray(const std::string& filePath);
    void DeleteFile(const std::string& filePath);                  // with what an interrupted save left beside it
    void DeleteAllFilesRecursively(const std::string& dirName);    // the folder itself stays
    void DeletePersistentDataPath();
    std::string UnZip(std::string_view stream);    // GZip
}
