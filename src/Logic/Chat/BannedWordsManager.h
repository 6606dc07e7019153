#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Registry.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

enum class MailType : int;

ENUM(BannedWordsType, int, Name, Chat)
ENUM(BannedWordsCheckType, int, Match /* whole words */, Like /* anywhere */)
enum class BannedWordsCheckResult { OK, BannedWordsFound, WrongCharactersFound, WrongWordsFound };

// The words that a language does not want to see, in lower case. "*tail", "head*" and "*mid*" stand for more than one word each.
struct BannedWordsDef {
    BannedWordsCheckType checkType{};
    std::set<std::u16string> bannedWords;
    std::vector<std::u16string> inFileOrder;    // the same words: where some overlap, the first one counts
    std::vector<std::u16string> frontWildBannedWords, rearWildBannedWords, bothSideWildBannedWords;
};

// Keeps names decent, and hides what players should not have written. English words count in every language.
class BannedWordsManager {
public:
    static BannedWordsManager& Get();
    static BannedWordsManager& Instance() { return Get(); }

    // Before a name is sent to the server. `bannedWord` is the word that was found.
    BannedWordsCheckResult IsContained_BannedWord_All(
        BannedWordsType type, std::string_view source, std::string& bannedWord) const;
    BannedWordsCheckResult IsContained_BannedWord(
        LangType language, BannedWordsType type, std::string_view source, std::string& bannedWord) const;
    static BannedWordsCheckResult IsContained_SpecialWord(std::string_view source);    // letters that no name may have

    // The text with stars for the words.
    std::string MakeFilteredText_All(BannedWordsType type, std::string_view source) const;
    std::string MakeFilteredText(LangType language, BannedWordsType type, std::string_view source) const;

    // What the game itself writes is shown as it is.
    static bool IsIgnored_BannedWord_ForMail(std::string_view sender);
    static bool IsIgnored_BannedWord_ForMail(MailType type);

    void Init();    // reads the words anew

private:
    const BannedWordsDef& GetDef(LangType language) const;

    std::map<LangType, BannedWordsDef> _bannedWords;    // all others use the English ones
};
