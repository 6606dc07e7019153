#pragma once
#include <string>

// The system's copy buffer. Empty while there is no window.
namespace ClipboardUtil {
    std::string GetClipboard();
    void SetClipboard(const std::string& text);
}
