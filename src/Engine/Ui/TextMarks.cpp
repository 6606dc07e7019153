/*
 * Recognises the bracketed marks in a text and keeps what they switch on: a flag for each style
 * and a stack of colours. Read changes this state and answers how many bytes to skip, so one
 * object has to follow a text from its start. LengthAt only measures a mark.
 */
#include "Engine/Ui/TextMarks.h"

#include "Engine/Base/Numbers.h"

#include <algorithm>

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

// Texts name pure colours for good, bad and new. They show in the calmer tones of the interface.
struct Tone {
    Color named, shown;
};
static constexpr Tone tones[] = {
    {Color::Rgb(0xff0000), Color::Rgb(0xe2605a)},
    {Color::Rgb(0x00ff00), Color::Rgb(0x56c28a)},
    {Color::Rgb(0x00ffff), Color::Rgb(0x5aa2f0)},
    {Color::Rgb(0xffff00), Color::Rgb(0xf3b94d)},
};

// Only an exact match is replaced: ff0000 becomes e2605a, a colour outside the table comes back
// unchanged.
static Color ToneOf(Color named)
{
    const Tone* tone = std::ranges::find(tones, named, &Tone::named);
    return tone == std::end(tones) ? named : tone->shown;
}

void TextMarks::Reset()
{
    isBold = isItalic = isUnderlined = isStruck = isLow = isHigh = false;
    _colors.clear();
}

size_t TextMarks::Read(std::string_view text, size_t i)
{
    if (i >= text.size() || text[i] != '[')
        return 0;
    // Ten bytes hold the longest mark, a bracketed colour of eight digits. For "[ffcc66]" `end` is
    // 7, the name has 6 letters and the answer is 8.
    const size_t end = text.substr(i, 10).find(']');
    if (end == text.npos)
        return 0;
    std::string_view name = text.substr(i + 1, end - 1);
    // With no colour open this is still a mark, so it does not show up as text.
    if (name == "-") {
        if (!_colors.empty())
            _colors.pop_back();
        return end + 1;
    }
    // No style name is this long, even with its slash, so what is not a colour ends here as
    // ordinary text.
    if (name.size() == 6 || name.size() == 8) {
        const auto color = name[0] == '#' ? std::nullopt : ParseColor(name);
        if (color)
            _colors.push_back(ToneOf(*color));
        return color ? end + 1 : 0;
    }
    // Styles are flags and not counted: one [/b] ends any number of [b].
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
    // Shared between calls, so it is emptied first; otherwise colours would pile up in it.
    static TextMarks ignored;
    ignored.Reset();
    return ignored.Read(text, i);
}
