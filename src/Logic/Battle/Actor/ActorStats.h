#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/Battle/BattleFwd.h"

// The numbers of an actor. Each keeps apart what comes from the hero itself (orig, base), from status effects (buff, add)
// and from the scenario (trigger); `live` is what counts.

struct ActorStatSimple {
    int live = 0;
    int add = 0, add2 = 0;    // add2: the bonus for missing HP
    int origBaseVal = 0, baseVal = 0;
    int triggerAdd = 0, triggerMul = 0;

    void Init(int val);
    void SetBuffVal(int newAdd);
    void SetBuffVal2(int newAdd2);
    void SetTriggerVal(int newTriggerAdd);
    void ChangeBaseVal(int val);
    void UpdateLiveVal();
    void ToArray(int64_t* array, int offset) const;    // six values of the combat log
};

// Changes another value by an addition and a rate.
class ActorStatAddMul {
public:
    explicit ActorStatAddMul(StatUnitType statUnit = StatUnitType::Pertth) : unit(statUnit) {}

    StatUnitType unit;
    int origAdd = 0, origMul = 0;
    int buffAdd = 0, buffMul = 0;
    int triggerAdd = 0, triggerMul = 0;

    void Init(int add, int mul);
    void SetBuffVal(int add, int mul);
    void SetTriggerVal(int add, int mul);
    void IncBuffVal(int incAdd, int incMul);
    int GetFinalAdd() const { return origAdd + buffAdd + triggerAdd; }
    int GetFinalMul() const { return origMul + buffMul + triggerMul; }
    int ApplyStat(int pnt, bool clampZero) const;
    int64_t ApplyStat(int64_t pnt, bool clampZero) const;
};

// World units a second; the additions and rates in ten-thousandths.
struct ActorStatMoveSpeed {
    static constexpr float DEFAULT_SPEED = 2.5f;

    float live = 0;
    int addXp = 0, mulXp = 0;
    float origBaseVal = 0, baseVal = 0;
    int triggerAddXp = 0, triggerMulXp = 0;
    bool lockBaseVal = false;    // replaced for good

    void Init(const GameLogicInternal::Actor& actor);
    void ReInit(const GameLogicInternal::Actor& actor);
    void SetBuffVal(int newMulXp, int newAddXp);
    void SetTriggerVal(int newMulXp, int newAddXp);
    void ChangeBaseVal(int valXp);
    void UpdateLiveVal();
};

// What the rules of damage, healing and MP read. Rates in ten-thousandths, additions in points; `ca` counts when the actor
// attacks, `ta` when it is attacked. Every change of its status effects makes them anew.
struct ActorRates {
    int _hpResAtkOrig = 0, _hpResAtk = 0;    // HP regained by a normal attack
    int _mpResSecOrig = 0;
    int _mpResAtkOrig = 0, _mpResAtk = 0;
    int _mpResHitOrig = 0, _mpResHit = 0;
    int _mpResSkill = 0;
    int _caCritRate = 0, _taCritRate = 0;
    int _hitRate = 0, _dodgeRate = 0, _dodgeAddOver = 0;    // over: beyond the limit of missing
    int _taFarDmgDecAdd = 0, _taFarDmgDecMul = 0, _taNearDmgDecAdd = 0, _taNearDmgDecMul = 0;
    int _taPDmgDecAdd = 0, _taPDmgDecMul = 0, _taPDmgIncAdd = 0, _taPDmgIncMul = 0;    // physical
    int _taMDmgDecAdd = 0, _taMDmgDecMul = 0, _taMDmgIncAdd = 0, _taMDmgIncMul = 0;    // magical
    int _taRDmgDecAdd = 0, _taRDmgDecMul = 0, _taRDmgIncAdd = 0, _taRDmgIncMul = 0;    // by skills with an area
    int _dmgFixedGiveMul = 0, _dmgFixedRecvMul = 0;
    int _trueDmgAdd = 0;
    int _caCritDmgMul = 0, _taCritDmgMul = 0;
    int _caDmgIncAdd = 0, _caDmgIncMul = 0, _caDmgDecAdd = 0, _caDmgDecMul = 0;
    int _ccResist = 0, _ccRateAdd = 0;
    int _blockRateOrig = 0, _blockRate = 0;
    int _mpAdd = 0, _mpMul = 0;
    int _reflectAdd = 0, _reflectMul = 0;
    int _skillDealEnhance = 0, _skillBuffEnhance = 0;
    int _normAtkIgnoreDef = 0, _normAtkPenetrate = 0, _normAtkCritical = 0;
    int _lessHPMoreAtk = 0, _lessHPMoreDef = 0;
};
