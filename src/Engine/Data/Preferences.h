#pragma once
#include <string>
#include <string_view>

// Small values by key that outlive the process. A crash in the middle of saving leaves the old or the new file, never half.
namespace preferences {
    bool Has(std::string_view key);
    int GetInt(std::string_view key, int otherwise = 0);
    float GetFloat(std::string_view key, float otherwise = 0);
    std::string GetText(std::string_view key, std::string_view otherwise = {});
    void SetInt(std::string_view key, int value);
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string_view value);
    void Erase(std::string_view key);
    void Save();
    void Reload();    // forgets what is in memory; for another data folder
}
