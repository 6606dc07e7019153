#pragma once
#include "DB/LangType.h"
#include "Ports/UiParam.h"

struct LanguageEditResult : UiResult {
    LangType curlanguageType{};
};

// Lets the player choose the language of all texts.
struct LanguageEditParam : UiParam {
    static constexpr UiId screen = UiId::LanguageEditPopupUi;
    using Result = LanguageEditResult;
    LangType curlanguageType{};
};
