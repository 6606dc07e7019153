#pragma once
#include <optional>
#include <string>
#include <string_view>

// The few files that belong to an account. They are named by its hash ("<hash>_BattleOption", "<hash>_Cache/Mail") and may
// be encrypted with a password. One that does not decrypt is deleted: it must never keep the game from starting.
namespace PlayerFileManager {
    // No key: plain text. A failure throws std::system_error and leaves the old content.
    void SaveText(const std::string& fileName, std::string_view text, std::string_view encryptKey = {});
    std::optional<std::string> LoadText(const std::string& fileNameHint, std::string_view decriptKey = {});
    void DeleteFile(const std::string& fileName);
    void DeleteAll();    // of the present account
}
