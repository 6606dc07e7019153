/*
 * Turns the numbers of the guild data into texts, sprite names and sheet ids, and works out the
 * rules for towers, lending, attention and siege weapons. It keeps no state: the functions read
 * the current guild, heroes and items through the ports and the limits from the DB tables at each
 * call. The number-to-name functions go through NameOf and differ in what they give for an unknown
 * number. The tower rules build on GetTowerLevel, which in turn reads the guild's status.
 */
#include "Logic/Guild/GuildUtil.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/NpcDB.h"
#include "DB/SiegeItemDB.h"
#include "DB/TowerDB.h"
#include "Entity/Character.h"
#include "Entity/Guild.h"
#include "Entity/GuildTraining.h"
#include "Framework/Text/QvUtilText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"

#include <algorithm>
#include <span>

// The name with that number. The first one has number 1.
static std::string_view NameOf(std::span<const std::string_view> names, int number, std::string_view otherwise)
{
    // The size is cast to int so that a negative number is compared as negative and ends in the
    // fallback, as 0 does.
    return number >= 1 && number <= int(names.size()) ? names[number - 1] : otherwise;
}

std::string GuildUtil::GetStringJoinType(int joinType)
{
    static constexpr std::string_view names[] = {"자동가입", "요청수락", "비공개"};
    return Tr(NameOf(names, joinType, "에러"));
}

std::string GuildUtil::GetStringTendencyType(int tendencyType)
{
    static constexpr std::string_view names[] = {"전쟁성향", "친목성향", "탐험성향"};
    // An unknown tendency is shown as the first one, not as an error as with the join type.
    return Tr(NameOf(names, tendencyType, "전쟁성향"));
}

std::string GuildUtil::GetStringLeague(int league)
{
    static constexpr std::string_view names[] = {"C1", "C2", "C3", "B1", "B2", "B3", "A1", "A2", "A3", "SS"};
    // Leagues count from 0, unlike the other lists, hence the + 1: league 7 becomes number 8,
    // which is A2. These names are shown as they are, without translation.
    const std::string_view name = NameOf(names, league + 1, {});
    return name.empty() ? Tr("에러") : std::string(name);
}

std::string GuildUtil::GetStringJob(int job)
{
    static constexpr std::string_view names[] = {"연맹원", "장로", "길드장"};
    const std::string_view name = NameOf(names, job, {});
    return name.empty() ? "Error" : Tr(name);
}

std::string GuildUtil::GetStringNobility(int nobility)
{
    static constexpr std::string_view names[] = {"작위_기사", "작위_준남작", "작위_남작", "작위_자작", "작위_백작", "작위_후작",
        "작위_공작", "작위_대공", "작위_총독", "작위_제후"};
    const std::string_view name = NameOf(names, nobility, {});
    return name.empty() ? "Error" : Tr(name);
}

std::string GuildUtil::GetStringFoundationDate(int64_t date)
{
    const DateTime day = ClockManager::TimestampToLocalDateTime(date);
    return Format("{0:0000}.{1:00}.{2:00}", day.GetYear(), day.GetMonth(), day.GetDay());
}

std::string GuildUtil::GetStringModifiedTime(int64_t date)
{
    // Each step holds for spans below its limit, so they must stay in rising order. A month is 30
    // days and a year 365, so 362 days still read as 12 months.
    constexpr int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
    static constexpr struct {
        int64_t below, unit;
        std::string_view text;
    } steps[] = {
        {10 * minute, minute, "[접속시간]방금"},
        {hour, minute, "{0} 분전"},
        {day, hour, "{0} 시간전"},
        {30 * day, day, "{0} 일전"},
        {365 * day, 30 * day, "[접속시간]{0}_달전"},
        {std::numeric_limits<int64_t>::max(), 365 * day, "[접속시간]{0}_년전"},
    };
    const int64_t span = ClockManager::serverTime() - date;
    // The last limit is the largest number there is, so a step is found. 95 minutes miss the first
    // two and stop at the day step, where the division by an hour gives 1. A date ahead of the
    // clock has a negative span and falls into the first step.
    const auto& step = *std::ranges::find_if(steps, [&](const auto& each) { return span < each.below; });
    return Tr(step.text, span / step.unit);
}

std::string GuildUtil::GetTrainingHelpSendCount()
{
    return Format(
        "{0}/{1}", IGuildManager::Get().GetTrainingCenterInfo().helpSendCount, MiscDB::Get().trainingCenterSendHelpLimitCount());
}

std::string GuildUtil::GetTrainingHelpRecvCount()
{
    return Format("{0}/{1}", IGuildManager::Get().GetTrainingCenterInfo().helpReceiveCount,
        MiscDB::Get().trainingCenterReceiveHelpLimitCount());
}

// ---- Towers ----

std::string GuildUtil::GetGuildTowerName(int towerType)
{
    static constexpr std::string_view names[] = {"성장의_탑", "기술의_탑", "행운의_탑", "전쟁의_탑"};
    const std::string_view name = NameOf(names, towerType, {});
    return name.empty() ? "Error" : Tr(name);
}

std::string GuildUtil::GetTowerEffectDesc(int towerType, int lv)
{
    static constexpr std::string_view names[] = {
        "성장의 탑_효과_{0}", "기술의 탑_효과_{0}", "행운의 탑_효과_{0}", "전쟁의 탑_효과_{0}"};
    const std::string_view name = NameOf(names, towerType, {});
    // The level goes into the key before the translation is looked up: type 2 with level 3 asks
    // for "기술의 탑_효과_3".
    return name.empty() ? std::string() : Tr<QuestLocalDB>(Format(name, lv));
}

std::string GuildUtil::GetTowerSpriteName(int towerType)
{
    static constexpr std::string_view names[] = {"GrowTop_1", "SkillTop_1", "LuckyTop_1", "WarTop_1"};
    return std::string(NameOf(names, towerType, {}));
}

int GuildUtil::GetTowerLevel(int towerType)
{
    const auto& towers = IGuildManager::Get().status().towers;
    const auto tower = std::ranges::find(towers, towerType, &GuildTower::type);
    // A tower that the guild's status does not list counts as level 0.
    return tower == towers.end() ? 0 : GetTowerLevelBySheetID(towerType, tower->sheetId);
}

// Gives the guild level that the tower still waits for, or 0 if the guild is far enough. Without a
// row for the tower it gives 1, which CanDonateForTower takes as a no.
int GuildUtil::GetGuildLevelForTower(int towerType)
{
    const TowerDef* def = TowerDB::Get().FindDef(GetTowerSheetID(towerType, GetTowerLevel(towerType)));
    if (!def)
        return 1;
    // The guild's lv counts from 0, so lv 3 is level 4: a tower that needs 5 returns 5, one that
    // needs 4 returns 0.
    return IGuildManager::Get().status().lv + 1 < def->needKDLv ? def->needKDLv : 0;
}

bool GuildUtil::CanDonateForTower(int towerType)
{
    return GetTowerLevel(towerType) < MiscDB::Get().towerLevelMax() && GetGuildLevelForTower(towerType) == 0;
}

int GuildUtil::GetGrowthSlotCount()
{
    const int level = GetTowerLevel(GuildTowerType::Growth);
    // Each entry is the tower level that opens one more slot: with 1, 3 and 6 a tower of level 4
    // gives 2 slots. The test for level 0 keeps an entry of 0 from opening a slot without a tower.
    return level < 1
        ? 0
        : int(std::ranges::count_if(MiscDB::Get().towerLevelByTrainingSlotCount(), [&](int needed) { return needed <= level; }));
}

int GuildUtil::GetRentVarSum(const CharacterDef& charDef, int charLv)
{
    MiscDB& rules = MiscDB::Get();
    // Grades count from 1, the table from 0. A rarity or grade outside its table throws, because
    // of at(). The level adds a whole point for every ten: 28 gives 2, 29 gives 3.
    return rules.rentCharacterRarityPnts().at(size_t(charDef.rarity))
        + rules.rentCharacterGradePnts().at(size_t(charDef.birthGrade - 1)) + (charLv + 1) / 10;
}

GuildUtil::LendIncome GuildUtil::GetLendIncome(const RentCharacter& slot)
{
    // An empty slot, a hero who is no longer there or a cost table that is too short earns
    // nothing.
    const auto hero = slot.charNo > 0 ? ICharacterManager::Get().FindCharacter(slot.charNo) : nullptr;
    const std::vector<float>& costs = MiscDB::Get().rentCharacterCosts();
    if (!hero || costs.size() < 3)
        return {};
    // Only full hours pay, and a rent time ahead of the clock counts as none.
    const int64_t hours = std::max<int64_t>(0, ClockManager::serverTime() - slot.rentTime) / DateUtil::HourInMillisec;
    const int points = GetRentVarSum(*hero->charDefCache(), hero->lv);
    // The first two costs lose their fraction, the third keeps it. With costs 100, 10 and 0.5, a
    // hero of 20 points lent for 3 hours 50 minutes and rented twice earns 100 * 20 * 3 = 6000 for
    // the time and 20 * 5 * 2 = 200 for the rents.
    const float forEach = float(int(costs[1])) * costs[2];
    return {int64_t(int(costs[0]) * points) * hours, int64_t(float(points) * forEach * float(slot.rentCnt))};
}

bool GuildUtil::CanUseAttentionContent()
{
    IGuildManager& guild = IGuildManager::Get();
    // Whoever joined today is kept out only if he has an earlier attention day on record and has
    // not attended today. With lastAttentionDayNo at 0, as BeginOfflineDay leaves it, the day of
    // joining does not matter.
    return !guild.IsJoinToday() || guild.HasAttendedToday() || guild.own().lastAttentionDayNo == 0;
}

// ---- Siege weapons ----

int GuildUtil::GetSiegeSheetID_Catapult(int techTowerLevel) { return 801001 + std::clamp((techTowerLevel + 1) / 2, 0, 5); }
// The two weapons improve in turn, the catapult at odd levels and the wall at even ones. Level 3
// gives catapult step 2 and wall step 1. Both end at step 5, the catapult from level 9, the wall
// from level 10.
int GuildUtil::GetSiegeSheetID_Wall(int techTowerLevel) { return 802001 + std::clamp(techTowerLevel / 2, 0, 5); }

static bool CanCraft(int siegeId)
{
    const SiegeItemDef* def = SiegeItemDB::Get().FindDef(siegeId);
    if (!def || !NpcDB::Get().FindDef(def->craftId))
        return false;
    // A weapon that lists no materials counts as craftable.
    return std::ranges::all_of(def->mtrlInfos, [](const SiegeItemMtrlInfo& material) {
        return IItemManager::Get().GetStackItemQuantity(material.itemId) >= material.cnt;
    });
}
bool GuildUtil::HasRedMark_Catapult(int techTowerLevel) { return CanCraft(GetSiegeSheetID_Catapult(techTowerLevel)); }
bool GuildUtil::HasRedMark_Wall(int techTowerLevel) { return CanCraft(GetSiegeSheetID_Wall(techTowerLevel)); }

// ---- Members ----

void GuildUtil::GuildMemberSort(std::vector<std::shared_ptr<GuildMember>>& list, int sortType, bool ascending)
{
    // Name is not handled here because it compares texts. An unknown sort type gives everybody 0,
    // and the stable sort then leaves the members in their order.
    const auto key = [&](const GuildMember& member) -> int64_t {
        switch (sortType) {
        case Rank: return member.rank;
        case Level: return member.lv;
        case Job: return member.job;
        case ModifiedTime: return member.modifiedTime;
        case AccumPnt: return member.GetAccumPnt();
        default: return 0;
        }
    };
    std::ranges::stable_sort(list, [&](const auto& left, const auto& right) {
        // Empty entries go to the end in either direction, and two of them count as equal, as the
        // sort demands.
        if (!left || !right)
            return left && !right;
        // Descending swaps the two sides instead of reversing the result, so members with equal
        // keys keep their order and the empty entries stay last.
        const GuildMember &a = ascending ? *left : *right, &b = ascending ? *right : *left;
        return sortType == Name ? TextUtil::CompareNames(a.name, b.name) < 0 : key(a) < key(b);
    });
}

NetErrorResult GuildUtil::GuildTrainingServerError(int errorCode)
{
    // The texts follow the codes without a gap, so their order must not change: 111401 is the
    // first, 111407 the seventh, 111410 the last.
    constexpr int first = 111401;
    static constexpr std::string_view texts[] = {"용병 훈련소 등록 용병 없음", "훈련소 슬롯 사용 레벨 제한",
        "훈련소 슬롯 비어 있지 않음", "훈련소에서 해당 용병이 이미 훈련중",
        "훈련소 이용중인 길드원의 player_ID 에 대한 정보  없음", "훈련소 길드 멤버 리스트 없음",
        "훈련소 도움 주기 제한 횟수 초과", "훈련소 도웁 받기 제한 횟수 초과", "훈련소 도움 받을 캐릭터가 동일하지 않음",
        "훈련소 도움 받은 리스트 없음"};
    const std::string_view text = NameOf(texts, errorCode - first + 1, {});
    // Any other code shows nothing and returns None. Discard is returned only after the message
    // box has been asked for.
    if (text.empty())
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.text = Tr(text)});
    return NetErrorResult::Discard;
}
