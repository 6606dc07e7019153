/*
 * Paints, shrinks, reads and writes pictures in memory. ReadPng multiplies the opacity into the
 * colours once, and Blend, Paint and Resized count on that: layers can then be added and pixels
 * averaged without the colour of transparent ones showing through.
 */
#include "Engine/Draw/Picture.h"

#include "Engine/Data/Files.h"

#include <algorithm>

#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_NO_STDIO
#include <stb/stb_image.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STBI_WRITE_NO_STDIO
#include <stb/stb_image_write.h>

// Takes colours from 0 to 1 with the opacity multiplied in, and treats all four bytes alike. White
// at opacity 0.5 over opaque black gives 128 for the colours and 255 for the opacity.
static void BlendBytes(uint8_t* under, float r, float g, float b, float a)
{
    const float over[4] = {r, g, b, a};
    for (int i = 0; i < 4; i++)
        under[i] = uint8_t(std::clamp(over[i] * 255 + under[i] * (1 - a) + 0.5f, 0.f, 255.f));
}

void Picture::Blend(int x, int y, Color color)
{
    if (x >= 0 && y >= 0 && x < width && y < height && color.a > 0)
        BlendBytes(At(x, y), color.r * color.a, color.g * color.a, color.b * color.a, color.a);
}

void Picture::Paint(const Picture& other, int left, int top, Color tint)
{
    // Both ends are cut to what the pictures share, as At does not check. With left = -3 the loop
    // starts at column 3 of the other picture, which lands on column 0 here.
    const int endX = std::min(other.width, width - left), endY = std::min(other.height, height - top);
    for (int y = std::max(0, -top); y < endY; y++)
        for (int x = std::max(0, -left); x < endX; x++) {
            const uint8_t* over = other.At(x, y);
            const float scale = tint.a / 255;
            if (over[3])
                BlendBytes(At(left + x, top + y), over[0] * scale * tint.r, over[1] * scale * tint.g, over[2] * scale * tint.b,
                    over[3] * scale);
        }
}

// How much of each source pixel from `from` to `to` belongs to one target pixel.
template<class F> static void ForCovered(float from, float to, int size, F&& each)
{
    // From 1.5 to 3, pixel 1 counts 0.5 and pixel 2 counts 1. The size limit stops rounding from
    // reaching past the last pixel.
    for (int i = int(from); i < size && float(i) < to; i++)
        each(i, std::min(to, i + 1.f) - std::max(from, float(i)));
}

// Averages the covered area, which serves for smaller pictures; letters and emoji are never enlarged much.
Picture Picture::Resized(int newWidth, int newHeight) const
{
    Picture result(newWidth, newHeight);
    const float stepX = float(width) / newWidth, stepY = float(height) / newHeight;
    for (int y = 0; y < newHeight; y++)
        for (int x = 0; x < newWidth; x++) {
            float sum[4] = {}, area = 0;
            ForCovered(y * stepY, (y + 1) * stepY, height, [&](int fromY, float partY) {
                ForCovered(x * stepX, (x + 1) * stepX, width, [&](int fromX, float partX) {
                    for (int i = 0; i < 4; i++)
                        sum[i] += At(fromX, fromY)[i] * partX * partY;
                    area += partX * partY;
                });
            });
            // Divides by the area really gathered, so parts cut off at the border don't darken the
            // result.
            for (int i = 0; i < 4; i++)
                result.At(x, y)[i] = uint8_t(sum[i] / area + 0.5f);
        }
    return result;
}

// Must run just once on the same pixels, as a second pass would darken them again. The index i | 3
// is the opacity of the same pixel: colour 200 at opacity 128 becomes 100.
void Picture::MultiplyOpacity(std::vector<uint8_t>& rgba)
{
    for (size_t i = 0; i < rgba.size(); i++)
        if (i % 4 != 3)
            rgba[i] = uint8_t(rgba[i] * rgba[i | 3] / 255);
}

// Asks for four channels whatever the file has. The decoder's memory is copied and then freed
// here; data it can't decode gives nullopt.
std::optional<Picture> Picture::ReadPng(std::string_view file)
{
    int width, height, channels;
    uint8_t* pixels =
        stbi_load_from_memory(reinterpret_cast<const uint8_t*>(file.data()), int(file.size()), &width, &height, &channels, 4);
    if (!pixels)
        return std::nullopt;
    Picture picture(width, height);
    std::copy_n(pixels, picture.rgba.size(), picture.rgba.data());
    MultiplyOpacity(picture.rgba);
    stbi_image_free(pixels);
    return picture;
}

// The PNG is first put together in memory, so the file at the path is replaced only when encoding
// has succeeded.
bool Picture::WritePng(const std::string& path) const
{
    std::string file;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), size);
    };
    return stbi_write_png_to_func(append, &file, width, height, 4, rgba.data(), width * 4) && files::Replace(path, file);
}
