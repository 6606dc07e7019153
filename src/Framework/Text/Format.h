#pragma once
#include "Engine/Base/Registry.h"

#include <concepts>
#include <stdexcept>

// Texts with numbered places, the way the localised texts write them:
//   Format("{0:N0} / {1:00}", 12345, 7)          12,345 / 07
//
// After the colon: N0 F1 D2 X2 (decimals or digits), or a pattern of "0", "#", "," and "." with other letters around it.
// A pattern may have sections for positive, negative and zero: "▲#;▼#", "+#;-#;0". Halves round away from zero.
// "{{" and "}}" are braces. A place without an argument or a loose brace throws FormatError.

struct FormatError : std::runtime_error {
    using runtime_error::runtime_error;
};

class FormatArg {
public:
    FormatArg(bool value) : _kind(Kind::Text), _text(value ? "True" : "False") {}
    FormatArg(std::integral auto value) : _kind(Kind::Whole), _whole(int64_t(value)) {}
    FormatArg(float value) : _kind(Kind::Single), _real(value) {}
    FormatArg(double value) : _kind(Kind::Double), _real(value) {}
    FormatArg(const std::string& value) : _kind(Kind::Text), _text(value) {}
    FormatArg(std::string_view value) : _kind(Kind::Text), _text(value) {}
    FormatArg(const char* value) : _kind(Kind::Text), _text(value ? value : "") {}
    template<class E>
    requires std::is_enum_v<E> FormatArg(E value) : _kind(Kind::Name), _name(EnumName(value)) {}

    // As the part after the colon says. Texts take no format.
    std::string ToText(std::string_view format = {}) const;

private:
    enum class Kind : uint8_t { Text, Name, Whole, Single, Double } _kind;
    std::string_view _text;
    std::string _name;
    int64_t _whole = 0;
    double _real = 0;
};

std::string FormatWith(std::string_view form, std::span<const FormatArg> arguments);

template<class... A> std::string Format(std::string_view form, const A&... arguments)
{
    if constexpr (sizeof...(A) == 0) {
        return FormatWith(form, {});
    } else {
        const FormatArg list[] = {arguments...};
        return FormatWith(form, list);
    }
}

// One number: FormatNumber(0.456, "F1")
inline std::string FormatNumber(const FormatArg& number, std::string_view format) { return number.ToText(format); }
