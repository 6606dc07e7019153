/*
 * Checks names and filters texts against two lists read from text files. Loading lowers the
 * entries and groups the English ones by where their asterisks stand; text to be tested is lowered
 * the same way first. English entries are compared with whole words cut at blanks, Korean ones are
 * searched for anywhere in the text. The `_All` methods use the English list and then that of the
 * device's language: a check stops at the first hit, a filter works on what the first pass left.
 */
#include "Logic/Social/BannedWordsManager.h"

#include "DB/I18N.h"
#include "Engine/Base/Utf.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/UnicodeRangeUtil.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/Entity/Mail.h"

#include <algorithm>

// Of Latin and Cyrillic letters, which all keep their length.
static char16_t ToLower(char16_t c)
{
    const auto isIn = [c](char16_t from, char16_t to) { return c >= from && c <= to; };
    // The small letters of these blocks lie 32 above the capitals: 0x41 gives 0x61. 0xD7 is the
    // multiplication sign, which stands among the letters but has no case.
    if (isIn('A', 'Z') || (isIn(0xC0, 0xDE) && c != 0xD7) || isIn(0x410, 0x42F))
        return c + 32;
    if (isIn(0x400, 0x40F))
        return c + 80;
    if (c == 0x178)
        return 0xFF;
    // In these blocks capital and small letters alternate, and the capital is odd in some and even
    // in others: 0x139 gives 0x13A and 0x100 gives 0x101, while 0x101 stays. 0x130 is left out
    // because its neighbour 0x131 is not its small form.
    const bool isUpperOdd = isIn(0x139, 0x148) || isIn(0x179, 0x17E);
    const bool isUpperEven = (isIn(0x100, 0x137) && c != 0x130) || isIn(0x14A, 0x177) || isIn(0x460, 0x481) || isIn(0x48A, 0x4BF)
        || isIn(0x4D0, 0x52F) || isIn(0x1E00, 0x1E95) || isIn(0x1EA0, 0x1EFF);
    if ((isUpperOdd && c % 2 == 1) || (isUpperEven && c % 2 == 0))
        return c + 1;
    return c;
}

static std::u16string LowerText(std::u16string text)
{
    std::ranges::transform(text, text.begin(), ToLower);
    return text;
}

// Several blanks in a row leave empty words between them.
static std::vector<std::u16string> SplitWords(const std::u16string& text)
{
    std::vector<std::u16string> words{u""};
    for (const char16_t c : text)
        if (c == u' ')
            words.emplace_back();
        else
            words.back() += c;
    return words;
}

BannedWordsManager& BannedWordsManager::Instance()
{
    static BannedWordsManager manager;
    return manager;
}

void BannedWordsManager::Init()
{
    _english = LoadFromAsset(LangType::ENG, BannedWordsCheckType::Match);
    _korean = LoadFromAsset(LangType::KOR, BannedWordsCheckType::Like);
}

// Without its file a list is empty: players can still choose names and chat.
BannedWordsManager::BannedWordsDef BannedWordsManager::LoadFromAsset(LangType language, BannedWordsCheckType checkType)
{
    // The check type is set before the file is sought, so a list left empty still has its own way
    // of checking.
    BannedWordsDef def{.checkType = checkType};
    const std::string path = "DB/BannedWords/" + std::string(EnumName(language)) + "_Character";
    const auto file = QvUtil::FindTextFile(path);
    if (!file) {
        QvDebug::Error("Missing banned words: " + path);
        return def;
    }
    // An empty pattern would be contained in every word and ban them all, so lines such as "*" or
    // "**" add none.
    const auto addPattern = [](std::vector<std::u16string>& patterns, std::u16string_view pattern) {
        if (!pattern.empty())
            patterns.emplace_back(pattern);
    };
    const std::u16string text = LowerText(ToUtf16(*file));
    // When no further line break is found, `end` is the text's size and `begin` becomes one more,
    // which ends the loop.
    for (size_t begin = 0; begin <= text.size();) {
        const size_t end = std::min(text.find(u'\n', begin), text.size());
        std::u16string_view line = std::u16string_view(text).substr(begin, end - begin);
        begin = end + 1;
        // Cuts the carriage return of Windows line ends: "bad\r" becomes "bad". Blanks are not cut
        // and stay part of the entry.
        const size_t first = line.find_first_not_of(u"\r\t");
        if (first == line.npos)
            continue;
        line = line.substr(first, line.find_last_not_of(u"\r\t") - first + 1);
        // The set drops duplicates, while the vector keeps the first of them in its place.
        if (def.wordSet.emplace(line).second)
            def.bannedWords.emplace_back(line);
        if (language == LangType::KOR)
            continue;
        const bool isFrontOpen = line.front() == u'*', isRearOpen = line.back() == u'*';
        if (isFrontOpen && isRearOpen)
            addPattern(def.bothSideWildBannedWords, line.size() > 2 ? line.substr(1, line.size() - 2) : u"");
        else if (isFrontOpen)
            addPattern(def.frontWildBannedWords, line.substr(1));
        else if (isRearOpen)
            addPattern(def.rearWildBannedWords, line.substr(0, line.size() - 1));
    }
    return def;
}

// `found` shows an asterisk at each open side of a pattern.
bool BannedWordsManager::BannedWordsDef::Contains(const std::u16string& word, std::string& found) const
{
    if (wordSet.contains(word)) {
        found = ToUtf8(word);
        return true;
    }
    // Patterns also fit a word that is nothing but their fixed part: "head*" finds "head" as well
    // as "heads".
    for (const std::u16string& pattern : bothSideWildBannedWords)
        if (word.find(pattern) != word.npos) {
            found = "*" + ToUtf8(pattern) + "*";
            return true;
        }
    for (const std::u16string& pattern : frontWildBannedWords)
        if (word.ends_with(pattern)) {
            found = "*" + ToUtf8(pattern);
            return true;
        }
    for (const std::u16string& pattern : rearWildBannedWords)
        if (word.starts_with(pattern)) {
            found = ToUtf8(pattern) + "*";
            return true;
        }
    return false;
}

BannedWordsCheckResult BannedWordsManager::IsContained_BannedWord_All(
    BannedWordsType type, std::string_view source, std::string& bannedWord) const
{
    // A hit here must return at once, because the second pass would clear `bannedWord`.
    const BannedWordsCheckResult result = IsContained_BannedWord(LangType::ENG, type, source, bannedWord);
    const LangType language = DeviceConfig::instance().Lang;
    if (result != BannedWordsCheckResult::OK || language == LangType::INVALID)
        return result;
    return IsContained_BannedWord(language, type, source, bannedWord);
}

static bool HasWordsBetweenBlanks(LangType language)
{
    using enum LangType;
    constexpr LangType languages[] = {ENG, SPA, GER, FRE, RUS, IND};
    return std::ranges::find(languages, language) != std::end(languages);
}

BannedWordsCheckResult BannedWordsManager::IsContained_BannedWord(
    LangType language, BannedWordsType type, std::string_view source, std::string& bannedWord) const
{
    bannedWord.clear();
    const BannedWordsCheckResult special = IsContained_SpecialWord(source);
    if (special != BannedWordsCheckResult::OK)
        return special;
    const std::u16string text = LowerText(ToUtf16(source));
    const BannedWordsDef& list = GetList(language);
    // The Korean list is the one of type Like, so Korean alone goes on to the search within words
    // below.
    if ((type == BannedWordsType::Name && HasWordsBetweenBlanks(language)) || list.checkType == BannedWordsCheckType::Match) {
        for (const std::u16string& word : SplitWords(text))
            if (list.Contains(word, bannedWord))
                return BannedWordsCheckResult::BannedWordsFound;
        return BannedWordsCheckResult::OK;
    }
    // Here "ab" is found in "xaby". The first entry in the order of the file wins, not the first
    // place in the text.
    const auto found =
        std::ranges::find_if(list.bannedWords, [&](const std::u16string& banned) { return text.find(banned) != text.npos; });
    if (found == list.bannedWords.end())
        return BannedWordsCheckResult::OK;
    bannedWord = ToUtf8(*found);
    return BannedWordsCheckResult::BannedWordsFound;
}

BannedWordsCheckResult BannedWordsManager::IsContained_SpecialWord(std::string_view source)
{
    using enum UnicodeRangeFilterType;
    constexpr auto allowed = UnicodeRangeFilterType(unsigned(NumEng) | unsigned(KorAllowed) | unsigned(KorJpnChiAllowed)
        | unsigned(LatinAllowed) | unsigned(CyrillicAllowed) | unsigned(ThaiAllowed));
    // The first character that is not allowed decides the result, even if one of the other kind
    // follows.
    for (const char16_t c : ToUtf16(source))
        if (!UnicodeRangeUtil::Contains(allowed, c))
            return UnicodeRangeUtil::Contains(KorBanned, c) ? BannedWordsCheckResult::WrongWordsFound
                                                            : BannedWordsCheckResult::WrongCharactersFound;
    return BannedWordsCheckResult::OK;
}

std::string BannedWordsManager::MakeFilteredText_All(BannedWordsType type, std::string_view source) const
{
    const std::string text = MakeFilteredText(LangType::ENG, type, source);
    const LangType language = DeviceConfig::instance().Lang;
    return language == LangType::INVALID ? text : MakeFilteredText(language, type, text);
}

static std::u16string Trim(const std::u16string& text)
{
    constexpr std::u16string_view blanks = u" \t\r\n";
    const size_t first = text.find_first_not_of(blanks);
    return first == text.npos ? u"" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string BannedWordsManager::MakeFilteredText(LangType language, BannedWordsType, std::string_view source) const
{
    const BannedWordsDef& list = GetList(language);
    std::u16string text = ToUtf16(source);
    if (list.checkType == BannedWordsCheckType::Match) {
        std::u16string filtered;
        std::string found;
        for (const std::u16string& word : SplitWords(text)) {
            const bool isBanned = list.Contains(LowerText(word), found);
            // A banned word gives way to asterisks of the same length, and other words keep their
            // case: "Hi BAD" becomes "Hi ***" when "bad" is listed. The blank restores the one cut
            // by `SplitWords`; `Trim` takes off the last, and with it blanks at the ends of the
            // source.
            filtered += (isBanned ? std::u16string(word.size(), u'*') : word) + u' ';
        }
        return ToUtf8(Trim(filtered));
    }
    std::u16string lowered = LowerText(text);    // its asterisks hide letters from the words behind
    // With "ab" listed before "bc", "xabc" turns into "x**c" and "bc" is no longer found. An empty
    // entry would keep the inner loop from ending, but loading lets none through.
    for (const std::u16string& banned : list.bannedWords)
        for (size_t at = 0; (at = lowered.find(banned, at)) != lowered.npos; at += banned.size())
            std::fill_n(lowered.begin() + ptrdiff_t(at), banned.size(), u'*');
    // Positions agree because `ToLower` gives one unit for one; the original keeps its capitals
    // where nothing was hidden.
    for (size_t i = 0; i < text.size(); i++)
        if (lowered[i] == u'*')
            text[i] = u'*';
    return ToUtf8(text);
}

bool BannedWordsManager::IsIgnored_BannedWord_ForMail(std::string_view sender)
{
    // These are translation keys, so a sender is compared with their translated text, and "GM"
    // also as it stands.
    static constexpr const char* senders[] = {"GM", "레이드", "정복전", "투기장", "무한던전", "시스템_관리자"};
    return sender == "GM" || std::ranges::any_of(senders, [sender](const char* key) {
        return sender == I18N::Translate(key, I18N::TranslationOption::SupressTransMaker);
    });
}

bool BannedWordsManager::IsIgnored_BannedWord_ForMail(MailType type) { return type != MailType::Normal; }
