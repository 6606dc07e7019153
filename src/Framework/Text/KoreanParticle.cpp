/*
 * Chooses the particle that fits what was just written: Choose finds the pair that begins the
 * rest, and GetLastConsonant tells from the end of the text which half to take.
 */
#include "Framework/Text/KoreanParticle.h"

#include <algorithm>
#include <optional>

static constexpr int rieul = 8;    // the one consonant that is no obstacle to 로

// The number of the consonant that the last syllable ends with, 0 for none. Digits are read aloud: 일, 이, 삼 …
static std::optional<int> GetLastConsonant(std::string_view text)
{
    if (text.ends_with('\x0b'))    // closes a translated text
        text.remove_suffix(1);
    if (text.empty())
        return std::nullopt;
    // Indexed by the digit: 3 ends with a consonant and takes 을, 2 takes 를.
    constexpr int ofDigits[] = {21, rieul, 0, 16, 0, 0, 1, rieul, rieul, 0};
    if (const char digit = text.back(); '0' <= digit && digit <= '9')
        return ofDigits[digit - '0'];
    if (text.size() < 3)
        return std::nullopt;
    const auto bits = [&](size_t fromEnd, int mask) { return text[text.size() - fromEnd] & mask; };
    // Joins the three bytes of a UTF-8 letter into its code point.
    const int letter = bits(3, 0x0f) << 12 | bits(2, 0x3f) << 6 | bits(1, 0x3f);
    const bool isSyllable = bits(3, 0xf0) == 0xe0 && 0xac00 <= letter && letter <= 0xd7a3;
    // Syllables stand in blocks of 28, one for each ending: 각 is 0xac01, which gives 1.
    return isSyllable ? std::optional((letter - 0xac00) % 28) : std::nullopt;
}

KoreanParticle::Choice KoreanParticle::Choose(std::string_view text, std::string_view rest)
{
    struct Particle {
        std::string_view written, afterConsonant, afterVowel;
    };
    static constexpr Particle particles[] = {
        {"을(를)", "을", "를"}, {"이(가)", "이", "가"}, {"은(는)", "은", "는"}, {"와(과)", "과", "와"}, {"(으)로", "으로", "로"}};
    const auto* particle = std::ranges::find_if(particles, [&](const Particle& one) { return rest.starts_with(one.written); });
    if (particle == std::end(particles))
        return {};
    const auto consonant = GetLastConsonant(text);
    // The written form is returned as the choice too, so the caller can skip it in either case.
    if (!consonant)
        return {particle->written, particle->written};
    // 서울 ends with rieul and so takes 로, but still 을.
    const bool isOpen = *consonant == 0 || (*consonant == rieul && particle->afterVowel == "로");
    return {particle->written, isOpen ? particle->afterVowel : particle->afterConsonant};
}
