/*
 * Turns numbers and colours into text and back through from_chars and to_chars, which ignore the
 * locale; text that does not fit as a whole gives no value.
 */
#include "Engine/Base/Numbers.h"

#include <charconv>

template<class T, class... Base> static std::optional<T> Parse(std::string_view text, Base... base)
{
    T value{};
    // from_chars accepts a minus sign but refuses a plus.
    if (text.starts_with('+'))
        text.remove_prefix(1);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, base...);
    // "12px" stops before the end and an empty or too large number sets the error: all give none.
    if (error != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    return value;
}

template<class T> static std::string Shortest(T value)
{
    // Infinity and NaN would come out as words, so they are written as 0.
    if (!std::isfinite(value))
        return "0";
    char buffer[32];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

std::optional<int64_t> ParseInt(std::string_view text) { return Parse<int64_t>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Parse<double>(text); }
std::string NumberText(double value) { return Shortest(value); }
std::string NumberText(float value) { return Shortest(value); }

std::optional<Color> ParseColor(std::string_view text)
{
    if (text.starts_with('#'))
        text.remove_prefix(1);
    const auto bits = Parse<uint32_t>(text, 16);
    // The length decides the layout, so "fff" is refused although it parses. "ff800080" gives the
    // colour ff8000 and the alpha 128 / 255.
    if (!bits || (text.size() != 6 && text.size() != 8))
        return std::nullopt;
    return text.size() == 6 ? Color::Rgb(*bits) : Color::Rgb(*bits >> 8, float(*bits & 255) / 255);
}
