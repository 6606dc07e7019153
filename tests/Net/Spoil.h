#pragma once
#include <random>
#include <string>

// A text after a bad journey: up to three times a byte is changed, or some are cut out or doubled.
inline std::string Spoil(std::string text, std::minstd_rand& random)
{
    for (size_t changes = random() % 4; changes > 0; changes--) {
        const size_t at = random() % text.size(), length = random() % std::min<size_t>(text.size() - at, 20);
        switch (random() % 3) {
        case 0: text[at] = char(random()); break;
        case 1: text.erase(at, length); break;
        case 2: text.insert(at, text.substr(at, length)); break;
        }
    }
    return text;
}
