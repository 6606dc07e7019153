/*
 * Answers from a map that is read from the style sheet at the first question and then kept. If the
 * file can't be read, the map stays empty and every name gives 0 without another try.
 */
#include "Engine/Draw/Icons.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Files.h"

#include <charconv>
#include <string>
#include <unordered_map>

static constexpr const char* styleSheet = "/usr/share/fonts-materialdesignicons-webfont/css/materialdesignicons.css";

// Reads rules like  .mdi-email:before { content: "\F1EE"; }
static std::unordered_map<std::string, char32_t> ReadStyleSheet()
{
    std::unordered_map<std::string, char32_t> letters;
    const auto text = files::Read(styleSheet);
    if (!text) {
        enginelog::Error("No icons: " + std::string(styleSheet));
        return letters;
    }
    const std::string_view prefix = ".mdi-", content = "content: \"\\";
    for (size_t at = text->find(prefix); at != text->npos; at = text->find(prefix, at + 1)) {
        // The value is searched from the name onwards; when none follows, no later rule can have
        // one either.
        const size_t nameEnd = text->find_first_of(":{ ", at), value = text->find(content, at);
        if (value == text->npos)
            break;
        // Other classes with the same prefix stand for no letter.
        if (text->compare(nameEnd, 7, ":before") != 0)
            continue;
        uint32_t letter = 0;
        // Reads hexadecimal digits up to the closing quote: F1EE becomes 61934.
        std::from_chars(text->data() + value + content.size(), text->data() + text->size(), letter, 16);
        // The first rule wins when a name comes twice.
        letters.emplace(text->substr(at + prefix.size(), nameEnd - at - prefix.size()), letter);
    }
    return letters;
}

char32_t icons::Find(std::string_view name)
{
    static const auto letters = ReadStyleSheet();
    const auto found = letters.find(std::string(name));
    return found == letters.end() ? 0 : found->second;
}
