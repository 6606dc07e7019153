#pragma once
#include <string>
#include <string_view>

// What players write: shown letter by letter, whatever it looks like.
namespace PlayerText {
    // For a label that reads marks: "[b]" stays "[b]", and nothing breaks the line.
    std::string ToPlain(std::string_view written);
    std::string ToPlainLines(std::string_view written);    // a letter's text keeps its lines
    bool HasEmoji(std::string_view written);               // coloured pictures. "❤" is an ordinary letter
}
