#pragma once
#include "Engine/Base/Vec.h"
#include "Framework/Text/Format.h"

// Colour marks and list texts for the developer's console.
namespace ColoredLogHelper {
    std::string ColorToHex(Color color);                                  // "#RRGGBB"
    std::string AddTag(std::string_view s, std::string_view tag);         // "<b>s</b>"
    std::string AddColorTag(std::string_view s, std::string_view hex);    // "<color=hex>s</color>"
    inline std::string AddColorTag(std::string_view s, Color color) { return AddColorTag(s, ColorToHex(color)); }
    std::string AddColorToKeyPhrase(std::string_view str, std::string_view keyPhrase, Color color, bool bold, bool italic);
    bool IsCompletelyEmpty(std::string_view s);    // nothing but blanks
    inline std::vector<uint8_t> StringToUTF8ByteArray(std::string_view text) { return {text.begin(), text.end()}; }
    inline std::string UTF8ByteArrayToString(std::span<const uint8_t> bytes) { return {bytes.begin(), bytes.end()}; }
}

namespace LogUtil {
    enum class TextStyle { Normal, Bold, Italic, BoldAndItalic };
    inline const std::string defaultSeparator = "\n";
    inline constexpr Color grey{0.5f, 0.5f, 0.5f, 1};

    // Grey and Normal leave the message as it is. With a key phrase only its places get the colour.
    std::string Style(std::string_view message, TextStyle style);
    std::string Style(std::string_view message, Color color, TextStyle style);
    std::string Style(std::string_view message, std::string_view keyPhrase, Color color, TextStyle style);
    std::string ExceptionDetails(const std::exception& e);

    // Cuts a long text into at most 100 pieces that end before one of `stops`, so that no word is torn.
    std::vector<std::string_view> SplitPieces(std::string_view text, std::string_view stops);

    template<class Items, class ToText> std::string Join(const Items& items, std::string_view separator, ToText toText)
    {
        std::string text;
        std::string_view between;
        for (const auto& item : items) {
            text.append(between).append(toText(item));
            between = separator;
        }
        return text;
    }
    template<class Items> std::string List(const Items& list, std::string_view separator = defaultSeparator)
    {
        return Join(list, separator, [](const auto& item) { return FormatArg(item).ToText(); });
    }
    template<class Map> std::string Dictionary(const Map& map, std::string_view separator = defaultSeparator)
    {
        return Join(map, separator, [](const auto& entry) { return Format("{0}, {1}", entry.first, entry.second); });
    }
    // Rows of two.
    template<class Rows> std::string Array2D(const Rows& rows, std::string_view separator = defaultSeparator)
    {
        return Join(rows, separator, [](const auto& row) { return Format("{0}, {1}", row[0], row[1]); });
    }
    // "1. [0, 0, 0] =7" for each element, the first index fastest, and how many there are.
    template<class T, size_t sizeX, size_t sizeY, size_t sizeZ>
    std::string Array3D(const T (&array)[sizeX][sizeY][sizeZ], std::string_view separator = defaultSeparator)
    {
        std::vector<std::string> lines;
        for (size_t z = 0; z < sizeZ; z++)
            for (size_t y = 0; y < sizeY; y++)
                for (size_t x = 0; x < sizeX; x++)
                    lines.push_back(Format("{0}. [{1}, {2}, {3}] ={4}", lines.size() + 1, x, y, z, array[x][y][z]));
        return List(lines, separator) + Format("\narray.length = {0}", lines.size());
    }
}
