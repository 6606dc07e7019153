#pragma once
#include <string_view>

// Texts that name something write both forms of the particle behind its place: "{0}을(를)".
namespace KoreanParticle {
    struct Choice {
        std::string_view written, chosen;    // both empty: none stands there
    };
    // The one that begins `rest`, as the last letter or digit of `text` wants it. After other letters both forms stay.
    Choice Choose(std::string_view text, std::string_view rest);
}
