/*
 * Turns the words of a layout line into attributes and merges them with those of a base. Read
 * sends each word through ReadWords, which tells its meaning by its first character or by a sign
 * within it and passes it to a small reader. These throw plain runtime errors, to which Read adds
 * the line. FillFrom then supplies what the line left open, and Take hands out single values by
 * key, the line's own before those of the base.
 */
#include "Engine/Ui/Layout/LayoutAttributes.h"

#include "Engine/Base/Numbers.h"

#include <algorithm>
#include <tuple>

static std::vector<std::string> SplitAt(char sign, std::string_view text)
{
    std::vector<std::string> parts;
    // Empty parts in front and in the middle are kept, which ReadKind needs: ".title" gives "" and
    // "title". A sign at the very end adds no part.
    while (!text.empty()) {
        const size_t end = std::min(text.find(sign), text.size());
        parts.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

// "OnClickSupport(0,$i)" into its name and what stands in the parentheses
static std::pair<std::string, std::string> SplitCall(std::string_view text)
{
    const size_t open = text.find('(');
    if (open == text.npos)
        return {std::string(text), ""};
    // The closing parenthesis has to be the last character, as it is cut off by count.
    return {std::string(text.substr(0, open)), std::string(text.substr(open + 1, text.size() - open - 2))};
}

static std::optional<LayoutLength> ReadLength(std::string_view text)
{
    if (text == "*")
        return LayoutLength{LayoutLength::Kind::Share};
    if (text == "-")
        return LayoutLength{LayoutLength::Kind::Natural};
    if (const auto units = ParseInt(text); units && *units >= 0)
        return LayoutLength{LayoutLength::Kind::Units, float(*units)};
    return std::nullopt;
}

std::optional<std::pair<LayoutLength, LayoutLength>> ReadLayoutSize(std::string_view word)
{
    const size_t sign = word.find('x');
    if (sign == 0 || sign == word.npos)
        return std::nullopt;
    // Both sides must be lengths, so a word like "box" is no size and can still be a kind: "bo" is
    // no number.
    const auto width = ReadLength(word.substr(0, sign)), height = ReadLength(word.substr(sign + 1));
    return width && height ? std::optional(std::pair(*width, *height)) : std::nullopt;
}

// "@top-right", with the distance as the next word
static LayoutDock ReadDock(std::string_view place)
{
    LayoutDock dock;
    dock.isFull = place == "full";
    // "top-right" sets y and x to 1 each, in either order; "center" changes neither.
    for (const std::string& side : SplitAt('-', place)) {
        if (side == "left" || side == "right")
            dock.x = side == "left" ? -1 : 1;
        else if (side == "top" || side == "bottom")
            dock.y = side == "bottom" ? -1 : 1;
        else if (side != "full" && side != "center")
            throw std::runtime_error("unknown place @" + std::string(place));
    }
    return dock;
}

// "8,4" sideways and up and down, or left, top, right, bottom
std::optional<Vec4> ReadLayoutSpace(std::string_view word)
{
    std::vector<float> numbers;
    for (const std::string& part : SplitAt(',', word)) {
        const auto number = ParseInt(part);
        if (!number)
            return std::nullopt;
        numbers.push_back(float(*number));
    }
    // Two numbers are mirrored: "8,4" becomes 8, 4, 8, 4. Any other count than two or four gives
    // none, which tells ReadWords that the word is no distance.
    if (numbers.size() == 2)
        return Vec4{numbers[0], numbers[1], numbers[0], numbers[1]};
    return numbers.size() == 4 ? std::optional(Vec4{numbers[0], numbers[1], numbers[2], numbers[3]}) : std::nullopt;
}

// "key"@Table or 'plain'
static LayoutCaption ReadCaption(std::string_view word)
{
    // The caption ends at the next quote of the same sort, so the other sort may stand inside. For
    // "key"@Table the rest is @Table, which loses its sign.
    const size_t end = word.find(word[0], 1);
    const std::string_view rest = word.substr(end + 1);
    return {std::string(word.substr(1, end - 1)), std::string(rest.starts_with('@') ? rest.substr(1) : rest), word[0] == '"'};
}

static LayoutComponent ReadComponent(std::string_view word)
{
    const auto [name, inside] = SplitCall(word.substr(1));
    LayoutComponent component{name, {}};
    for (const std::string& value : SplitAt(' ', inside)) {
        // Splits at the first sign, so the value itself may contain further ones.
        const size_t sign = value.find('=');
        if (sign == value.npos)
            throw std::runtime_error("'" + value + "' is no key=value");
        component.values.emplace_back(value.substr(0, sign), value.substr(sign + 1));
    }
    return component;
}

static bool IsName(std::string_view word)
{
    // The cast is needed because isalnum is undefined for negative characters, which text beyond
    // ASCII can contain.
    return std::ranges::all_of(word, [](char c) { return std::isalnum(uint8_t(c)) || c == '_' || c == '.'; });
}

// "button.main", ".title"
static void ReadKind(std::string_view word, LayoutAttributes& attributes)
{
    if (!IsName(word))
        throw std::runtime_error("'" + std::string(word) + "' means nothing here");
    const std::vector<std::string> parts = SplitAt('.', word);
    // With ".title" the first part is empty: the word adds a style and leaves the kind alone.
    // Styles pile up over several words, but a second kind is an error.
    if (!parts[0].empty()) {
        if (!attributes.kind.empty())
            throw std::runtime_error("'" + parts[0] + "': it is a " + attributes.kind + " already");
        attributes.kind = parts[0];
    }
    attributes.styles.insert(attributes.styles.end(), parts.begin() + 1, parts.end());
}

static void ReadWords(const std::vector<std::string>& words, LayoutAttributes& attributes)
{
    for (size_t i = 0; i < words.size(); i++) {
        const std::string_view word = words[i];
        const size_t arrow = word.find("->"), sign = word.find('=');
        // The order of these checks matters. Captions come first since their text may contain "->"
        // or "=", and components and handlers come before plain values since "=" may stand in
        // their parentheses.
        if (word[0] == '"' || word[0] == '\'') {
            attributes.caption = ReadCaption(word);
        } else if (word[0] == '+') {
            attributes.components.push_back(ReadComponent(word));
        } else if (word[0] == '@') {
            attributes.dock = ReadDock(word.substr(1));
            // The next word is used up only if it reads as a distance; otherwise it gets its own
            // turn.
            if (const auto distance = i + 1 < words.size() ? ReadLayoutSpace(words[i + 1]) : std::nullopt) {
                attributes.dock->distance = *distance;
                i++;
            }
        } else if (arrow != word.npos) {
            // Both "event->Method(1,2)" and "event->" followed by the method as the next word are
            // accepted; the second form skips that word.
            const bool isNext = arrow + 2 == word.size();
            if (isNext && i + 1 == words.size())
                throw std::runtime_error("-> without a method");
            const auto [method, arguments] = SplitCall(isNext ? std::string_view(words[++i]) : word.substr(arrow + 2));
            attributes.handlers.push_back({std::string(word.substr(0, arrow)), method, SplitAt(',', arguments)});
        } else if (sign != word.npos) {
            if (word[sign + 1] != '$')    // a place in a style that nobody filled
                attributes.values.emplace_back(word.substr(0, sign), word.substr(sign + 1));
        } else if (word == "off") {
            attributes.isOff = true;
        } else if (word == "flow") {
            attributes.isFlowing = true;
        } else if (word == "fit") {
            attributes.values.emplace_back("fit", "yes");
        } else if (const auto size = ReadLayoutSize(word)) {
            std::tie(attributes.width, attributes.height) = *size;
        } else {
            ReadKind(word, attributes);
        }
    }
}

LayoutAttributes LayoutAttributes::Read(const LayoutLine& line)
{
    LayoutAttributes attributes;
    try {
        ReadWords(line.words, attributes);
    } catch (const std::runtime_error& failure) {
        // Here the line is known, which the readers above are not given.
        throw LayoutError(line, failure.what());
    }
    return attributes;
}

void LayoutAttributes::FillFrom(const LayoutAttributes& base)
{
    // Must be worked out before the dock is filled in below: only a full dock of the line's own
    // keeps out the base's size, not one that comes from the base.
    const bool fillsParent = dock && dock->isFull;    // whatever size a kind has by itself
    if (width.kind == LayoutLength::Kind::Unset && !fillsParent)
        width = base.width;
    if (height.kind == LayoutLength::Kind::Unset && !fillsParent)
        height = base.height;
    if (!dock)
        dock = base.dock;
    if (!caption)
        caption = base.caption;
    // Flags can be switched on by a base but not off again by the line.
    isOff |= base.isOff;
    isFlowing |= base.isFlowing;
    // What comes from the base goes in front, so that its handlers and components precede the
    // line's own. For values this also decides who wins, see Take.
    handlers.insert(handlers.begin(), base.handlers.begin(), base.handlers.end());
    components.insert(components.begin(), base.components.begin(), base.components.end());
    values.insert(values.begin(), base.values.begin(), base.values.end());
}

std::optional<std::string> LayoutAttributes::Take(std::string_view key)
{
    std::optional<std::string> taken;
    // Removes all entries of the key and keeps the last: if the base gave "fit" as "no" and the
    // line "yes", the result is "yes". A second call for the same key finds nothing.
    std::erase_if(values, [&](const auto& value) {
        if (value.first == key)
            taken = value.second;
        return value.first == key;
    });
    return taken;
}
