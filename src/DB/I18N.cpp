/*
 * Turns text keys into texts of the current language and switches that language for the whole
 * program. A key is hashed, looked up in the given text table and passed to Choose, which settles
 * what to show when the text is missing. The variants with arguments take a list whose first entry
 * is the key and whose others fill the placeholders. The current language and the set of missing
 * keys are shared by all tables.
 */
#include "DB/I18N.h"

#include "DB/FetchObject.h"
#include "DB/LocalizeDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/CRC32.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"

#include <algorithm>
#include <array>

namespace {
    LangType currentLang = LangType::INVALID;
    std::set<std::string, std::less<>> missingKeys;

    std::string Marked(char opening, std::string_view text)
    {
        std::string marked(1, opening);
        return (marked += text) += I18N::TranslatedEndMarker;
    }

    // Decides in this order: empty key, text found, empty result wanted, key as text. Only what
    // passes all of these can count as missing.
    std::string Choose(const LocalizeDef* found, std::string_view key, I18N::TranslationOption option)
    {
        using enum I18N::TranslationOption;
        const bool isMarking = QvApplication::UseTranslatedMaker() && !Has(option, SupressTransMaker);
        if (key.empty())
            return isMarking && Has(option, AllowKeyAsValue) ? Marked(I18N::TranslatedMarker, key) : std::string();
        if (found && !found->text.empty())
            return isMarking ? Marked(I18N::TranslatedMarker, found->text) : found->text;
        // Comes before the bookkeeping below, so a caller that accepts an empty result leaves no
        // missing key behind.
        if (Has(option, ReturnEmptyIfNoVaue))
            return {};
        if (isMarking && Has(option, AllowKeyAsValue))
            return Marked(I18N::TranslatedMarker, key);
        // Where the key may serve as the text, its absence from the table is no gap and is not
        // noted.
        if (!Has(option, AllowKeyAsValue) && !missingKeys.contains(key))
            missingKeys.emplace(key);
        // A record that exists but has no text shows its key with the other marker, even when
        // marking is off.
        return found ? Marked(I18N::SemiTranslatedMarker, key) : std::string(key);
    }

    std::string Fill(std::string_view form, const std::vector<std::string>& keyArgs)
    {
        // Needs at least the key in the list. With KEY, a, b the placeholder {0} becomes a and {1}
        // becomes b.
        return FormatWith(form, std::vector<FormatArg>(keyArgs.begin() + 1, keyArgs.end()));
    }

    std::string Replaced(std::string text, std::string_view from, std::string_view to)
    {
        // The search goes on behind the inserted text, so it ends even if that text contains the
        // one sought.
        for (size_t i = 0; (i = text.find(from, i)) != text.npos; i += to.size())
            text.replace(i, from.size(), to);
        return text;
    }
}

AT_START([] { loop::onShutdown.Add([] { LocalizeDB::ChangeLang(currentLang = LangType::INVALID); }); })

LangType I18N::CurrentLang() { return currentLang; }
const std::set<std::string, std::less<>>& I18N::GetMissingKeys() { return missingKeys; }

bool I18N::IsValidLang(LangType language)
{
    // Simplified Chinese needs both the white setting and its text file among the assets.
    if (language == LangType::SCN)
        return FrontInfo::isWhite() && assets::Exists(GetDbPath(DbId::UiLocalDB, language) + ".bin");
    return language == LangType::ENG || language == LangType::KOR;
}

LangType I18N::FilterLangForServer(LangType language) { return IsValidLang(language) ? language : LangType::ENG; }

bool I18N::ChangeLanguage(LangType language)
{
    // INVALID never takes this short way, so asking for it at the start still loads the English
    // texts below.
    if (currentLang != LangType::INVALID && currentLang == language)
        return true;
    currentLang = language;
    // The order matters: records such as GwarDiplomacyQuestDef translate while they are read, so
    // the texts must change before the reload. Listeners come last and find both renewed.
    LocalizeDB::ChangeLang(language == LangType::INVALID ? LangType::ENG : language);
    DBList::ReloadAll();
    onLanguageChanged();
    return true;
}

std::string_view I18N::GetCurrentFileNameSuffix()
{
    static constexpr std::string_view suffixes[] = {
        "Eng", "Kor", "Jpn", "Scn", "Tcn", "Spa", "Ger", "Fre", "Rus", "Por", "Vie", "Tha", "Ind"};
    // The number of the language is the index, so the list must keep the order of LangType. A
    // negative number gives Eng.
    return suffixes[std::max(0, int(currentLang))];
}

template<class LocalDB> std::string I18N::Translate(std::string_view key, TranslationOption option)
{
    // Text records have the CRC32 of their key as id. An empty key skips the lookup.
    return Choose(key.empty() ? nullptr : LocalDB::Get().FindDef(CRC32::GetHash(key)), key, option);
}

template<class LocalDB> std::string I18N::TranslateKeyArgs(const std::vector<std::string>& keyArgs)
{
    if (keyArgs.empty())
        return "N/A";
    try {
        // The braces of {a} are swapped first, so that the formatter does not take it for a
        // placeholder.
        return Fill(Replaced(Translate<LocalDB>(keyArgs[0]), "{a}", "【a】"), keyArgs);
    } catch (const FormatError& failure) {
        QvDebug::Log(std::string("Error: ") + failure.what());
        // A text that does not fit its arguments shows the whole list instead of stopping the
        // caller.
        return "Error: " + ToJson(keyArgs);
    }
}

template<class LocalDB> std::string I18N::TranslateKeyArgs(std::string_view keyArgsJson)
{
    return TranslateKeyArgs<LocalDB>(FetchObject<std::vector<std::string>>(keyArgsJson));
}

template<class LocalDB> std::string I18N::BuildFormatStringFromArray(const std::vector<std::string>& keyArgs)
{
    // Here an empty list gives an empty text, markers are left out and a FormatError reaches the
    // caller.
    return keyArgs.empty() ? "" : Fill(Translate<LocalDB>(keyArgs[0], TranslationOption::SupressTransMaker), keyArgs);
}

template<class LocalDB> std::string I18N::BuildFormatStringFromJsonArray(std::string_view json)
{
    return BuildFormatStringFromArray<LocalDB>(FetchObject<std::vector<std::string>>(json));
}

template<class LocalDB> std::string I18N::TranslateNumbered(std::string_view key, int id)
{
    return Translate<LocalDB>(Format(key, id));
}

template<class LocalDB> const std::string& I18N::TranslateOnce(std::string& kept, std::string_view key, int id)
{
    // The caller owns the kept text and must pass the same key and id each time, since they are
    // ignored once it is filled.
    if (kept.empty())
        kept = TranslateNumbered<LocalDB>(key, id);
    return kept;
}

// The templates are defined in this source file, so they must be instantiated here for each table.
// A table that TEXT_TABLES lacks would compile elsewhere but fail to link.
#define FOR_TEXT_TABLE(Unused, LocalDB)                                                                                          \
    template std::string I18N::Translate<LocalDB>(std::string_view, TranslationOption);                                          \
    template std::string I18N::TranslateKeyArgs<LocalDB>(const std::vector<std::string>&);                                       \
    template std::string I18N::TranslateKeyArgs<LocalDB>(std::string_view);                                                      \
    template std::string I18N::BuildFormatStringFromArray<LocalDB>(const std::vector<std::string>&);                             \
    template std::string I18N::BuildFormatStringFromJsonArray<LocalDB>(std::string_view);                                        \
    template std::string I18N::TranslateNumbered<LocalDB>(std::string_view, int);                                                \
    template const std::string& I18N::TranslateOnce<LocalDB>(std::string&, std::string_view, int);
FOR_EACH(FOR_TEXT_TABLE, , TEXT_TABLES)
