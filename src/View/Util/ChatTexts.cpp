/*
 * Turns a Chat into two label strings, the speaker and the words, with colour tags in them.
 * GetChatColoredString picks a builder by chat.type; channels and tickers then branch on
 * tickerType, to a notice in the device's language, a translated message about a gained item or
 * hero, or the server's own text. Notices have one member per language, and FindLocalText chooses
 * it for both reading and writing.
 */
#include "View/Util/ChatTexts.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Option/DeviceConfig.h"
#include "View/Util/DisplayTexts.h"

#include <algorithm>

using UiUtil::ChatTexts;

static constexpr std::string_view white = "[FFFFFF]", yellow = "[FFFF88]", pink = "[FF88FF]", green = "[00FF00]";

// ToPlain is applied to the written part only, before the tags are put around it, so that the tags
// still work as markup; [-] closes the colour.
static std::string Colored(std::string_view color, std::string_view written)
{
    return std::string(color) + PlayerText::ToPlain(written) + "[-]";
}

// None for a language that notices don't know.
static std::string NoticeBody::*FindLocalText()
{
    static constexpr std::string NoticeBody::*texts[] = {&NoticeBody::ENG, &NoticeBody::KOR, &NoticeBody::JPN, &NoticeBody::SCN,
        &NoticeBody::TCN, &NoticeBody::SPA, &NoticeBody::GER, &NoticeBody::FRE, &NoticeBody::RUS, &NoticeBody::POR,
        &NoticeBody::VIE, &NoticeBody::THA, &NoticeBody::IND};    // by LangType
    // The number of the language is the index: 2 gives JPN, 13 or more gives null. A new language
    // has to stand at the place of its number.
    const int language = int(DeviceConfig::instance().Lang);
    return language >= 0 && language < int(std::size(texts)) ? texts[language] : nullptr;
}

std::string UiUtil::GetWrittenText(const std::string& text)
{
    return PlayerText::ToPlainLines(BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, text));
}

std::string UiUtil::GetLocalString(const NoticeBody& body)
{
    const auto text = FindLocalText();
    return text ? body.*text : std::string();
}

void UiUtil::SetLocalString(NoticeBody& body, std::string text)
{
    // For an unknown language the body stays as it is and the text is dropped.
    if (const auto local = FindLocalText())
        body.*local = std::move(text);
}

// ---- What somebody got ----

// How it was got, by the server's numbers. Some ways are not told.
static std::string GetLootingLocationText(int acquisition, bool isItem)
{
    // Both ends belong to a range: 3 lies in 2 to 3 and gives the quest text, 11015 the event
    // text. A number in no range, such as 6, gives an empty string, and BuildGetText then leaves
    // the place out.
    static constexpr struct {
        int first, last;
        std::string_view place;
    } ways[] = {{1, 1, "획득처_이벤트"}, {2, 3, "획득처_퀘스트"}, {4, 4, "획득처_상점구매"}, {101, 101, "획득처_캐릭터_진화"},
        {102, 102, "획득처_장비_제련"}, {103, 103, "획득처_조각_소환"}, {104, 104, "획득처_장비_제작"},
        {105, 105, "획득처_장비_합성"}, {201, 201, "획득처_일반_스테이지"}, {202, 202, "획득처_보스_스테이지"},
        {301, 301, "획득처_신규유저_출석"}, {302, 302, "획득처_복귀유저_출석"}, {303, 303, "획득처_일일_출석"},
        {11009, 11009, "획득처_첫충전_선물상자"}, {11010, 11011, "획득처_크리스탈_소비_이벤트"},
        {11012, 11012, "획득처_신규_영웅_뽑기"}, {11013, 11019, "획득처_이벤트"}};
    // Kept out of the table because its text depends on isItem.
    constexpr int summoned = 5;
    if (acquisition == summoned)
        return Tr(isItem ? "획득처_아이템_소환" : "획득처_영웅_소환");
    const auto way = std::ranges::find_if(ways, [&](const auto& w) { return acquisition >= w.first && acquisition <= w.last; });
    return way == std::end(ways) ? std::string() : Tr(way->place);
}

static std::string BuildGetText(
    std::string_view key, Color nameColor, std::string_view name, const FormatArg& rank, const std::string& place)
{
    // A message needs two translations: the plain key with three arguments, and the key with
    // 획득처에서_ in front, which takes the same three and then the colour and name of the place.
    const std::string color = QvUtil::ToRGBHex(nameColor);
    if (place.empty())
        return Tr(key, color, name, rank);
    const Color placeColor = ViewSettings::Get().captionTextColors.lootingLocationOnChat;
    return Tr(std::string("획득처에서_").append(key), color, name, rank, QvUtil::ToRGBHex(placeColor), place);
}

// Whatever this client does not know is told in the server's words.
static std::string BuildTickerText(const Chat& chat)
{
    // An id that the database lacks falls through to the last line. A hero's rarity is told one
    // higher than it is stored, so 4 reads as 5.
    if (chat.tickerType == TickerType::GetTool || chat.tickerType == TickerType::GetCostume)
        if (const ItemDef* item = ItemDB::Get().FindDef(chat.tickerTargetId))
            return BuildGetText("아이템_획득_알림", EntryOrFirst(ViewSettings::Get().inven.rarityNameColors, item->rarity),
                item->Name(), ItemRarityNames::GetTypeString(item->rarity), GetLootingLocationText(chat.acq, true));
    if (chat.tickerType == TickerType::GetCharacter)
        if (const CharacterDef* hero = CharacterDB::Get().FindDef(chat.tickerTargetId))
            return BuildGetText("용병_획득_알림", UiUtil::GetBirthGradeColor(int(hero->birthGrade)), hero->Name(),
                hero->rarity + 1, GetLootingLocationText(chat.acq, false));
    return Colored(white, chat.chat);
}

static std::string BuildNotice(const Chat& chat) { return chat.body ? UiUtil::GetLocalString(*chat.body) : std::string(); }

// ---- By kind ----

static ChatTexts ShowChannel(const Chat& chat, bool isMe)
{
    const bool isNotice = chat.tickerType == TickerType::Notice || chat.tickerType == TickerType::Event;
    return {Colored(isMe                   ? white
                    : chat.tickerType == 0 ? yellow
                                           : pink,
                chat.writer),
        isNotice ? BuildNotice(chat) : BuildTickerText(chat)};
}

static ChatTexts ShowWhisper(const Chat& chat, bool isMe)
{
    // The pink opened here is closed further down. One's own whisper ends it after the receiver,
    // as in [FF88FF](Bo)[-] @[FFFFFF]hi[-]; somebody else's lets it run on to the end, as in
    // [FF88FF](Bo) @hi[-].
    const std::string receiver = std::string(pink) + "(" + PlayerText::ToPlain(chat.receiver) + ")";
    return isMe ? ChatTexts{Colored(white, chat.writer), receiver + "[-] @" + Colored(white, chat.chat)}
                : ChatTexts{Colored(pink, chat.writer), receiver + " @" + PlayerText::ToPlain(chat.chat) + "[-]"};
}

static std::string BuildEvent(const Chat& chat)
{
    // Here tickerTargetId is an amount to be written as a number, not the id that BuildTickerText
    // looks up.
    return chat.tickerType == TickerType::Event
        ? Tr("크리스탈_획득_알림", Tr("크리스탈_부스터_이벤트_제목"), I18N::Number(chat.tickerTargetId))
        : Colored(white, chat.chat);
}

ChatTexts UiUtil::GetChatColoredString(const Chat& chat, bool isMe)
{
    const std::string_view ownOrGreen = isMe ? white : green;
    switch (ChatType(chat.type)) {
    case ChatType::Channel: return ShowChannel(chat, isMe);
    case ChatType::Group: return {Colored(ownOrGreen, chat.writer), Colored(ownOrGreen, chat.chat)};
    case ChatType::Whisper: return ShowWhisper(chat, isMe);
    case ChatType::Event: return {Colored(yellow, chat.writer), BuildEvent(chat)};
    case ChatType::Ticker:
        return {Colored(yellow, chat.writer), chat.tickerType == TickerType::Notice ? BuildNotice(chat) : BuildTickerText(chat)};
    default: return {Colored(white, chat.writer), Colored(white, chat.chat)};
    }
}
