#pragma once
#include "DB/BattleVocabulary.h"

// What makes a skill start by itself.
ENUM(SkillEventConditionType, int, None, Entrance, EntranceAndSpawn, SelfDied, AnyAllyDied, AnyOppyDied, GetCC, GetWeakBuff,
    GetSpecificBuff, SelfSkillUse, CoolTime, Summon)
// What must hold when it starts.
ENUM(SkillStateConditionType, int, None, SelfHP_EQLESS, SelfHP_EQGREATER, SelfCC, SelfHasWeakenBuff, SelfHasBuffId, AllyHP_EQLESS,
    AllyHP_EQGREATER, AllyCC, AllyHasWeakenBuff, AllyHasBuffId, AllyHaveDeadActors, ETargetHP_EQLESS, ETargetHP_EQGREATER)
// In which kinds of battle it works.
ENUM(DungeonConditionFlags, int, Normal = 1, Tutorial = 2, Elite = 4, Boss = 8, Raid = 16, Guildwar = 32, Arena = 64, Daily = 256,
    Weekly = 512, LostTower = 1024, Special_Gold = 2097152, Special_Escort = 4194304, Special_Purify = 8388608,
    Special_MonsterRush = 16777216, Special_Castle = 33554432, All = 65013631)
FLAGS(DungeonConditionFlags)
// Passive ones work without being cast; hard ones also while the actor is dead or stunned.
ENUM(SkillFilter, int, Active, SoftPassive, HardPassive)

// Every skill, normal attack and passive effect that a character can have. Times are seconds, rates ten-thousandths; a
// name that ends in U is what a skill level adds.
struct SkillDef {
    int id = 0;
    std::string skillVisualName, icon;
    int isSkill = 0;    // 0: a normal attack
    SkillFilter skillType{};
    DmgRangeType rangeType{};
    float precastDT = 0, castDT = 0, tickTime = 0;
    std::vector<float> impactTimes;
    int seImpactIdx = 0;    // the first impact that applies the status effect
    DungeonConditionFlags dungeonCond = DungeonConditionFlags::All;
    SkillEventConditionType eventCondType{};
    int eventCondVal = 0;
    SkillStateConditionType stateCondType{};
    int stateCondVal = 0;
    std::vector<int> addSkill, addSkillPer;    // further skills and their chances
    float preCoolTime = 0, coolTime = 0;
    int isProj = 0;
    float projSpeed = 0, distance = 0;
    SkillFlags flags{};
    int areaFlags = 0;    // see AreaFlagMasks
    float areaValue = 0, areaValue2 = 0;
    int areaFilter = 0, areaElem = 0;
    SkillDragType drag{};
    DealType deal{};
    DealSourceType dealSrcType{};
    int atkBase = 0, atkMul = 0, atkBaseU = 0;
    int buffGroup = 0, delBuffGrp = 0, delBuffCnt = 0;
    uint8_t isDebuff = 0, shaderFx = 0, camerafocus = 0, specialOp = 0;
    std::string specialOpParamJson;
    int buffRate = 0;
    DamageFlags buffDmgType{};
    BuffType buff{};
    int buffParam = 0, buffAdd = 0, buffAddU = 0, buffMul = 0, buffMulU = 0;
    float buffTime = 0;
    int overlapCnt = 0;
    CCType cc{};
    TargetChangeType targetChange{};
    int tcParam = 0;
    std::vector<int> siblingSkillIds;
    int gimChar = -1;    // a character that stands for the skill on the ground, -1 for none
    SkillLocationType gimLoc{};
    int gimSkill = -1, gimTTL = 0;
    int mpUse = 0, hpUse = 0, aggroMul = 0, aggroAdd = 0;
    int transformation = -1, summon = -1;    // characters, -1 for none
    int powerRate = 0, openRarity = 0;
    int ampBuffGroup = 0, ampValuePer = 0;
    std::string buffName;
    int backAttackDmg = 0;
    uint8_t tf_Battle = 255, tf_Job = 255, tf_Power_Unused = 0, tf_Range = 255;    // whom it may hit, as bits

    // Which record of the table this is, and a level set by whoever changed a copy. Skills made by code have neither.
    struct UserData {
        int recordIdx = 0, skillLv = -1;
    };
    std::optional<UserData> userData;

    const std::string& Name() const;
    const std::string& Desc() const;
    const std::string& Desc2() const;
    bool HasEventCondition() const { return eventCondType != SkillEventConditionType::None; }
    bool HasStateCondition() const { return stateCondType != SkillStateConditionType::None; }
    bool HasDungeonCondition() const { return dungeonCond != DungeonConditionFlags::All; }
    bool IsPassive() const { return skillType != SkillFilter::Active; }
    int customSkillLv() const { return userData ? userData->skillLv : 0; }
    void SetCustomSkillLv(int level);
    SkillDef CloneForModification() const { return *this; }

    FIELDS(SkillDef, id, skillVisualName, icon, isSkill, skillType, rangeType, precastDT, castDT, tickTime, impactTimes,
        seImpactIdx, dungeonCond, eventCondType, eventCondVal, stateCondType, stateCondVal, addSkill, addSkillPer, preCoolTime,
        coolTime, isProj, projSpeed, distance, flags, areaFlags, areaValue, areaValue2, areaFilter, areaElem, drag, deal,
        dealSrcType, atkBase, atkMul, atkBaseU, buffGroup, delBuffGrp, delBuffCnt, isDebuff, shaderFx, camerafocus, specialOp,
        specialOpParamJson, buffRate, buffDmgType, buff, buffParam, buffAdd, buffAddU, buffMul, buffMulU, buffTime, overlapCnt,
        cc, targetChange, tcParam, siblingSkillIds, gimChar, gimLoc, gimSkill, gimTTL, mpUse, hpUse, aggroMul, aggroAdd,
        transformation, summon, powerRate, openRarity, ampBuffGroup, ampValuePer, buffName, backAttackDmg, tf_Battle, tf_Job,
        tf_Power_Unused, tf_Range)

private:
    mutable std::string _nameCache, _descCache, _desc2Cache;
};
