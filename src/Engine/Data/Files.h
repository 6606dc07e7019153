#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace files {
    std::optional<std::string> Read(const std::string& path);
    // Writes beside the target and renames over it: old content or new content, never half. False when it fails, with
    // the reason in errno; nothing is left behind then. Makes missing folders.
    bool Replace(const std::string& path, std::string_view content);
    std::string GetPlaceBeside(const std::string& path);    // where that is written first; each process has its own
    // Until this process ends, the folder is its own, and what killed ones left half written is gone. False when another process
    // has it.
    bool Claim(const std::string& folder);
}
