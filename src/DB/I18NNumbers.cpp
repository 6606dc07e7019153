/*
 * Turns numbers into the strings that players read: with digit groups and an optional plus, or
 * shortened with a letter for the unit. The Number overloads share WithSign for the plus. The
 * short forms cut digits off rather than round them wherever they divide whole numbers.
 */
#include "DB/I18N.h"

#include <cmath>

// A minus comes with the formatted text, so only the plus is added here. UsePlus gives "+5" but
// "0", UsePlusFromZero gives "+0" as well.
static std::string WithSign(std::string text, bool isPositive, bool isZero, I18N::SignPrefixType sign)
{
    const bool hasPlus =
        (isPositive && sign != I18N::SignPrefixType::Normal) || (isZero && sign == I18N::SignPrefixType::UsePlusFromZero);
    return hasPlus ? "+" + text : text;
}

std::string I18N::Number(int64_t number, SignPrefixType sign)
{
    return WithSign(Format("{0:N0}", number), number > 0, number == 0, sign);
}

std::string I18N::Number(float number, SignPrefixType sign, int decimalPlaces)
{
    if (number == std::trunc(number))
        return Number(int64_t(number));
    const std::string format = decimalPlaces >= 1 ? "N" + std::to_string(decimalPlaces) : "N";
    return WithSign(FormatNumber(number, format), number > 0, false, sign);
}

std::string I18N::NumberWithFormat(std::string_view form, int64_t number) { return Format(form, Number(number)); }

std::string I18N::NumberWithKMG(float number)
{
    // Below 1000, and so for every negative number, there is no letter. From 1000 on the fraction
    // is dropped first: 1500.7 becomes 1500 and then "1.50K".
    return number < 1000 ? FormatNumber(number, "F0") : NumberWithKMG(int64_t(number), true);
}

std::string I18N::NumberWithKMG(int64_t number, bool showFloatingPoint)
{
    static constexpr struct {
        int64_t unit;
        char letter;
    } steps[] = {{1'000'000'000, 'G'}, {1'000'000, 'M'}, {1'000, 'K'}};
    // Units run from large to small, so the first that fits is the largest. 1,500 gives "1K", or
    // "1.50K" with showFloatingPoint; negative numbers match none and are written in full.
    for (const auto& [unit, letter] : steps)
        if (number >= unit)
            return (showFloatingPoint ? FormatNumber(double(number) / double(unit), "0.00") : std::to_string(number / unit))
                + letter;
    return std::to_string(number);
}

std::string I18N::NumberWithByteSuffix(int64_t number)
{
    static constexpr struct {
        int shift;
        const char* suffix;
    } steps[] = {{30, "GB"}, {20, "MB"}, {10, "KB"}};
    // Each shift divides by a power of 1024 and drops the rest: 1536 >> 10 is 1, so "1KB".
    for (const auto& [shift, suffix] : steps)
        if (number >> shift > 0)
            return std::to_string(number >> shift) + suffix;
    return std::to_string(number) + "Bytes";
}

std::string I18N::NumberWithKMBT(NumberType type, int64_t number)
{
    // A hundredth of the unit: 10 for K, 10,000 for M. Dividing by it as whole numbers cuts after
    // two decimals: 1,239 as K gives 123, then "1.23K".
    int64_t hundredth = 10;
    for (int i = 0; i < int(type); i++)
        hundredth *= 1000;
    return FormatNumber(double(number / hundredth) / 100, "N2") + EnumName(type);
}
