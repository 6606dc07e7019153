/*
 * Writes a count with the first unit that divides it exactly, or in full if none does.
 */
#include "View/GUI/Slots/CountText.h"

#include "DB/I18N.h"

std::string CountText(int64_t count)
{
    static constexpr struct {
        int64_t unit, from;
        const char* letter;
    } steps[] = {{1'000'000, 1'000'000, "M"}, {1'000, 10'000, "K"}};
    // 150,000 is no multiple of a million but one of 1,000, so it becomes "x150K"; 9,000 stays
    // below the 10,000 that K needs.
    for (const auto& [unit, from, letter] : steps)
        if (count >= from && count % unit == 0)
            return "x" + I18N::Number(count / unit) + letter;
    return "x" + I18N::Number(count);
}
