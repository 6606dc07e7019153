#pragma once
#include "Engine/Base/Registry.h"

ENUM(LangType, int, ENG, KOR, JPN, SCN, TCN, SPA, GER, FRE, RUS, POR, VIE, THA, IND, INVALID = -1)

// What each language calls itself and the code that its files end in, by LangType.
struct LangTypeS {
    static constexpr std::string_view values[] = {"English", "한글", "日本語", "简体中文", "繁體中文", "Español", "Deutsch",
        "Français", "Русский", "Português", "Tiếng Việt", "ไทย", "Bahasa Indonesia"};
    static constexpr std::string_view dbFileSuffixNames[] = {
        "en", "ko", "jp", "sc", "tc", "es", "ge", "fr", "ru", "pt", "vn", "th", "id"};
};
