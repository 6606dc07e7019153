#pragma once
#include "DB/BattleVocabulary.h"
#include "Framework/Session/ServiceType.h"

#include <memory>

// A skill that the party's leader casts on its party. A missing list leaves out nobody.
struct LeaderSkillProperty {
    int id = 0;
    std::optional<std::vector<BattleType>> battle;
    std::optional<std::vector<JobType>> job;
    std::optional<std::vector<DmgRangeType>> range;
    FIELDS(LeaderSkillProperty, id, battle, job, range)
};

// Everybody who can stand on a battlefield: heroes, monsters and guardians. The last digit of a hero's id is a rarity step
// from 0 to 5; the digits before it are the hero's family.
struct CharacterDef {
    int id = 0;
    ServiceType serviceType{};
    CharacterType charType{};
    int elem = 0;
    JobType job{};
    BattleType battle{};
    std::string nameKey, portrait, model;
    int hp = 0, atk = 0, def = 0;
    float radius = 1;    // of the scaled body
    std::vector<int> skillIds, overSkillIds_unused, attackIds;
    int rarity = 0;
    MoveType move{};
    AIType ai{};
    float runSpeed = 0;
    int hpResAtk = 0, criRate = 0, hitRate = 0, dodgeRate = 0, ccResist = 0;
    int startLevel = 0, maxLevel = 0;
    int hpMul = 0, atkMul = 0, defMul = 0;    // percent of what a level adds
    DmgPowerType dmgType{};
    int mp = 0, mpResSec = 0, mpResAtk = 0, mpResHit = 0, hpRes = 0, mpU = 0, mpResU = 0, hpResU = 0;
    int aggro = 0;
    CNBTTeamFlags cnbt{};
    CharacterFlags flags{};
    std::vector<int> exSkillIds;
    float scale = 1;
    std::vector<int> getLoc;
    int birthGrade = 0, force = 0;
    std::string victorySkillVisual, leaderSkillsJson;
    int16_t gwarAttackMul_Enemy = 0, gwarAttackMul_Gate = 0;
    std::vector<int> colleagueCandies, colleagueSkills, paramStats, paramJobs;

    CharacterDef() = default;
    CharacterDef(int id, std::string nameKey, std::string model)
        : id(id),
          nameKey(std::move(nameKey)),
          model(std::move(model)),
          move(MoveType::General),
          ai(AIType::Default)
    {
    }

    const std::string& Name() const;
    void SetName(std::string name) { _nameCache = std::move(name); }
    const std::string& Desc() const;
    const std::vector<LeaderSkillProperty>& leaderSkills() const;
    int evolution() const { return Has(flags, CharacterFlags::CanEvolution); }
    CharacterDef Clone() const { return *this; }

    void OnFieldsRead() { overSkillIds_unused.clear(); }
    // What only heroes have. Tables of others may hold it all the same.
    void ForgetHeroFields();

    FIELDS(CharacterDef, id, serviceType, charType, elem, job, battle, nameKey, portrait, model, hp, atk, def, radius, skillIds,
        overSkillIds_unused, attackIds, rarity, move, ai, runSpeed, hpResAtk, criRate, hitRate, dodgeRate, ccResist, startLevel,
        maxLevel, hpMul, atkMul, defMul, dmgType, mp, mpResSec, mpResAtk, mpResHit, hpRes, mpU, mpResU, hpResU, aggro, cnbt,
        flags, exSkillIds, scale, getLoc, birthGrade, force, victorySkillVisual, leaderSkillsJson, gwarAttackMul_Enemy,
        gwarAttackMul_Gate, colleagueCandies, colleagueSkills, paramStats, paramJobs)

private:
    mutable std::string _nameCache, _descCache;
    mutable std::shared_ptr<const std::vector<LeaderSkillProperty>> _leaderSkills;    // shared with copies
};
