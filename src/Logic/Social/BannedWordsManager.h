#pragma once
#include "DB/LangType.h"

#include <array>
#include <map>
#include <string>
#include <unordered_set>
#include <vector>

enum class MailType : int;

ENUM(BannedWordsType, int, Name, Chat)
ENUM(BannedWordsCheckType, int, Match /* whole words */, Like /* also within words */)
ENUM(BannedWordsCheckResult, int, OK, BannedWordsFound, WrongCharactersFound, WrongWordsFound)

// Words that no name may hold and that texts of players show as asterisks: one list for English, one for Korean.
//
// A list is a text file with one word a line: "DB/BannedWords/ENG_Character". Asterisks of English lines stand for any letters:
// "*tail", "head*", "*middle*".
class BannedWordsManager {
public:
    static BannedWordsManager& Instance();
    void Init();    // reads the lists again

    // Whether a name may be taken, by the English list and that of the player's language.
    BannedWordsCheckResult IsContained_BannedWord_All(
        BannedWordsType type, std::string_view source, std::string& bannedWord) const;
    BannedWordsCheckResult IsContained_BannedWord(
        LangType language, BannedWordsType type, std::string_view source, std::string& bannedWord) const;
    // Letters and digits only; single parts of Korean letters are the wrong "words".
    static BannedWordsCheckResult IsContained_SpecialWord(std::string_view source);

    // The text with asterisks in place of banned words.
    std::string MakeFilteredText_All(BannedWordsType type, std::string_view source) const;
    std::string MakeFilteredText(LangType language, BannedWordsType type, std::string_view source) const;

    // Mails of the game itself are shown as they are.
    static bool IsIgnored_BannedWord_ForMail(std::string_view sender);
    static bool IsIgnored_BannedWord_ForMail(MailType type);

private:
    struct BannedWordsDef {
        BannedWordsCheckType checkType{};
        std::vector<std::u16string> bannedWords;    // in the order of the file, which decides what is found first
        std::unordered_set<std::u16string> wordSet;
        std::vector<std::u16string> frontWildBannedWords, rearWildBannedWords, bothSideWildBannedWords;

        bool Contains(const std::u16string& word, std::string& found) const;
    };

    BannedWordsManager() { Init(); }
    static BannedWordsDef LoadFromAsset(LangType language, BannedWordsCheckType checkType);
    const BannedWordsDef& GetList(LangType language) const { return language == LangType::KOR ? _korean : _english; }

    BannedWordsDef _english, _korean;    // English serves all other languages
};
