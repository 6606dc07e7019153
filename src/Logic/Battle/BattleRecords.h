#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/Battle/BattleFwd.h"

// Small records of the battle that screens and tables share.

// How long a skill takes to be ready again. Nothing to show: both 0.
struct CoolLeftInfo {
    float total = 0, left = 0;
};

// One active skill of an actor: waiting, reserved, or being cast.
struct ActorActiveSkillStatus {
    const SkillDef* skillDef = nullptr;
    int slotIdx = 0;
    bool isReserved = false, isCasting = false;

    void Init(int idx, const SkillDef* def) { *this = {def, idx}; }
    void SetStateReserved() { isReserved = true; }
    void ClearStateReserved() { isReserved = false; }
    void SetStateCasting()
    {
        isReserved = false;
        isCasting = true;
    }
    void ClearStateCasting() { isCasting = false; }
};

// The boxes that an actor drops when it dies: this one and those after it.
struct FieldDropBoxInfo {
    bool isGoldDrop = false;
    int itemBoxType = 0;
    std::shared_ptr<FieldDropBoxInfo> next;

    bool HasGoldDropInList() const { return isGoldDrop || (next && next->HasGoldDropInList()); }
    void AddInList(bool isGold, int boxType)    // at the end
    {
        FieldDropBoxInfo* last = this;
        while (last->next)
            last = last->next.get();
        last->next = std::make_shared<FieldDropBoxInfo>(isGold, boxType);
    }
};

// Weights of a hero's power rating.
struct CharPowerMulFactors {
    float lv = 0, rarity = 0, skillLv = 0, hp = 0, atk = 0, def = 0, critRate = 0, critDmg = 0, hitRate = 0, dodgeRate = 0,
          atkSpeed = 0, hpRes = 0, mpRes = 0, ccResist = 0, critRateDec = 0, critDmgDec = 0, caHitDamage = 0, taHitDamage = 0,
          hpSteal = 0, trueDmg = 0, birthGrade = 0, synergy = 0;
    FIELDS(CharPowerMulFactors, lv, rarity, skillLv, hp, atk, def, critRate, critDmg, hitRate, dodgeRate, atkSpeed, hpRes, mpRes,
        ccResist, critRateDec, critDmgDec, caHitDamage, taHitDamage, hpSteal, trueDmg, birthGrade, synergy)
};
