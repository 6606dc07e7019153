#pragma once
#include <string>

// The window's drawing area in pixels; headless runs set it themselves.
namespace screen {
    int Width();
    int Height();
    void SetSize(int width, int height);    // 0 while minimised
    // The last drawn frame as a PNG. False when nothing can draw.
    bool SavePicture(const std::string& path);
}
