#include "Logic/Guild/SampleGuilds.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"

#include <algorithm>
#include <cctype>

// ---- Members ----

static constexpr std::string_view names[] = {"Maelis", "Torben", "Ilse", "Corvin", "Nadja", "Rook", "Sable", "Oskar", "Wren",
    "Ferris", "Liora", "Baldur", "Petra", "Anselm", "Juno", "Hedda"};
static constexpr int heroes[] = {220010, 110010, 120010, 130010, 210010, 230010, 120020, 130020, 220020, 140010, 230020};

static std::shared_ptr<GuildMember> MakeMember(const GuildStatus& guild)
{
    const int place = int(guild.members.size());                     // who came later has done less
    const size_t dice = size_t(guild.id) * 5 + size_t(place) * 7;    // no name twice
    const auto member = std::make_shared<GuildMember>();
    member->name = names[dice % std::size(names)];
    member->uid = guild.id * 100 + place;
    member->portrait = heroes[dice % std::size(heroes)];
    member->rank = place + 1;
    member->job = place == 0 ? GuildJobType::LEADER : place <= 2 ? GuildJobType::ELDER : GuildJobType::NORMAL;
    member->nobility = std::max<int>(GuildNobilityType::KNIGHT, GuildNobilityType::COUNT - place / 2);
    member->lv = std::max(8, 46 - place * 3);
    member->pnt = 90 - place * 7;
    member->modifiedTime = ClockManager::serverTime() - int64_t(place * place) * 40 * DateUtil::MinuteInMillisec;
    member->intro = Tr("견본왕국_인사" + std::to_string(dice % 4 + 1));
    for (size_t i = 0; i < 4; i++)
        member->party.push_back(
            {.charId = heroes[(dice + i * 3) % std::size(heroes)], .lv = member->lv, .power = 3000 - place * 150});
    member->contents = {std::max(0, 9 - place), int(dice % 4), std::max(0, 12 - place * 2), int(dice % 6)};
    return member;
}

void SampleGuilds::AddMembers(GuildStatus& guild, int count)
{
    for (int i = 0; i < count; i++)
        guild.members.push_back(MakeMember(guild));
}

// ---- Guilds ----

static constexpr struct {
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
    {"Frosthold", GuildJoinType::CLOSED, GuildTendencyType::FRIENDSHIP, 10, 6, 24}};
static constexpr int maxMembers = 50, firstId = 2000;

static void FillBase(GuildStatueBase& guild, int index)
{
    const auto& sample = guilds[index];
    guild.id = firstId + index;
    guild.name = sample.name;
    guild.createTime = ClockManager::serverTime() - (index * 37 % 200 + 9) * DateUtil::DayInMillisec;
    guild.badgeUnits = {index % 8 + 1, 1000 + index * 3 % 10, index * 5 % 12, (index * 7 + 4) % 12};
    guild.league = std::min<int>(sample.lv, GuildLeagueType::SS);
    guild.lv = sample.lv;
    guild.nationId = index + 1;
    guild.gwarTime = index % 3 + 1;
    guild.gwarTier = index % 5 + 1;
    guild.leagueRank = index + 1;
}

static bool ContainsName(std::string_view name, std::string_view part)
{
    const auto isSame = [](char a, char b) { return std::tolower((unsigned char)(a)) == std::tolower((unsigned char)(b)); };
    return !std::ranges::search(name, part, isSame).empty() || part.empty();
}

std::vector<GuildIntroStatus> SampleGuilds::Find(const std::string& name, int joinType, int tendency)
{
    std::vector<GuildIntroStatus> found;
    for (int i = 0; i < int(std::size(guilds)); i++) {
        const auto& sample = guilds[i];
        if ((joinType && joinType != sample.joinType) || (tendency && tendency != sample.tendency)
            || !ContainsName(sample.name, name))
            continue;
        GuildIntroStatus& guild = found.emplace_back();
        FillBase(guild, i);
        guild.intro = Tr("견본왕국_소개" + std::to_string(sample.tendency));
        guild.leader = Visit(guild.id)->members.front()->name;
        guild.member = {.cur = sample.members, .max = maxMembers};
        guild.joinType = sample.joinType;
        guild.tendency = sample.tendency;
        guild.lvLimit = sample.lvLimit;
    }
    return found;
}

std::shared_ptr<GuildStatus> SampleGuilds::Visit(int64_t id)
{
    if (id < firstId || id >= firstId + int64_t(std::size(guilds)))
        return nullptr;
    const int index = int(id) - firstId;
    const auto guild = std::make_shared<GuildStatus>();
    FillBase(*guild, index);
    guild->notice = Tr("견본왕국_공지");
    guild->size = maxMembers;
    guild->exp = 150 + index * 40;
    guild->attentionCnt = 4;
    for (int type = GuildTowerType::Growth; type <= GuildTowerType::War; type++)
        guild->towers.push_back({type, type * 100 + std::max(1, guilds[index].lv - type), 100 * type});
    AddMembers(*guild, guilds[index].members);
    for (size_t place = 0; place < 3; place++) {
        guild->gwarRanker.push_back(guild->members[place]->name);
        guild->raidRanker.push_back(guild->members[2 - place]->name);
    }
    return guild;
}

// 144 numbers in a row give different names.
std::string SampleGuilds::GetName(int64_t number)
{
    static constexpr std::string_view colours[] = {
        "Amber", "Black", "Bronze", "Crimson", "Emerald", "Golden", "Grey", "Iron", "Ivory", "Scarlet", "Winter", "Wild"};
    static constexpr std::string_view signs[] = {
        "Anvils", "Banners", "Foxes", "Lances", "Lanterns", "Oaks", "Owls", "Ravens", "Riders", "Shields", "Stags", "Wolves"};
    const size_t place = size_t(number), count = std::size(colours);
    return Format("{0} {1}", colours[place % count], signs[(place / count + place % count * 5) % std::size(signs)]);
}

GuildSettingStatus SampleGuilds::GetSettings(int64_t id)
{
    const auto& sample = guilds[size_t(std::clamp<int64_t>(id - firstId, 0, std::ssize(guilds) - 1))];
    return {.intro = Tr("견본왕국_소개" + std::to_string(sample.tendency)),
        .joinType = sample.joinType,
        .tendency = sample.tendency,
        .lvLimit = sample.lvLimit};
}
