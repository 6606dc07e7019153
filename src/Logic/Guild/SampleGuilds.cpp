/*
 * Builds the guilds, members and names of a game without a server from one small table. What the
 * table lacks is worked out from a guild's row and a member's place, so a guild looks much the
 * same at each visit without being stored. A player's number is his guild's id times 100 plus his
 * place, which lets the functions get from a player to his guild by division alone. Searches,
 * visits and settings all read the same rows, and the profiles of the members come from
 * OfflineOpponents under these numbers.
 */
#include "Logic/Guild/SampleGuilds.h"

#include "DB/I18N.h"
#include "DB/TowerDB.h"
#include "Framework/Text/Format.h"
#include "Framework/Text/QvUtilText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>
#include <cctype>

// ---- Which there are ----

static constexpr struct {
    // Empty in the row of the starting guild alone: GetGuildName then takes a translated name.
    std::string_view name;
    int joinType, tendency, members, lv, lvLimit;
} guilds[] = {{"Ironbough", GuildJoinType::OPEN, GuildTendencyType::WAR, 13, 6, 4},
    {"Saltmarsh Wardens", GuildJoinType::OPEN, GuildTendencyType::FRIENDSHIP, 9, 4, 0},
    {"The Lantern Keepers", GuildJoinType::CONFIRM, GuildTendencyType::EXPLORATION, 15, 8, 9},
    {"Stormcrest", GuildJoinType::CLOSED, GuildTendencyType::WAR, 16, 9, 19},
    {"Hollow Oak", GuildJoinType::OPEN, GuildTendencyType::EXPLORATION, 6, 2, 0},
    {"Kestrel Company", GuildJoinType::CONFIRM, GuildTendencyType::WAR, 11, 5, 14},
    {"Moonwell", GuildJoinType::OPEN, GuildTendencyType::FRIENDSHIP, 14, 7, 9},
    {"Amberforge", GuildJoinType::CONFIRM, GuildTendencyType::FRIENDSHIP, 8, 3, 4},
    {"Wayfarers", GuildJoinType::OPEN, GuildTendencyType::EXPLORATION, 12, 5, 0},
    {"Redthorn", GuildJoinType::OPEN, GuildTendencyType::WAR, 4, 1, 0},
    {"Frosthold", GuildJoinType::CLOSED, GuildTendencyType::FRIENDSHIP, 10, 6, 24},
    {"", GuildJoinType::OPEN, GuildTendencyType::FRIENDSHIP, 9, 0, 0}};    // where the player began
// Each guild owns 100 player numbers: guild 2003 has 200300 to 200399. maxMembers must stay below
// that, or members would run into the numbers of the next guild.
static constexpr int maxMembers = 50, firstId = 2000, numbersOfGuild = 100;

// The last row is the starting guild and gets startId; the others count up from firstId, here 2000
// to 2010. A new row in the middle shifts the ids of those after it, and one behind the last would
// become the starting guild.
static int64_t GetId(int index) { return index + 1 == int(std::size(guilds)) ? SampleGuilds::startId : firstId + index; }

// -1: none of them.
static int FindIndex(int64_t id)
{
    for (int i = 0; i < int(std::size(guilds)); i++)
        if (GetId(i) == id)
            return i;
    return -1;
}

static std::string GetGuildName(int index)
{
    // The index must be that of a row: the -1 of FindIndex has to be caught before.
    return guilds[index].name.empty() ? Tr("견본왕국_이름") : std::string(guilds[index].name);
}

// ---- Members ----

static int64_t GetLeader(int64_t guildId)
{
    // Place 0 of the starting guild is kept free, so its leader has number 100001, while guild
    // 2003 is led by 200300.
    return guildId * numbersOfGuild + (guildId == SampleGuilds::startId ? 1 : 0);    // the player was the first there
}

// Who he is, all lists know: here stands what he is in his guild.
static std::shared_ptr<GuildMember> MakeMember(int64_t guildId, int place)
{
    const int64_t uid = guildId * numbersOfGuild + place;
    // Not random: the same guild and place give the same greeting and contents every time.
    const size_t dice = size_t(guildId) * 5 + size_t(place) * 7;
    const auto member = std::make_shared<GuildMember>();
    const ArenaEnemy player = OfflineOpponents::Get(uid);
    member->uid = uid;
    member->name = player.name;
    member->lv = player.lv;
    member->party = player.party;
    member->portrait = player.portrait;
    member->rank = place + 1;    // who came later has done less
    // Place 0 leads and places 1 and 2 are elders. Members of the starting guild begin at place 1,
    // so none of them becomes leader here; Visit makes up for that.
    member->job = place == 0 ? GuildJobType::LEADER : place <= 2 ? GuildJobType::ELDER : GuildJobType::NORMAL;
    // Falls one step for every two places, but not below KNIGHT: places 0 and 1 get COUNT, places
    // 2 and 3 one less.
    member->nobility = std::max<int>(GuildNobilityType::KNIGHT, GuildNobilityType::COUNT - place / 2);
    member->pnt = 90 - place * 5;
    // The gap grows with the square of the place: place 0 was there just now, place 3 was there 9
    // * 40 minutes, or 6 hours, ago.
    member->modifiedTime = ClockManager::serverTime() - int64_t(place * place) * 40 * DateUtil::MinuteInMillisec;
    member->intro = Tr("견본왕국_인사" + std::to_string(dice % 4 + 1));
    member->contents = {std::max(0, 9 - place), int(dice % 4), std::max(0, 12 - place * 2), int(dice % 6)};
    return member;
}

// Appends `count` members from the leader's place on, so guild.id must be set before. With 9
// members the starting guild gets places 1 to 9, any other guild 0 to 8.
void SampleGuilds::AddMembers(GuildStatus& guild, int count)
{
    const int first = int(GetLeader(guild.id) % numbersOfGuild);
    for (int place = first; place < first + count; place++)
        guild.members.push_back(MakeMember(guild.id, place));
}

// ---- Guilds ----

static void FillBase(GuildStatueBase& guild, int index)
{
    const auto& sample = guilds[index];
    guild.id = GetId(index);
    guild.name = GetGuildName(index);
    // Days stay within 1 to 28, so the date exists in every month. Row 5 gives 8 June: 5 % 12 + 1
    // = 6 and 35 % 28 + 1 = 8.
    guild.createTime = DateTime::Of(2025, index % 12 + 1, index * 7 % 28 + 1).GetMilliseconds();
    guild.badgeUnits = {index % 8 + 1, 1000 + index * 3 % 10, index * 5 % 12, (index * 7 + 4) % 12};
    // Levels in the table may go beyond the highest league, so SS is the cap.
    guild.league = std::min<int>(sample.lv, GuildLeagueType::SS);
    guild.lv = sample.lv;
    guild.nationId = index + 1;
    guild.gwarTime = index % 3 + 1;
    guild.gwarTier = index % 5 + 1;
    guild.leagueRank = index + 1;
}

static bool ContainsName(std::string_view name, std::string_view part)
{
    // std::tolower takes no negative values other than EOF, and the bytes of UTF-8 text can be
    // negative as char.
    const auto isSame = [](char a, char b) { return std::tolower((unsigned char)(a)) == std::tolower((unsigned char)(b)); };
    // A search for nothing also returns an empty range, so an empty part has to be let through
    // separately.
    return !std::ranges::search(name, part, isSame).empty() || part.empty();
}

// Goes through the table in order and keeps the rows that pass all three filters. The name is
// compared in its translated form, as the player sees it.
std::vector<GuildIntroStatus> SampleGuilds::Find(const std::string& name, int joinType, int tendency)
{
    std::vector<GuildIntroStatus> found;
    for (int i = 0; i < int(std::size(guilds)); i++) {
        const auto& sample = guilds[i];
        if ((joinType && joinType != sample.joinType) || (tendency && tendency != sample.tendency)
            || !ContainsName(GetGuildName(i), name))
            continue;
        GuildIntroStatus& guild = found.emplace_back();
        FillBase(guild, i);
        guild.intro = Tr("견본왕국_소개" + std::to_string(sample.tendency));
        guild.leader = OfflineOpponents::GetName(GetLeader(guild.id));
        guild.member = {.cur = sample.members, .max = maxMembers};
        guild.joinType = sample.joinType;
        guild.tendency = sample.tendency;
        guild.lvLimit = sample.lvLimit;
    }
    return found;
}

// Builds a new guild at every call, so changes made to one result don't show in the next. An
// unknown id gives null.
std::shared_ptr<GuildStatus> SampleGuilds::Visit(int64_t id)
{
    const int index = FindIndex(id);
    if (index < 0)
        return nullptr;
    const auto guild = std::make_shared<GuildStatus>();
    FillBase(*guild, index);
    guild->notice = Tr("견본왕국_공지");
    guild->size = maxMembers;
    guild->exp = 150 + index * 40;
    guild->attentionCnt = 4;
    for (int type = GuildTowerType::Growth; type <= GuildTowerType::War; type++) {
        // A tower's level is the guild's minus the number of the tower's type, but at least 1: in
        // a guild of level 6, type 2 stands at 4.
        const TowerDef& tower = TowerDB::Get().GetTowerDefByLevel(type, std::max(1, guilds[index].lv - type));
        guild->towers.push_back({type, tower.id, tower.needProgress * type / 5});
    }
    AddMembers(*guild, guilds[index].members);
    guild->members.front()->job = GuildJobType::LEADER;
    // Needs three members at least; the smallest guild in the table has 4. The raid's ranking is
    // the same three in reverse.
    for (size_t place = 0; place < 3; place++) {
        guild->gwarRanker.push_back(guild->members[place]->name);
        guild->raidRanker.push_back(guild->members[2 - place]->name);
    }
    return guild;
}

// 144 numbers in a row give different names.
static std::string MakeName(int64_t number)
{
    static constexpr std::string_view colours[] = {
        "Amber", "Black", "Bronze", "Crimson", "Emerald", "Golden", "Grey", "Iron", "Ivory", "Scarlet", "Winter", "Wild"};
    static constexpr std::string_view signs[] = {
        "Anvils", "Banners", "Foxes", "Lances", "Lanterns", "Oaks", "Owls", "Ravens", "Riders", "Shields", "Stags", "Wolves"};
    const size_t place = size_t(number), count = std::size(colours);
    // The first word changes with every number, the second moves on by one after each round of 12.
    // So 0 is "Amber Anvils", 1 is "Black Oaks" and 12 is "Amber Banners".
    return Format("{0} {1}", colours[place % count], signs[(place / count + place % count * 5) % std::size(signs)]);
}

std::string SampleGuilds::GetName(int64_t playerNo)
{
    // Dropping the last two digits leaves the guild: 200307 leads to 2003, "Stormcrest". A number
    // outside the table's guilds gets a made-up name instead.
    const int index = FindIndex(playerNo / numbersOfGuild);
    return index < 0 ? MakeName(playerNo) : GetGuildName(index);
}

bool SampleGuilds::IsOldMember(int64_t guildId, int64_t playerNo) { return playerNo / numbersOfGuild == guildId; }

bool SampleGuilds::IsLeader(int64_t playerNo)
{
    const int64_t guildId = playerNo / numbersOfGuild;
    return FindIndex(guildId) >= 0 && GetLeader(guildId) == playerNo;
}

bool SampleGuilds::IsNameTaken(const std::string& name)
{
    // MakeName repeats after 12 * 12 numbers, so these cover every name it can give.
    constexpr int strangers = 144;
    const auto isSame = [&](const std::string& other) { return TextUtil::IsSameName(name, other); };
    for (int i = 0; i < int(std::size(guilds)); i++)
        if (isSame(GetGuildName(i)))
            return true;
    for (int i = 0; i < strangers; i++)
        if (isSame(MakeName(i)))
            return true;
    return false;
}

GuildSettingStatus SampleGuilds::GetSettings(int64_t id)
{
    // An unknown id falls back to the first row, as FindIndex returns -1.
    const auto& sample = guilds[std::max(0, FindIndex(id))];
    return {.intro = Tr("견본왕국_소개" + std::to_string(sample.tendency)),
        .joinType = sample.joinType,
        .tendency = sample.tendency,
        .lvLimit = sample.lvLimit};
}
