/*
 * Turns numbers, names and texts into display text. FormatWith walks the form once, lets each
 * place be written by its argument's ToText, and then has KoreanParticle::Choose settle a particle
 * that follows. ToText makes a Decimal of a number, and the N, F, D and pattern formats build
 * their result from its GetWhole and GetFraction, while X works on the integer. Separators come
 * from the shared NumberSigns::Get(); OfDevice merely returns the device's signs, so they count
 * once a caller has stored them there.
 */
#include "Framework/Text/Format.h"

#include "Engine/Base/Numbers.h"
#include "Framework/Text/KoreanParticle.h"
#include "Framework/Text/NumberSigns.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>

NumberSigns& NumberSigns::Get()
{
    // Created at the first call with "," and "." and handed out by reference, so an assignment to
    // it changes the numbers written afterwards.
    static NumberSigns signs;
    return signs;
}

// A language that has none of its own keeps ours. Our fonts lack the narrow blanks of some: they get a plain one.
NumberSigns NumberSigns::OfDevice()
{
    NumberSigns signs;
    // An empty name selects the locale of the environment. Null means that it could not be set,
    // and the defaults stay.
    if (!std::setlocale(LC_NUMERIC, ""))
        return signs;
    const std::lconv& device = *std::localeconv();
    const auto take = [](std::string& sign, std::string_view own) {
        // A sign of one byte is taken over. A longer one, such as the three bytes of a narrow
        // no-break space in UTF-8, becomes a plain blank.
        if (!own.empty())
            sign = own.size() == 1 ? own : " ";
    };
    // The signs are copied before the locale is set back, because that call may overwrite what
    // localeconv returned.
    take(signs.thousands, device.thousands_sep);
    take(signs.point, device.decimal_point);
    std::setlocale(LC_NUMERIC, "C");    // files keep the point
    return signs;
}

namespace {
    // A number as decimal digits, so that it rounds like on paper: halves away from zero.
    class Decimal {
    public:
        explicit Decimal(int64_t value) : _isNegative(value < 0)
        {
            // Skips the minus by cutting the text instead of negating the value, so the smallest
            // int64_t works too. -1200 becomes digits "12" with _point 4.
            _digits = std::to_string(value).substr(_isNegative);
            _point = int(_digits.size());
            DropZeros();
        }

        // Takes finite values only, as "inf" and "nan" have no exponent to find; ToText sorts
        // those out first. to_chars writes the fewest digits that read back as the same T, so the
        // type matters.
        template<std::floating_point T> explicit Decimal(T value) : _isNegative(std::signbit(value))
        {
            char buffer[40];
            const char* end = std::to_chars(buffer, buffer + sizeof buffer, std::abs(value), std::chars_format::scientific).ptr;
            const std::string_view text(buffer, end);    // "1.25e-02"
            const size_t sign = text.find('e');
            _digits = text[0];
            if (sign > 2)
                _digits += text.substr(2, sign - 2);
            // For "1.25e-02" the digits are "125" and _point is 1 - 2 = -1, which reads as 0.0125.
            _point = 1 + int(*ParseInt(text.substr(sign + 1)));
            DropZeros();
        }

        bool IsZero() const { return _digits.empty(); }
        // A zero has no sign, whether it came as -0.0 or was rounded down from something like
        // -0.004.
        bool IsNegative() const { return _isNegative && !IsZero(); }
        int GetDecimals() const { return std::max(0, int(_digits.size()) - _point); }

        void Round(int decimals)
        {
            // The number of leading digits that survive. For 2.345 and two decimals it is 1 + 2 =
            // 3; the next digit is 5, so "234" becomes "235", that is 2.35.
            const int kept = _point + decimals;
            if (kept >= int(_digits.size()))
                return;
            // Below zero, even the first digit lies beyond the place next to the last kept one:
            // 0.004 with one decimal has kept = -1 and becomes zero.
            const bool up = kept >= 0 && _digits[kept] >= '5';
            _digits.resize(std::max(0, kept));
            if (up)
                AddOneToLastDigit();
            DropZeros();
        }

        std::string GetWhole(int minDigits, bool isGrouped) const
        {
            std::string whole;
            for (int i = 0; i < _point; i++)
                whole += i < int(_digits.size()) ? _digits[i] : '0';
            // Filling up comes before grouping, so added zeros are grouped as well: 7 with four
            // digits reads "0,007".
            if (int(whole.size()) < minDigits)
                whole.insert(0, minDigits - whole.size(), '0');
            if (isGrouped)
                for (int at = int(whole.size()) - 3; at > 0; at -= 3)
                    whole.insert(at, NumberSigns::Get().thousands);
            return whole;
        }

        // Behind the point: at least so many digits.
        std::string GetFraction(int minDigits) const
        {
            std::string fraction;
            // A negative _point starts the loop before the digits and so yields the zeros behind
            // the point: "125" with _point -1 gives "0125".
            for (int i = _point; i < int(_digits.size()) || i < _point + minDigits; i++)
                fraction += i >= 0 && i < int(_digits.size()) ? _digits[i] : '0';
            return fraction.empty() ? fraction : NumberSigns::Get().point + fraction;
        }

    private:
        void AddOneToLastDigit()
        {
            // Carries: a 9 turns into 0 and the loop goes on to the left.
            for (size_t i = _digits.size(); i-- > 0; _digits[i] = '0')
                if (_digits[i] < '9') {
                    _digits[i]++;
                    return;
                }
            // Reached when all digits were 9 or none was kept. 9.96 with one decimal goes from
            // "99" to "100" and _point 2, that is 10.0; 0.05 goes from no digits to "1", that is
            // 0.1.
            _digits.insert(0, "1");
            _point++;
        }

        void DropZeros()
        {
            // Zeros at the end can go without touching _point, those at the front move it. IsZero
            // relies on a zero having no digits left.
            _digits.resize(_digits.find_last_not_of('0') + 1);
            const size_t leading = std::min(_digits.find_first_not_of('0'), _digits.size());
            _digits.erase(0, leading);
            _point = _digits.empty() ? 0 : _point - int(leading);
        }

        bool _isNegative;
        std::string _digits;    // without zeros at the ends
        int _point = 0;         // how many of them stand before the point; negative for 0.00…
    };

    std::string Signed(const Decimal& number, const std::string& magnitude)
    {
        return number.IsNegative() ? "-" + magnitude : magnitude;
    }

    std::string WithDecimals(Decimal number, int decimals, bool isGrouped)
    {
        // Rounding comes before the sign is asked for, so -0.004 with two decimals gives "0.00"
        // without a minus.
        number.Round(decimals);
        return Signed(number, number.GetWhole(1, isGrouped) + number.GetFraction(decimals));
    }

    // The section for the number's sign: "positive;negative;zero".
    std::string_view PickSection(std::string_view pattern, const Decimal& number, bool& hasOwnSign)
    {
        const size_t first = pattern.find(';');
        if (first == pattern.npos)
            return pattern;
        const size_t second = pattern.find(';', first + 1);
        // The choice is made before rounding: 0.04 takes the positive section even if that shows
        // it as 0.0. Without a third section, zero uses the first.
        if (number.IsZero())
            return second == pattern.npos ? pattern.substr(0, first) : pattern.substr(second + 1);
        if (!number.IsNegative())
            return pattern.substr(0, first);
        // The negative section brings its own sign, so WithPattern adds none: -5 with "▲#;▼#"
        // gives "▼5".
        hasOwnSign = true;
        return pattern.substr(first + 1, second == pattern.npos ? second : second - first - 1);
    }

    std::string WithPattern(Decimal number, std::string_view pattern)
    {
        constexpr std::string_view places = "0#,.";
        bool hasOwnSign = false;
        const std::string_view section = PickSection(pattern, number, hasOwnSign);
        const size_t begin = section.find_first_of("0#");
        // A section without a digit place is plain text and is shown as it stands, without number
        // or minus.
        if (begin == section.npos)
            return std::string(section);
        // The first unbroken run of places is the number; what surrounds it is copied. A percent
        // sign does not scale: 0.456 with "0.0%" gives "0.5%".
        const size_t end = std::min(section.find_first_not_of(places, begin), section.size());
        const std::string_view digits = section.substr(begin, end - begin);
        const std::string_view whole = digits.substr(0, digits.find('.'));
        const std::string_view fraction = digits.substr(std::min(whole.size(), digits.size()));

        // Each place behind the point allows a decimal, but only a "0" demands one. 1234.5 with
        // "#,##0.0#" may have two, must have one, and gives "1,234.5".
        number.Round(int(std::count_if(fraction.begin(), fraction.end(), [](char c) { return c != '.'; })));
        const int minWhole = int(std::count(whole.begin(), whole.end(), '0'));
        const int minFraction = int(std::count(fraction.begin(), fraction.end(), '0'));
        const std::string text = std::string(section.substr(0, begin)) + number.GetWhole(minWhole, whole.find(',') != whole.npos)
            + number.GetFraction(minFraction) + std::string(section.substr(end));
        // The minus goes before the whole text, letters in front included: -5 with "Lv#" gives
        // "-Lv5".
        return hasOwnSign ? text : Signed(number, text);
    }

    // Negative values appear as 64 bits in two's complement, whatever width the argument had: -1
    // gives sixteen f.
    std::string Hex(int64_t value, int minDigits, bool isUpper)
    {
        char buffer[20];
        std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, uint64_t(value), 16).ptr);
        if (int(text.size()) < minDigits)
            text.insert(0, minDigits - text.size(), '0');
        if (isUpper)
            for (char& c : text)
                c = char(std::toupper(c));
        return text;
    }

    std::string NumberWith(const Decimal& number, int64_t whole, std::string_view format)
    {
        // The format must not be empty, since its first letter is read below; ToText handles that
        // case itself.
        const auto count = format.size() > 1 ? ParseInt(format.substr(1)) : std::nullopt;
        // A letter alone or followed by a number is a standard format, anything else a pattern:
        // "Lv#" is a pattern, while "P1" ends in the FormatError below.
        const bool isStandard = std::isalpha(static_cast<unsigned char>(format[0])) && (format.size() == 1 || count);
        if (!isStandard)
            return WithPattern(number, format);
        switch (std::toupper(format[0])) {
        case 'N': return WithDecimals(number, int(count.value_or(2)), true);
        case 'F': return WithDecimals(number, int(count.value_or(2)), false);
        // D does not round: 2.7 gives "2".
        case 'D': return Signed(number, number.GetWhole(int(count.value_or(1)), false));
        case 'X': return Hex(whole, int(count.value_or(1)), format[0] == 'X');
        default: throw FormatError("Unknown number format: " + std::string(format));
        }
    }
}

std::string FormatArg::ToText(std::string_view format) const
{
    if (_kind == Kind::Text)
        return std::string(_text);
    if (_kind == Kind::Name)
        return _name;
    if (_kind == Kind::Whole)
        return format.empty() ? std::to_string(_whole) : NumberWith(Decimal(_whole), _whole, format);
    if (!std::isfinite(_real))
        return std::isnan(_real) ? "NaN" : _real > 0 ? "Infinity" : "-Infinity";
    // A float goes back to its own type first. Taken as a double, 0.1f would show the digits
    // 0.10000000149011612.
    const Decimal number = _kind == Kind::Single ? Decimal(float(_real)) : Decimal(_real);
    return format.empty() ? WithDecimals(number, number.GetDecimals(), false) : NumberWith(number, int64_t(_real), format);
}

std::string FormatWith(std::string_view form, std::span<const FormatArg> arguments)
{
    // Ends the call by throwing, so the lines after each check may rely on it, such as the
    // dereferenced index.
    const auto fail = [&](const char* reason) { throw FormatError(reason + std::string(": ") + std::string(form)); };
    std::string text;
    text.reserve(form.size() + arguments.size() * 8);
    for (size_t i = 0; i < form.size(); i++) {
        const char c = form[i];
        if (c != '{' && c != '}') {
            text += c;
        } else if (i + 1 < form.size() && form[i + 1] == c) {
            text += c;
            i++;
        } else {
            // A single "}" never opens a place, so it is sent to the same failure as a "{" that is
            // not closed.
            const size_t end = c == '{' ? form.find('}', i) : form.npos;
            if (end == form.npos)
                fail("A brace stands alone");
            const std::string_view place = form.substr(i + 1, end - i - 1);
            const size_t colon = std::min(place.find(':'), place.size());
            const auto index = ParseInt(place.substr(0, colon));
            if (!index || *index < 0)
                fail("A place needs a number");
            if (size_t(*index) >= arguments.size())
                fail("An argument is missing");
            // Without a colon the format is empty. What the argument yields goes straight to the
            // result, so braces inside it are not read as places.
            text += arguments[*index].ToText(place.substr(std::min(colon + 1, place.size())));
            i = end;
            // Looks at the text including the argument just written, so the particle fits its last
            // letter. The written form is then skipped in the form; the loop's own step passes its
            // last byte.
            const auto [written, chosen] = KoreanParticle::Choose(text, form.substr(end + 1));
            text += chosen;
            i += written.size();
        }
    }
    return text;
}
