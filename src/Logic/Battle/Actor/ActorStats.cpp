/*
 * Computes the numbers an actor fights and walks with from a base value, the changes by status
 * effects and those by the scenario. The setters of the simple stat and of the speed store their
 * part and renew `live` at once, so readers need no further call. The stat of additions and rates
 * keeps no result: ApplyStat works it out from the value it is given. Init starts a stat afresh
 * and drops earlier buffs and triggers.
 */
#include "Logic/Battle/Actor/ActorStats.h"

#include "DB/CharacterDef.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/Actor.h"

#include <algorithm>
#include <utility>

// ---- Attack, defence, regained HP ----

void ActorStatSimple::Init(int val)
{
    live = origBaseVal = baseVal = val;
    add = add2 = triggerAdd = triggerMul = 0;
}

void ActorStatSimple::SetBuffVal(int newAdd)
{
    // Setting the same value again costs nothing, and `live` stays as it is.
    if (std::exchange(add, newAdd) != newAdd)
        UpdateLiveVal();
}
void ActorStatSimple::SetBuffVal2(int newAdd2)
{
    if (std::exchange(add2, newAdd2) != newAdd2)
        UpdateLiveVal();
}
void ActorStatSimple::SetTriggerVal(int newTriggerAdd)
{
    if (std::exchange(triggerAdd, newTriggerAdd) != newTriggerAdd)
        UpdateLiveVal();
}

void ActorStatSimple::ChangeBaseVal(int val)
{
    baseVal = val;
    UpdateLiveVal();
}

// A base of 100 with additions of -130 gives 0 and not -30.
void ActorStatSimple::UpdateLiveVal() { live = std::max(0, baseVal + add + add2 + triggerAdd); }

void ActorStatSimple::ToArray(int64_t* array, int offset) const
{
    for (const int value : {live, add, origBaseVal, baseVal, triggerAdd, triggerMul})
        array[offset++] = value;
}

// ---- Additions and rates ----

void ActorStatAddMul::Init(int add, int mul)
{
    origAdd = add;
    origMul = mul;
    buffAdd = buffMul = triggerAdd = triggerMul = 0;
}
void ActorStatAddMul::SetBuffVal(int add, int mul)
{
    buffAdd = add;
    buffMul = mul;
}
void ActorStatAddMul::SetTriggerVal(int add, int mul)
{
    triggerAdd = add;
    triggerMul = mul;
}
void ActorStatAddMul::IncBuffVal(int incAdd, int incMul)
{
    buffAdd += incAdd;
    buffMul += incMul;
}

int ActorStatAddMul::ApplyStat(int pnt, bool clampZero) const { return int(ApplyStat(int64_t(pnt), clampZero)); }

int64_t ActorStatAddMul::ApplyStat(int64_t pnt, bool clampZero) const
{
    const int mul = GetFinalMul();
    // The rate works on pnt alone and not on the addition: 200 points with 10 added and 500
    // ten-thousandths give 200 + 10 + 10 = 220.
    int64_t result = pnt + GetFinalAdd();
    switch (unit) {
    case StatUnitType::Point:
        if (mul != 0)
            ExceptionUtil::ThrowText("'Cannot have 'Mul' value under 'Point' UnitType.");
        break;
    case StatUnitType::Percent: result += QvUtil::SafePercentMul(pnt, mul); break;
    case StatUnitType::Pertth: result += QvUtil::SafePertthMul(pnt, mul); break;
    default: ExceptionUtil::ThrowText("Invalid Stat UnitType.");
    }
    return clampZero ? std::max<int64_t>(0, result) : result;
}

// ---- Speed ----

static constexpr float pertth = 0.0001f;

// The item option counts in whole multiples only.
void ActorStatMoveSpeed::Init(const GameLogicInternal::Actor& actor)
{
    const float speed = actor._charDef ? actor._charDef->runSpeed : DEFAULT_SPEED;
    // Integer division: 9999 changes nothing, 10000 doubles the speed and 25000 triples it.
    live = origBaseVal = baseVal = speed * float(1 + actor.GetItemOpt(ItemOptType::RunSpeed) / 10000);
    lockBaseVal = false;
    addXp = mulXp = triggerAddXp = triggerMulXp = 0;
}

void ActorStatMoveSpeed::ReInit(const GameLogicInternal::Actor& actor)
{
    // A base set by ChangeBaseVal outlives this call; Init itself would overwrite it and open the
    // lock.
    if (lockBaseVal)
        return;
    Init(actor);
    UpdateLiveVal();
}

void ActorStatMoveSpeed::SetBuffVal(int newMulXp, int newAddXp)
{
    mulXp = newMulXp;
    addXp = newAddXp;
    UpdateLiveVal();
}
void ActorStatMoveSpeed::SetTriggerVal(int newMulXp, int newAddXp)
{
    triggerMulXp = newMulXp;
    triggerAddXp = newAddXp;
    UpdateLiveVal();
}

void ActorStatMoveSpeed::ChangeBaseVal(int valXp)
{
    lockBaseVal = true;
    baseVal = float(valXp) * pertth;
    UpdateLiveVal();
}

void ActorStatMoveSpeed::UpdateLiveVal()
{
    constexpr float slowest = 0.01f;    // nobody stands still for being slow
    const float mul = float(mulXp + triggerMulXp) * pertth, add = float(addXp + triggerAddXp) * pertth;
    // A base of 2.5 with a rate of -5000 and an addition of 1000 gives 2.5 - 1.25 + 0.1 = 1.35.
    live = std::max(slowest, baseVal + baseVal * mul + add);
}
