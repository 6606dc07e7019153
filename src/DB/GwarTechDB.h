#pragma once
#include "DB/DBBase.h"

ENUM(GwarTechCategory, int, None, Attack, Defense, Passive, Monster)
ENUM(GwarTechEffectType, int, None, attackBattle, detection, provacation, suddenAttack, defenseBattle, demo, ambush, trap,
    incDeplomancy, incGrowth, incSupply, incStability, decSupplyUse, incMaxHP)

// What one level of a technology does. One value counts, the others are 0.
struct GWarTechEffect {
    float attackBattle = 0, detection = 0, provacation = 0, suddenAttack = 0, defenseBattle = 0, demo = 0, ambush = 0, trap = 0,
          incDeplomancy = 0, incGrowth = 0, incSupply = 0, incStability = 0, decSupplyUse = 0, incMaxHP = 0;
    FIELDS(GWarTechEffect, attackBattle, detection, provacation, suddenAttack, defenseBattle, demo, ambush, trap, incDeplomancy,
        incGrowth, incSupply, incStability, decSupplyUse, incMaxHP)

    float mainEffectPnt() const { return SelectEffect().second; }
    GwarTechEffectType mainEffectType() const { return SelectEffect().first; }

private:
    std::pair<GwarTechEffectType, float> SelectEffect() const;
};

// A technology that a guild researches for the guild war.
struct GwarTechDef {
    int id = 0;    // from 1
    GwarTechCategory category{};
    int subIdx = 0;
    std::string icon;
    std::vector<int> reqTechPnts;    // by level, from 0
    int maxTechLv1B = 0;
    std::string effectsJson;    // by level
    int coolTime = 0;
    std::vector<int> manaReq;    // by level
    int flags = 0;
    int max = 0;                        // shown in the description
    std::vector<float> levelUpValue;    // by level, shown in the description
    FIELDS(GwarTechDef, id, category, subIdx, icon, reqTechPnts, maxTechLv1B, effectsJson, coolTime, manaReq, flags, max,
        levelUpValue)

    int idx() const { return id - 1; }
    std::vector<GWarTechEffect> effects() const;
    std::string name() const;
    std::string desc() const;
    std::string GetFormattedDescByBuffVal(float buffVal) const;
    std::string GetFormattedDescByTechLv(int techLv) const { return GetFormattedDescByBuffVal(levelUpValue.at(techLv)); }
    float GetBuffVal(int techLv) const { return effects().at(techLv).mainEffectPnt(); }
    int GetManaReq(int techLv) const;
};

class GwarTechDB : public DictionaryDB<GwarTechDB, GwarTechDef, DBLoad::Whole> {};
