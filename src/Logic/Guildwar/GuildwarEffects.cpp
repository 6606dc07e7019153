/*
 * Turns the state of the war into numbers for battle and display: the buffs of a fight, the effect
 * of stability, the present amount of growing resources, levels, cooldowns and governance. Apart
 * from FixMonsterBuffs, which writes into the list it is given, the functions read the current
 * data and return a result without storing it. GatherBattleEffect joins the buffs of monsters,
 * technologies, war tower and stability into one list. Stability is looked up through
 * FindStabilityDef both for battles and for supplies.
 */
#include "DB/CharacterDef.h"
#include "DB/GwarStabilityDB.h"
#include "DB/GwarTechDB.h"
#include "DB/SkillDB.h"
#include "DB/TowerDB.h"
#include "Entity/Guildwar.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/ICharacterManager.h"

#include <algorithm>

// ---- Battles ----

namespace {
    struct TechEffect {
        GwarTechEffectType effect;
        GwarBattleBuffType buff;
        bool isAllyBuff;
    };
    // A technology whose effect is not in this table gives no buff in battle, so a new battle
    // effect needs a row here.
    constexpr TechEffect battleEffects[] = {
        {GwarTechEffectType::attackBattle, GwarBattleBuffType::IncGiveDmg, true},
        {GwarTechEffectType::detection, GwarBattleBuffType::buffBySenario, true},
        {GwarTechEffectType::provacation, GwarBattleBuffType::buffBySenario, true},
        {GwarTechEffectType::suddenAttack, GwarBattleBuffType::buffBySenario, true},
        {GwarTechEffectType::defenseBattle, GwarBattleBuffType::DecRecvDmg, false},
        {GwarTechEffectType::demo, GwarBattleBuffType::buffBySenario, false},
        {GwarTechEffectType::ambush, GwarBattleBuffType::buffBySenario, false},
        {GwarTechEffectType::trap, GwarBattleBuffType::buffBySenario, false},
    };

    void AddTechBuff(std::vector<GwarBattleBuff>& buffs, const GuildwarSpotBuff& spotBuff)
    {
        const GwarTechDef* tech = GwarTechDB::Get().FindDef(spotBuff.techId);
        const auto levels = tech ? tech->effects() : std::vector<GWarTechEffect>{};
        if (levels.empty())
            return;
        // The first level decides which effect a technology has; the strength comes from the
        // spot's buff, not from the level table.
        const auto found = std::ranges::find(battleEffects, levels.front().mainEffectType(), &TechEffect::effect);
        if (found != std::end(battleEffects))
            buffs.push_back({.buffType = found->buff,
                .byTechId = spotBuff.techId,
                .isAllyBuff = found->isAllyBuff,
                .buffVal = int(spotBuff.buffVal)});
    }
}

std::vector<GwarBattleBuff> GuildwarUtil::GatherBattleEffect(
    const GuildwarSpotData& spot, const std::vector<GuildwarSpotBuff>& oppyTeamMonsterBuffs)
{
    constexpr int beastsHide = 14;    // the technology that monsters leave to whoever beat them
    std::vector<GwarBattleBuff> buffs;
    const auto monster = std::ranges::find(oppyTeamMonsterBuffs, beastsHide, &GuildwarSpotBuff::techId);
    if (monster != oppyTeamMonsterBuffs.end())
        buffs.push_back(
            {.buffType = GwarBattleBuffType::BossDefInc, .byTechId = monster->techId, .buffVal = int(monster->buffVal)});
    // A spot can carry buffs of several teams. Only those of the player's team and of the occupier
    // count in this fight.
    for (const GuildwarSpotBuff& buff : spot.buffs)
        if (buff.teamIdx == IGuildwarManager::Get().GetMyTeamIdx() || buff.teamIdx == spot.occuTeam)
            AddTechBuff(buffs, buff);
    std::ranges::move(GatherWarTowerDonationEffect(), std::back_inserter(buffs));
    std::ranges::move(GatherStabilityEffect(), std::back_inserter(buffs));
    return buffs;
}

// Heroes have one icon for the whole tower.
std::vector<GwarBattleBuff> GuildwarUtil::GatherWarTowerDonationEffect()
{
    // A buffMul of 1550 becomes 15; the integer division drops the rest.
    constexpr int percent = 100;    // buffMul counts ten-thousandths
    std::vector<GwarBattleBuff> buffs;
    // The id is put together from type and level, so level 3 is type * 100 + 3. Without a tower
    // the level is 0, and if no definition has that id the list stays empty.
    const TowerDef* tower = TowerDB::Get().FindDef(GuildTowerType::War * 100 + GetTowerLevel(GuildTowerType::War));
    if (!tower)
        return buffs;
    for (size_t i = 0; i < tower->towerSkills.size(); i++) {
        const SkillDef* skill = tower->towerSkills[i] ? SkillDB::Get().FindDef(tower->towerSkills[i]) : nullptr;
        if (!skill || !skill->buffMul || (skill->buff != BuffType::Hp && skill->buff != BuffType::CaHitDamage))
            continue;
        buffs.push_back({.buffType = skill->buff == BuffType::Hp ? GwarBattleBuffType::IncWarTowerHeroHp
                                                                 : GwarBattleBuffType::IncWarTowerGiveDmg,
            .byTowerId = tower->id,
            .isAllyBuff = true,
            .buffVal = skill->buffMul / percent,
            .hideIcon = i > 0});
    }
    return buffs;
}

std::vector<GwarBattleBuff> GuildwarUtil::GatherStabilityEffect()
{
    const GwarStabilityDef* stability = FindStabilityDef(int(GetMyTeamStability()));
    if (!stability || !stability->buffSkill)
        return {};
    // The sign picks the kind of buff and buffVal holds the size: -5 becomes DecGiveDmg with 5.
    const bool isGood = stability->buffSkill > 0;
    return {{.buffType = isGood ? GwarBattleBuffType::IncGiveDmg : GwarBattleBuffType::DecGiveDmg,
        .isAllyBuff = true,
        .buffVal = std::abs(stability->buffSkill),
        .byStability = true}};
}

std::string GuildwarUtil::GetDescString(const GwarBattleBuff& buff)
{
    if (buff.byTechId < 1)
        return "need description";
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(buff.byTechId);
    const int level = IGuildwarManager::Get().GetTechLv(buff.byTechId);
    // Of a technology that the player did not learn only the strength is known.
    return level >= 0 && level < int(tech.levelUpValue.size()) ? tech.GetFormattedDescByTechLv(level)
                                                               : tech.GetFormattedDescByBuffVal(float(buff.buffVal));
}

// Overwrites the strength with what the technology itself gives for 0. A buff with an unknown
// technology is logged and keeps its value.
void GuildwarUtil::FixMonsterBuffs(std::vector<GuildwarSpotBuff>& buffs)
{
    for (GuildwarSpotBuff& buff : buffs)
        if (const GwarTechDef* tech = GwarTechDB::Get().FindDef(buff.techId))
            buff.buffVal = tech->GetBuffVal(0);
        else
            QvDebug::Error(Format("The guild war has no technology {0}", buff.techId));
}

// ---- Stability ----

float GuildwarUtil::GetMyTeamStability()
{
    const auto team = IGuildwarManager::Get().GetMyTeamData();
    if (!team || !team->resource)
        return 0;
    const GuildwarResource& resource = *team->resource;
    return float(resource.totalStability) + resource.incStability + float(resource.diplomacyStability);
}

const GwarStabilityDef* GuildwarUtil::FindStabilityDef(int stabilityPnt)
{
    const auto& defs = GwarStabilityDB::Get().GetAllDefs();
    if (defs.empty())
        return nullptr;
    // Points outside the table are moved to its nearest end: in a table from 0 to 100, 130 is
    // looked up as 100. This needs the rows in ascending order. Points in a gap between two rows
    // find nothing and give null.
    const int pnt = std::max(defs.front()->min, std::min(stabilityPnt, defs.back()->max));
    const auto found = std::ranges::find_if(defs, [pnt](const auto* def) { return def->min <= pnt && pnt <= def->max; });
    return found == defs.end() ? nullptr : *found;
}

int GuildwarUtil::GetSupplyEffect()
{
    // The cast drops the fraction, so 59.9 is looked up as 59.
    const GwarStabilityDef* stability = FindStabilityDef(int(GetMyTeamStability()));
    return stability ? stability->supply : 0;
}

// ---- What the player has ----

namespace {
    // Pointers to members let GetMyResourcePnt treat supply, mana and technology points with the
    // same code; each resource is just a row below.
    struct GrowingResource {
        GwarResType type;
        float GwarPlayerData::*last;
        float GuildwarResource::*inc;
        float GuildwarResource::*max;
    };
    constexpr GrowingResource growing[] = {
        {GwarResType::Supply, &GwarPlayerData::lastSupply, &GuildwarResource::incSupply, &GuildwarResource::maxSupply},
        {GwarResType::Mana, &GwarPlayerData::lastMana, &GuildwarResource::incMana, &GuildwarResource::maxMana},
        {GwarResType::TechPnt, &GwarPlayerData::lastTechPnt, &GuildwarResource::incTechPnt, &GuildwarResource::maxTechPnt},
    };
}

GwarResPnt GuildwarUtil::GetMyResourcePnt(const GuildwarStatus& status, GwarResType type, int64_t currTime)
{
    const auto res = std::ranges::find(growing, type, &GrowingResource::type);
    QvDebug::Assert(res != std::end(growing), "this resource of the guild war does not grow");
    const int teamIdx = status.playerData ? status.playerData->teamIdx : -1;
    if (res == std::end(growing) || teamIdx < 0 || teamIdx >= int(status.teamDataArray.size()))
        return {};
    const auto& team = status.teamDataArray[teamIdx];
    const float last = (*status.playerData).*res->last;
    // A currTime of 0 stands for the server's present time.
    const int64_t now = currTime ? currTime : ClockManager::serverTime();
    if (!team || !team->resource)
        return {.pnt = last, .newLastTime = now};

    GwarResPnt pnt{.pnt = last, .incPnt = (*team->resource).*res->inc, .maxPnt = (*team->resource).*res->max, .newLastTime = now};
    // An amount at or above the maximum is returned as it is, not cut down. A rate of 0 must leave
    // here too, because it is a divisor below.
    if (pnt.incPnt <= 0 || last >= pnt.maxPnt)
        return pnt;
    // The fourth argument is the time that one point takes: at a rate of 4 it is a quarter of
    // UnitTimeForResInc.
    const auto grown = TimeStepPntUtil::NormalizeTimeStepPntWithFloat(
        last, team->resource->lastUpdateTime_Resource, pnt.maxPnt, float(GwarConst::UnitTimeForResInc) / pnt.incPnt, now);
    pnt.newLastTime = grown.newTime;
    // A result below the stored amount is not taken over, so growth never lowers what the player
    // has.
    if (grown.newPnt >= last) {
        pnt.pnt = grown.newPnt;
        pnt.timeToNext = grown.timeLeftToNext;
    }
    return pnt;
}

// No higher than the table knows, whatever the server says.
int GuildwarUtil::GetTechLv(const GwarPlayerData& player, int techId)
{
    // For an id that is not in the list the index equals the size, and the test below gives -1,
    // not learned. A list of levels shorter than the list of ids is caught the same way.
    const size_t idx = size_t(std::ranges::find(player.techIds, techId) - player.techIds.begin());
    if (idx >= std::min(player.techIds.size(), player.techLevels.size()))
        return -1;
    const GwarTechDef* tech = GwarTechDB::Get().FindDef(techId);
    // maxTechLv1B counts from 1 and levels count from 0: with a maximum of 5 the highest level
    // returned is 4. Without a definition the cap is 0.
    return std::clamp(player.techLevels[idx], -1, tech ? std::max(0, tech->maxTechLv1B - 1) : 0);
}

float GuildwarUtil::GetLearnedEffect(const GwarPlayerData& player, GwarTechEffectType type)
{
    for (const int techId : player.techIds)
        if (const GwarTechDef* tech = GwarTechDB::Get().FindDef(techId); tech && tech->category == GwarTechCategory::Passive) {
            const auto levels = tech->effects();
            // A level of -1 becomes the largest size_t and so fails the range test below.
            const auto lv = size_t(GetTechLv(player, techId));
            // The first match ends the search; effects of the same type do not add up.
            if (lv < levels.size() && levels[lv].mainEffectType() == type)
                return levels[lv].mainEffectPnt();
        }
    return 0;
}

int64_t GuildwarUtil::GetWeaponCoolLeft(const GwarTechDef& weapon, int64_t lastUseTime)
{
    // The cooldown is in seconds, the times are in milliseconds: a cooldown of 60 that began 45
    // seconds ago leaves 15000.
    return std::max<int64_t>(0, lastUseTime + int64_t(weapon.coolTime) * 1000 - ClockManager::serverTime());
}

int GuildwarUtil::GetTowerLevel(int towerType)
{
    const auto team = IGuildwarManager::Get().GetMyTeamData();
    if (!team)
        return 0;
    const auto tower = std::ranges::find(team->tower, towerType, &GuildTower::type);
    return tower == team->tower.end() ? 0 : GuildUtil::GetTowerLevelBySheetID(towerType, tower->sheetId);
}

GuildwarUtil::Governance GuildwarUtil::CalcGovernance(std::span<const int64_t> charNos)
{
    constexpr float levelsPerStability = 40, starsPerGrowth = 6;
    int levels = 0, stars = 0;
    // Places with the number 0 and heroes that are not found add nothing.
    for (const int64_t charNo : charNos)
        if (const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr) {
            levels += hero->lv;
            stars += hero->charDefCache()->rarity + 1;
        }
    // Levels 80 and 40 give a stability of 120 / 40 = 3. Two heroes of rarity 2 count 3 stars each
    // and give a growth of 6 / 6 = 1.
    return {.stability = float(levels) / levelsPerStability, .growth = float(stars) / starsPerGrowth};
}
