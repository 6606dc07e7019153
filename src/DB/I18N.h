#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Delegate.h"
#include "Framework/Text/Format.h"

#include <set>
#include <string>

// The tables that texts are looked up in, by LocalDBType. LocalizeDB.h makes them.
#define TEXT_TABLES                                                                                                              \
    UiLocalDB, QuestLocalDB, StageLocalDB, CharNameLocalDB, CharStoryLocalDB, SkillLocalDB, MaterialItemLocalDB,                 \
        EquipItemLocalDB, GuideLocalDB, DirectionLocalDB
#define DECLARE_TEXT_TABLE(Unused, LocalDB) class LocalDB;
FOR_EACH(DECLARE_TEXT_TABLE, , TEXT_TABLES)

// The texts that players see, in the language they chose, and numbers as they are written there.
//
// Texts are written in the code as keys, mostly Korean phrases with "_" for blanks, and looked up in a text table:
//   I18N::Translate("확인")      I18N::Translate<SkillLocalDB>("SKILL_NAME_2210100")
namespace I18N {
    // What Translate does when it finds no text: by default it gives the key.
    ENUM(TranslationOption, int, None = 0,
        AllowKeyAsValue = 1,        // the key is as good as a text
        SupressTransMaker = 2,      // never put markers around a text
        ReturnEmptyIfNoVaue = 8)    // give no text
    FLAGS(TranslationOption)

    // Labels read these markers and show what stands between them.
    constexpr char TranslatedMarker = '\x07';        // opens a translated text, in development builds only
    constexpr char SemiTranslatedMarker = '\x0c';    // opens a key whose text is still to be written
    constexpr char TranslatedEndMarker = '\x0b';

    constexpr LangType DEFAULT_LANG = LangType::ENG;
    LangType CurrentLang();
    bool IsValidLang(LangType language);    // whether players may choose it
    LangType FilterLangForServer(LangType language);
    // Drops all tables, so that everything read from now on is in the new language.
    bool ChangeLanguage(LangType language);
    inline Event<> onLanguageChanged;
    std::string_view GetCurrentFileNameSuffix();    // "Kor": ends the names of pictures that hold texts

    template<class LocalDB = UiLocalDB>
    std::string Translate(std::string_view key, TranslationOption option = TranslationOption::None);
    const std::set<std::string, std::less<>>& GetMissingKeys();    // that were asked for and had no text
    // The first element is the key of a text with places {0}, {1} …, the others fill them.
    template<class LocalDB = UiLocalDB> std::string TranslateKeyArgs(const std::vector<std::string>& keyArgs);
    template<class LocalDB = UiLocalDB> std::string TranslateKeyArgs(std::string_view keyArgsJson);
    // The same, but no text for an empty list, and a wrong format throws.
    template<class LocalDB = UiLocalDB> std::string BuildFormatStringFromArray(const std::vector<std::string>& keyArgs);
    template<class LocalDB = UiLocalDB> std::string BuildFormatStringFromJsonArray(std::string_view json);
    // The text of a numbered key ("스테이지_이름_{0}"), translated when it is first asked for and then kept.
    template<class LocalDB> const std::string& TranslateOnce(std::string& kept, std::string_view key, int id);
    template<class LocalDB> std::string TranslateNumbered(std::string_view key, int id);

    // When a number carries a "+".
    ENUM(SignPrefixType, int, Normal, UsePlus, UsePlusFromZero)
    ENUM(NumberType, int, K, M, B, T)
    std::string Number(int64_t number, SignPrefixType sign = SignPrefixType::Normal);    // 1,234,567
    std::string Number(float number, SignPrefixType sign = SignPrefixType::Normal, int decimalPlaces = 0);
    std::string NumberWithFormat(std::string_view form, int64_t number);
    std::string NumberWithKMG(float number);    // 1.50K
    std::string NumberWithKMG(int64_t number, bool showFloatingPoint = false);
    std::string NumberWithByteSuffix(int64_t number);    // 12MB
    std::string NumberWithKMBT(NumberType type, int64_t number);

    // Integers of other widths.
    template<std::integral T> std::string Number(T number, SignPrefixType sign = SignPrefixType::Normal)
    {
        return Number(int64_t(number), sign);
    }
    template<std::integral T> std::string NumberWithKMG(T number, bool showFloatingPoint = false)
    {
        return NumberWithKMG(int64_t(number), showFloatingPoint);
    }
}

// The text of a key in the player's language, with its places filled:  Tr("구매_{0}_{1}", name, price)
// Texts of other tables:  Tr<GuideLocalDB>("규칙")
template<class LocalDB = UiLocalDB, class... A> std::string Tr(std::string_view key, const A&... values)
{
    if constexpr (sizeof...(A) == 0)
        return I18N::Translate<LocalDB>(key);
    else
        return Format(I18N::Translate<LocalDB>(key), values...);
}
