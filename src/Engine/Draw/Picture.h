#pragma once
#include "Engine/Base/Vec.h"

// Pixels in memory, rows from the top, four bytes each with the opacity already multiplied in. Shapes and letters are
// painted here before they become textures.
struct Picture {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), rgba(size_t(width) * height * 4) {}

    uint8_t* At(int x, int y) { return &rgba[(size_t(y) * width + x) * 4]; }
    const uint8_t* At(int x, int y) const { return &rgba[(size_t(y) * width + x) * 4]; }
    // Lays a colour over one pixel; what lies outside is ignored.
    void Blend(int x, int y, Color color);
    // Lays another picture over this one with its top-left corner at (x, y).
    void Paint(const Picture& other, int x, int y, Color tint = {});
    Picture Resized(int newWidth, int newHeight) const;
    static void MultiplyOpacity(std::vector<uint8_t>& rgba);    // of pixels that have it beside their colour

    static std::optional<Picture> ReadPng(std::string_view file);    // the content of a file
    bool WritePng(const std::string& path) const;                    // makes missing folders
};
