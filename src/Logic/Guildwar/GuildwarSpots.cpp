/*
 * Merges news about spots into what is known of them and answers questions about the result: who
 * won, how much HP is left against each team, how strong a guild or an enemy party is.
 * UpdateSpotData is the only function here that changes its argument; the others compute from what
 * they are given and the databases. HP lists are indexed by team, so a position in one is a team
 * index.
 */
#include "DB/CharacterDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/SkillDef.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Hero/CharacterUtil.h"

#include <algorithm>

// Whose it is now, and who plunders it, come as news: these also tell whom that cuts off.
void GuildwarUtil::UpdateSpotData(GuildwarSpotData& spot, const GuildwarSpotDetailData& detail)
{
    // Start from the detail and put back what it mustn't overrule. A field that isn't named below
    // is thus taken from the detail, which also holds for one added to the type later.
    GuildwarSpotData fresh = detail;
    fresh.x = spot.x;
    fresh.y = spot.y;
    fresh.seqNo = spot.seqNo;
    fresh.occuTeam = spot.occuTeam;
    fresh.pluderageTeam = spot.pluderageTeam;
    fresh.workers = std::move(spot.workers);
    fresh.buffs = std::move(spot.buffs);
    fresh.hps = std::move(spot.hps);
    // Siege ids are taken from the detail only if both lists have the same length. If either is
    // empty the old list stays, even an empty one.
    if (spot.attackSiegeIds.empty() || detail.attackSiegeIds.empty())
        fresh.attackSiegeIds = std::move(spot.attackSiegeIds);
    else if (spot.attackSiegeIds.size() != detail.attackSiegeIds.size()) {
        QvDebug::Error(
            Format("GuildwarUtil.UpdateSpotData.{0} != {1}", spot.attackSiegeIds.size(), detail.attackSiegeIds.size()));
        // The old length is kept and the ids are dropped: 3 known and 2 in the detail give three
        // zeros.
        fresh.attackSiegeIds.assign(spot.attackSiegeIds.size(), 0);
    }
    spot = std::move(fresh);
    // Only the remaining HP is taken over, matched by team index rather than by position, since
    // the detail may list just some teams. The old entries were moved into the spot above, so this
    // has to come last.
    for (const GuildwarSpotHpChange& hp : detail.hps)
        if (hp.teamIdx >= 0 && hp.teamIdx < int(spot.hps.size()))
            spot.hps[hp.teamIdx].newHp = hp.newHp;
}

// The first match, or null. The pointer leads into the given list and is good only while that list
// lives unchanged.
const GuildwarSpotDataChange* GuildwarUtil::GetCurrentSpotData(const std::vector<GuildwarSpotDataChange>& changes, int x, int y)
{
    const auto found = std::ranges::find_if(changes, [&](const auto& change) { return change.x == x && change.y == y; });
    return found == changes.end() ? nullptr : &*found;
}

// A level beyond the table looks like the spot itself.
const GuildwarSpotDef& GuildwarUtil::GetSpotLevelDef(const GuildwarSpotDef& spot, int lv)
{
    // Levels are offsets from the spot's start within its category: start 20 and level 3 look up
    // 23. The fallback returns the argument itself, so it has to outlive the result.
    const GuildwarSpotDef* def = GuildwarSpotDB::Get().FindDef(spot.category, spot.start + lv);
    return def ? *def : spot;
}

// ---- Who won ----

int GuildwarUtil::GetMonsterSpotWinnerTeam(const GuildwarSpotDataChange& change)
{
    // -1 if the change names no winner.
    return change.winnerTeam ? change.winnerTeam->now : -1;
}

// The mere presence of a winner counts; it isn't compared with the former owner.
bool GuildwarUtil::IsOccuTeamChangedOnMonsterSpot(const GuildwarSpotDataChange& change) { return change.winnerTeam.has_value(); }

// The count tells a new occupation from old news: with 3 known, a change that says 4 counts and
// one that says 3 doesn't. A spot that falls to nobody (-1) doesn't count either.
bool GuildwarUtil::IsOccuTeamChangedOnNormalSpot(const GuildwarSpotDataChange& change, int occuCount)
{
    return change.occuTeam && change.occuTeam->now != -1 && change.occupationCount > occuCount;
}

bool GuildwarUtil::IsWinnerOwnerTeamFromNormalSpot(const GuildwarSpotDataChange& change, int occuCount, int ownerTeamIdx)
{
    // The first check also makes sure that there is an occupying team to read.
    return IsOccuTeamChangedOnNormalSpot(change, occuCount) && change.occuTeam->now == ownerTeamIdx;
}

// Among equals the lowest team index wins: 40, 10, 10 gives 10 and team 1. Without entries the HP
// is the largest possible and the team -1, so test the team before using it as an index.
GuildwarSpotDataUtil::LowestHP GuildwarSpotDataUtil::CalcLowestHP(const GuildwarSpotData& spot)
{
    const auto lowest = std::ranges::min_element(spot.hps, {}, &GuildwarSpotHpChange::newHp);
    return lowest == spot.hps.end() ? LowestHP{std::numeric_limits<int64_t>::max(), -1}
                                    : LowestHP{lowest->newHp, int(lowest - spot.hps.begin())};
}

static bool IsZero(const GuildwarSpotHpChange& hp) { return hp.newHp == 0; }
// With no entries this is true, while IsAtLeastOneHPZero is false.
bool GuildwarSpotDataUtil::IsAllHPZero(const GuildwarSpotData& spot) { return std::ranges::all_of(spot.hps, IsZero); }
bool GuildwarSpotDataUtil::IsAtLeastOneHPZero(const GuildwarSpotData& spot) { return std::ranges::any_of(spot.hps, IsZero); }

// 0 for an unknown team too, so the result alone doesn't tell a beaten spot from a wrong index.
int64_t GuildwarSpotDataUtil::GetHP(const GuildwarSpotData& spot, int teamIdx)
{
    return teamIdx >= 0 && teamIdx < int(spot.hps.size()) ? spot.hps[teamIdx].newHp : 0;
}

// ---- Strength ----

float GuildwarUtil::CalcTeamScore(const GuildwarResource* resource)
{
    // The victory value is a factor, not an addend: 200 points with 1.5 score 300, and a factor of
    // 0 leaves nothing.
    return resource ? resource->lastTotalPoint * resource->addVictoryPnt : 0;
}

int GuildwarUtil::GetRearEnemiesPower(const BattlePlayerInfo& enemies)
{
    int power = 0;
    // Empty places in the party are null and add nothing.
    for (const auto& hero : enemies.chars)
        if (hero)
            power += CharacterUtil::GetCharTotalPowerCore(CharacterDB::Get().GetDef(hero->charId), hero->lv, hero->grade,
                &hero->externalStat, hero->skillLvs, nullptr, DungeonConditionFlags::Guildwar);
    return power;
}

// Gives one id for each buff, in the order of the buffs, with 0 where there is none. The positions
// have to match, so a buff without a skill isn't left out.
std::vector<int> GuildwarUtil::ConvertSkillIDForSenarioCondition(
    const std::vector<GuildwarSpotBuff>& spotBuffs, const std::vector<int>& skillIDServer)
{
    // Some technologies have a greater form: the server drew which one it is.
    struct Skill {
        int id, greaterId;
    };
    // Equal ids mark a technology with one form. The order of the rows is the meaning of techId,
    // so a new row belongs at the end.
    static constexpr Skill skills[] = {{9, 9}, {10, 10}, {1, 2}, {3, 4}, {11, 11}, {12, 12}, {5, 6}, {7, 8}};    // by techId - 1
    std::vector<int> converted;
    for (const GuildwarSpotBuff& buff : spotBuffs) {
        if (buff.techId < 1 || buff.techId > int(std::size(skills))) {
            converted.push_back(0);
            continue;
        }
        const auto [id, greaterId] = skills[buff.techId - 1];
        const auto drawn =
            std::ranges::find_if(skillIDServer, [&](int drawnId) { return drawnId == id || drawnId == greaterId; });
        // techId 3 has the pair 1 and 2: if the server's list holds 2 the result is 2, and if it
        // holds neither it is 0. techId 1 gives 9 whatever the server drew.
        converted.push_back(id == greaterId ? id : drawn == skillIDServer.end() ? 0 : *drawn);
    }
    return converted;
}
