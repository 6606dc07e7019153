/*
 * Checks names and texts against lists of banned words, and hides such words behind stars. Init
 * reads an English list, matched word by word, and a Korean one, searched for anywhere in the
 * text; other languages fall back on the English one. A check first looks at the letters and then
 * at the words, while hiding skips the letters. The _All variants run the English list first and
 * then that of the player's language. List and text are both lowered before they are compared.
 */
#include "Logic/Chat/BannedWordsManager.h"

#include "DB/I18N.h"
#include "Engine/Base/Utf.h"
#include "Entity/Mail.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Text/UnicodeRangeUtil.h"
#include "Logic/Option/DeviceConfig.h"

#include <algorithm>
#include <cwctype>
#include <wctype.h>

using Words = std::vector<std::u16string>;

// In every alphabet, whatever language the machine speaks.
static std::u16string ToLower(std::u16string text)
{
    // Made once and kept. If the system lacks this locale, the program's current one serves
    // instead. Letters are changed one UTF-16 unit at a time, so the length stays the same, which
    // MakeFilteredText relies on.
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    for (char16_t& letter : text)
        letter = letters ? char16_t(towlower_l(letter, letters)) : char16_t(std::towlower(letter));
    return text;
}

static Words Split(std::u16string_view text, char16_t separator)
{
    // Starts with one part, so an empty text gives one empty part, and two separators in a row
    // give an empty part between them. Joining the parts again thus restores the spacing.
    Words parts(1);
    for (const char16_t letter : text)
        if (letter == separator)
            parts.emplace_back();
        else
            parts.back() += letter;
    return parts;
}

static std::u16string Trim(std::u16string_view text, std::u16string_view what)
{
    const size_t from = text.find_first_not_of(what), to = text.find_last_not_of(what);
    return from == text.npos ? std::u16string() : std::u16string(text.substr(from, to - from + 1));
}

// ---- The lists ----

static BannedWordsDef Read(LangType language, BannedWordsCheckType checkType)
{
    BannedWordsDef def{.checkType = checkType};
    const std::string path = "DB/BannedWords/" + EnumName(language) + "_Character";
    for (const std::u16string& line : Split(ToUtf16(QvUtil::LoadTextFile(path)), u'\n')) {
        const std::u16string word = ToLower(Trim(line, u"\r\t"));
        // An empty entry would be found in any text, and the search loop in MakeFilteredText would
        // never get past it. Repeated lines are dropped here too.
        if (word.empty() || !def.bannedWords.insert(word).second)
            continue;
        def.inFileOrder.push_back(word);
        // A star stands for any letters on its side: "*abc*" is kept as "abc" to be found anywhere
        // in a word, "*abc" as an ending and "abc*" as a beginning. Entries of stars alone, "*"
        // and "**", go into no wildcard list, so no stored part is empty. Lists of type Like are
        // searched as plain text, where a star is just a character.
        const bool isFront = word.front() == u'*', isRear = word.back() == u'*';
        if (checkType == BannedWordsCheckType::Like || word.size() < 2)
            continue;
        if (isFront && isRear && word.size() > 2)
            def.bothSideWildBannedWords.push_back(word.substr(1, word.size() - 2));
        else if (isFront && !isRear)
            def.frontWildBannedWords.push_back(word.substr(1));
        else if (isRear && !isFront)
            def.rearWildBannedWords.push_back(word.substr(0, word.size() - 1));
    }
    return def;
}

BannedWordsManager& BannedWordsManager::Get()
{
    static BannedWordsManager instance = [] {
        BannedWordsManager made;
        made.Init();
        return made;
    }();
    return instance;
}

void BannedWordsManager::Init()
{
    // English has to be loaded, as GetDef falls back on it with `at`, which throws if it is
    // missing.
    _bannedWords[LangType::ENG] = Read(LangType::ENG, BannedWordsCheckType::Match);
    _bannedWords[LangType::KOR] = Read(LangType::KOR, BannedWordsCheckType::Like);
}

const BannedWordsDef& BannedWordsManager::GetDef(LangType language) const
{
    const auto found = _bannedWords.find(language);
    return found != _bannedWords.end() ? found->second : _bannedWords.at(LangType::ENG);
}

// ---- Finding ----

BannedWordsCheckResult BannedWordsManager::IsContained_SpecialWord(std::string_view source)
{
    using enum UnicodeRangeFilterType;
    constexpr auto allowed = NumEng | KorAllowed | KorJpnChiAllowed | LatinAllowed | CyrillicAllowed | ThaiAllowed;
    // The first letter outside the allowed ranges decides the result. Characters beyond the basic
    // plane arrive as two surrogate units, and each is tested by itself.
    for (const char16_t letter : ToUtf16(source))
        if (!UnicodeRangeUtil::Contains(allowed, letter))
            return UnicodeRangeUtil::Contains(KorBanned, letter) ? BannedWordsCheckResult::WrongWordsFound
                                                                 : BannedWordsCheckResult::WrongCharactersFound;
    return BannedWordsCheckResult::OK;
}

// What the word matches, with its stars; empty: nothing.
static std::u16string FindMatch(const BannedWordsDef& def, const std::u16string& word)
{
    // Expects a word that is already lowered. Exact entries come first, then the wildcards; an
    // empty word, as left by double spaces, matches nothing because no stored entry or part is
    // empty.
    if (def.bannedWords.contains(word))
        return word;
    for (const std::u16string& part : def.bothSideWildBannedWords)
        if (word.find(part) != word.npos)
            return u'*' + part + u'*';
    for (const std::u16string& part : def.frontWildBannedWords)
        if (word.ends_with(part))
            return u'*' + part;
    for (const std::u16string& part : def.rearWildBannedWords)
        if (word.starts_with(part))
            return part + u'*';
    return {};
}

// Languages that write their words apart.
static bool HasWords(LangType language)
{
    using enum LangType;
    static constexpr LangType languages[] = {ENG, SPA, GER, FRE, RUS, IND};
    return std::ranges::find(languages, language) != std::end(languages);
}

BannedWordsCheckResult BannedWordsManager::IsContained_BannedWord(
    LangType language, BannedWordsType type, std::string_view source, std::string& bannedWord) const
{
    // Cleared first, so the caller finds no old word in it when the result is OK or concerns the
    // letters.
    bannedWord.clear();
    if (const auto letters = IsContained_SpecialWord(source); letters != BannedWordsCheckResult::OK)
        return letters;
    const std::u16string text = ToLower(ToUtf16(source));
    const BannedWordsDef& def = GetDef(language);
    std::u16string found;
    // With the lists that Init loads, just Korean takes the other branch. There a banned word is
    // found even inside a longer one; here a word must match as a whole or through a star.
    if (def.checkType == BannedWordsCheckType::Match || (type == BannedWordsType::Name && HasWords(language))) {
        for (const std::u16string& word : Split(text, u' '))
            if (found = FindMatch(def, word); !found.empty())
                break;
    } else {
        // The first hit in the file's order is reported, not the first in the text: with "b"
        // listed before "a", the text "ab" reports "b". The set could not give this order.
        const auto contained =
            std::ranges::find_if(def.inFileOrder, [&](const std::u16string& word) { return text.find(word) != text.npos; });
        if (contained != def.inFileOrder.end())
            found = *contained;
    }
    bannedWord = ToUtf8(found);
    return found.empty() ? BannedWordsCheckResult::OK : BannedWordsCheckResult::BannedWordsFound;
}

BannedWordsCheckResult BannedWordsManager::IsContained_BannedWord_All(
    BannedWordsType type, std::string_view source, std::string& bannedWord) const
{
    const auto english = IsContained_BannedWord(LangType::ENG, type, source, bannedWord);
    const LangType own = DeviceConfig::instance().Lang;
    // A hit in English ends the check, and bannedWord keeps that word. A negative language means
    // that none is chosen, so the English result stands.
    return english != BannedWordsCheckResult::OK || int(own) < 0 ? english
                                                                 : IsContained_BannedWord(own, type, source, bannedWord);
}

// ---- Hiding ----

std::string BannedWordsManager::MakeFilteredText(LangType language, BannedWordsType, std::string_view source) const
{
    const BannedWordsDef& def = GetDef(language);
    std::u16string text = ToUtf16(source);
    if (def.checkType == BannedWordsCheckType::Like) {
        // The lowered copy is searched and the original is changed at the same positions, so the
        // rest keeps its capitals: with "ab" listed, "xABy" becomes "x**y". The copy gets the
        // stars too, so that later entries do not match letters already hidden.
        std::u16string rest = ToLower(text);
        for (const std::u16string& word : def.inFileOrder)
            for (size_t at = rest.find(word); at != rest.npos; at = rest.find(word, at + word.size())) {
                rest.replace(at, word.size(), word.size(), u'*');
                text.replace(at, word.size(), word.size(), u'*');
            }
        return ToUtf8(text);
    }
    std::u16string filtered;
    // A matched word is replaced whole, by as many stars as it has UTF-16 units: with "bad"
    // listed, "Hi BAD" becomes "Hi ***". The space added after the last word goes in the trim
    // below, together with any blanks at the ends of the source.
    for (const std::u16string& word : Split(text, u' '))
        filtered += (FindMatch(def, ToLower(word)).empty() ? word : std::u16string(word.size(), u'*')) + u' ';
    return ToUtf8(Trim(filtered, u" \t\r\n"));
}

std::string BannedWordsManager::MakeFilteredText_All(BannedWordsType type, std::string_view source) const
{
    const std::string english = MakeFilteredText(LangType::ENG, type, source);
    const LangType own = DeviceConfig::instance().Lang;
    // The second pass works on the result of the first, so what either list hides stays hidden.
    return int(own) < 0 ? english : MakeFilteredText(own, type, english);
}

bool BannedWordsManager::IsIgnored_BannedWord_ForMail(std::string_view sender)
{
    static constexpr std::string_view senders[] = {"GM", "레이드", "정복전", "투기장", "무한던전", "시스템_관리자"};
    // The names are compared as translated into the current language; "GM" is also accepted as it
    // stands, whatever its translation.
    return sender == "GM" || std::ranges::any_of(senders, [&](std::string_view key) { return sender == Tr(key); });
}

bool BannedWordsManager::IsIgnored_BannedWord_ForMail(MailType type) { return type != MailType::Normal; }
