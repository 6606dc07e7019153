/*
 * Builds texts, colours and sprite names for screens out of settings, databases and translation
 * keys. Sockets and hot times each have one table with a search function beside it, and the public
 * functions read their answer from the row found. Elsewhere an enum's number is often turned into
 * an index and checked against the table's size, with an empty or general text for what lies
 * outside.
 */
#include "View/Util/DisplayTexts.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Common/NameTables.h"

#include <algorithm>
#include <cmath>

// ---- Gains and losses ----

static std::string_view ColorOf(float delta) { return delta < 0 ? "[ff0000]" : "[00ff00]"; }

std::string UiUtil::MakeCompString(int delta)
{
    if (delta == 0)
        return "";
    // Widened to 64 bits before abs, since the lowest int has no positive counterpart in an int. A
    // delta of -5 gives [ff0000]▼5.
    return std::string(ColorOf(float(delta))) + (delta < 0 ? "▼" : "▲") + std::to_string(std::abs(int64_t(delta)));
}

std::string UiUtil::MakeCompString(float delta)
{
    // NaN is not equal to 0 and has no integer value for the conversion below, so it needs its own
    // test.
    if (delta == 0 || std::isnan(delta))
        return "";
    // Rounded to a whole number: -2.6 gives [ff0000]▼3, and 0.4 gives [00ff00]▲ without a number.
    const auto shown = int64_t(std::round(std::abs(delta)));
    const std::string_view arrow = delta < 0 && shown > 0 ? "▼" : "▲";
    return std::string(ColorOf(delta)).append(arrow) + (shown > 0 ? std::to_string(shown) : "");
}

std::string UiUtil::MakeCompString(float delta, int decimalDigits)
{
    if (delta == 0 || std::isnan(delta))
        return "";
    return std::string(ColorOf(delta)) + (delta < 0 ? "▼" : "▲") + FormatNumber(delta, "F" + std::to_string(decimalDigits));
}

// ---- Heroes ----

std::string UiUtil::GetHeroNameWithGrade(ICharacter& hero)
{
    const std::string& name = CharacterDB::Get().GetDef(hero.charId).Name();
    // The grade is limited by the size of promotePhase but used in promoteDiamondCount, which must
    // therefore be at least as long. A negative grade counts as 0.
    const int diamonds =
        HeroPromote::promoteDiamondCount[std::clamp(hero.grade, 0, int(std::size(HeroPromote::promotePhase)) - 1)];
    return diamonds == 0 ? name : name + " + " + std::to_string(diamonds);
}

std::string UiUtil::GetGradeString(int birthGrade) { return BirthGradeFilterS::GetTypeString(BirthGrade(birthGrade)); }

Color UiUtil::GetBirthGradeColor(int birthGrade) { return EntryOrFirst(ViewSettings::Get().inven.birthGradeColors, birthGrade); }

// ---- Sockets and slots ----

static const struct {
    // A type counts as a socket for IsJewelSlot if it has a row here, so a new kind of hole needs
    // one. The colour is a pointer to a member and is read from the settings at the time of the
    // call.
    ItemOptType type;
    Color ViewSettings::Inven::*color;    // none: white
} sockets[] = {{ItemOptType::RandHole, nullptr}, {ItemOptType::ColorHole, nullptr},
    {ItemOptType::RedHole, &ViewSettings::Inven::redJewelSlotColor},
    {ItemOptType::YellowHole, &ViewSettings::Inven::yellowJewelSlotColor},
    {ItemOptType::BlueHole, &ViewSettings::Inven::blueJewelSlotColor},
    {ItemOptType::WhiteHole, &ViewSettings::Inven::whiteJewelSlotColor},
    {ItemOptType::GreenHole, &ViewSettings::Inven::greenJewelSlotColor},
    {ItemOptType::PurpleHole, &ViewSettings::Inven::purpleJewelSlotColor},
    {ItemOptType::SkyBlueHole, &ViewSettings::Inven::skyBlueJewelSlotColor},
    {ItemOptType::OrangeHole, &ViewSettings::Inven::orangeJewelSlotColor}};

static const auto* FindSocket(ItemOptType type)
{
    const auto* found = std::ranges::find(sockets, type, [](const auto& socket) { return socket.type; });
    return found == std::end(sockets) ? nullptr : found;
}

bool UiUtil::IsJewelSlot(ItemOptType type) { return FindSocket(type); }

std::string_view UiUtil::GetJewelSlotSpriteName(ItemOptType type, bool on)
{
    QvDebug::Assert(IsJewelSlot(type), "No socket: " + EnumName(type));
    if (type == ItemOptType::ColorHole)
        return on ? "Forge_Enchant_3_On" : "Forge_Enchant_3_Off";
    return on ? "Forge_Enchant_On" : "Forge_Enchant_Off";
}

Color UiUtil::GetJewelSlotSpriteColor(ItemOptType type)
{
    const auto* socket = FindSocket(type);
    QvDebug::Assert(socket, "No socket: " + EnumName(type));
    return socket && socket->color ? ViewSettings::Get().inven.*socket->color : Color();
}

std::string_view UiUtil::GetEmptyItemWearFrameSpriteName(ItemWearType type)
{
    static constexpr std::string_view names[] = {"Empty_Helmet_Icn", "Empty_Armor_Icn", "Empty_hand_Icn", "Empty_Shoes_Icn",
        "Empty_Weapon_Icn", "Empty_Necklace_Icn", "Empty_Ring_Icn", "Empty_Costume_Icn"};
    // Helmet gives 0, and the names have to follow the order of ItemWearType from there. A type
    // before Helmet or past the eighth name gives an empty name.
    const int slot = int(type) - int(ItemWearType::Helmet);
    return slot >= 0 && slot < int(std::size(names)) ? names[slot] : "";
}

// ---- Nations. One is called otherwise in one region. ----

static constexpr int taiwan_id = 162;
static bool IsRenamed(int nationCode)
{
    // Both the code and the region must match: in another region 162 keeps its own number as flag
    // and its name from the database.
    return nationCode == taiwan_id && FrontInfo::activeServerRegion() == int(ServerRegion::CN);
}

std::string UiUtil::GetNationFlagName(int nationCode) { return IsRenamed(nationCode) ? "37" : std::to_string(nationCode); }

std::string UiUtil::GetNationName(int nationCode)
{
    return IsRenamed(nationCode) ? "Chinese Taipei" : LeagueNationDB::Get().GetDef(nationCode).name;
}

void UiUtil::DisplayGWarTime(std::span<const Ref<UILabel>> guildwarTimeText)
{
    // Slots count from 1, so three labels get the times of 1, 2 and 3.
    for (int slot = 1; const Ref<UILabel>& label : guildwarTimeText)
        label->SetText(DateUtil::GetGuildBattleFieldTime(slot++));
}

// ---- Hot times ----

static const struct {
    std::string_view icon, title, desc;
} hotTimes[] = {    // by HotTimeType, from StageGoldUp
    {"Event_GoldUp", "핫타임버프_제목_스테이지_골드", "핫타임버프_설명_스테이지_골드"},
    {"Event_HeroExpUp", "핫타임버프_제목_스테이지_용병경험치", "핫타임버프_설명_스테이지_용병경험치"},
    {"Event_StoneUp", "핫타임버프_제목_스테이지_용병조각", "핫타임버프_설명_스테이지_용병조각"},
    {"Event_ItemUp", "핫타임버프_제목_스테이지_아이템", "핫타임버프_설명_스테이지_아이템"},
    {"Event_StaminaDown", "핫타임버프_제목_스테이지_행동력감소", "핫타임버프_설명_스테이지_행동력감소"}};

static const auto* FindHotTime(HotTimeType type)
{
    // StageGoldUp gives 0 and StageStaminaDown 4, the last row. None gives -1, and
    // StageSpecialStaminaDown and those after it lie past the end; they get null, and with it the
    // general icon and title and no description.
    const int index = int(type) - int(HotTimeType::StageGoldUp);
    return index >= 0 && index < int(std::size(hotTimes)) ? &hotTimes[index] : nullptr;
}

std::string_view UiUtil::GetHotTimeEventIcon(HotTimeType type)
{
    const auto* hotTime = FindHotTime(type);
    return hotTime ? hotTime->icon : "Event_HotTime";
}

std::string UiUtil::GetHotTimeEventTitle(HotTimeType type)
{
    const auto* hotTime = FindHotTime(type);
    return Tr(hotTime ? hotTime->title : "핫타임_공통");
}

std::string UiUtil::GetHotTimeEventDesc(const HotTime& hotTime)
{
    const auto* found = FindHotTime(HotTimeType(hotTime.hotTimeType));
    return found ? Tr(found->desc, hotTime.value) : "";
}

std::string UiUtil::GetStringRecvtime(int64_t date)
{
    // Both times are local, so today means the calendar day, not the last 24 hours: what was
    // received at 23:50 and is seen at 0:10 is already told as time ago.
    const DateTime received = ClockManager::TimestampToLocalDateTime(date),
                   now = ClockManager::TimestampToLocalDateTime(ClockManager::serverTime());
    return received.GetDate() == now.GetDate() ? DateUtil::FormatTime_HMMSS(received) : DateUtil::TimeAgoToString(now - received);
}

// ---- Buildings of the home ----

std::string UiUtil::GetBuildingName(BuildingType type)
{
    static constexpr std::string_view names[] = {"", "영주성", "병영", "대장간", "왕립_학술원", "여관"};
    // The empty first name takes the place of 0, so that the type's number is the index: 2 gives
    // 병영.
    const bool isKnown = int(type) > 0 && int(type) < int(std::size(names));
    return isKnown ? Tr(names[int(type)]) : "";
}

std::string UiUtil::GetBuildingEffectString(BuildingEffectType effectType, int effectVal)
{
    static constexpr std::string_view keys[] = {"", "건물버프_공격력", "건물버프_방어력", "건물버프_생명력", "건물버프_골드"};
    // A value below 1 counts as no effect, even for a known type. Type 4 with value 10 puts 10
    // into the text of 건물버프_골드.
    const bool hasEffect = effectVal >= 1 && int(effectType) > 0 && int(effectType) < int(std::size(keys));
    return hasEffect ? Tr(keys[int(effectType)], effectVal) : Tr("건물버프_없음");
}
