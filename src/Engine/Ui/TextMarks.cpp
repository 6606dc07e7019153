#include "Engine/Ui/TextMarks.h"

#include "Engine/Base/Numbers.h"

struct Tag {
    std::string_view name;
    bool TextMarks::*mark;
};
static constexpr Tag tags[] = {
    {"b", &TextMarks::isBold},
    {"i", &TextMarks::isItalic},
    {"u", &TextMarks::isUnderlined},
    {"s", &TextMarks::isStruck},
    {"sub", &TextMarks::isLow},
    {"sup", &TextMarks::isHigh},
};

void TextMarks::Reset()
{
    isBold = isItalic = isUnderlined = isStruck = isLow = isHigh = false;
    _colors.clear();
}

size_t TextMarks::Read(std::string_view text, size_t i)
{
    if (i >= text.size() || text[i] != '[')
        return 0;
    const size_t end = text.substr(i, 10).find(']');
    if (end == text.npos)
        return 0;
    std::string_view name = text.substr(i + 1, end - 1);
    if (name == "-") {
        if (!_colors.empty())
            _colors.pop_back();
        return end + 1;
    }
    if (name.size() == 6 || name.size() == 8) {
        const auto color = name[0] == '#' ? std::nullopt : ParseColor(name);
        if (color)
            _colors.push_back(*color);
        return color ? end + 1 : 0;
    }
    const bool isOpening = !name.starts_with('/');
    name.remove_prefix(!isOpening);
    for (const Tag& tag : tags)
        if (tag.name == name) {
            this->*tag.mark = isOpening;
            return end + 1;
        }
    return 0;
}

size_t TextMarks::LengthAt(std::string_view text, size_t i)
{
    static TextMarks ignored;
    ignored.Reset();
    return ignored.Read(text, i);
}
