/*
 * Derives bar colours and fill from an actor's team, slot and points. It keeps no state: callers
 * count flashTime down themselves.
 */
#include "View/GUI/Battle/GaugeLook.h"

#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/IActor.h"

static const BattleVisualSettings::GaugeColors& Colors() { return BattleVisualSettings::Get().gaugeColors; }

Color GaugeLook::GetHealthColor(const IActor& actor)
{
    const bool isInParty = actor.GetSlotIdx() >= 0;
    if (actor.GetTeamType() == TeamType::Ally)
        return isInParty ? Colors().allyHealth : Colors().allyHealthNonParty;
    return isInParty ? Colors().enemyHealth : Colors().enemyHealthNonParty;
}

Color GaugeLook::GetHealthColor(const IActor& actor, float flashTime)
{
    // The square makes the white fade fast at first: at 0.5 only a quarter of it is left.
    return Lerp(Color(), GetHealthColor(actor), 1 - flashTime * flashTime);
}

Color GaugeLook::GetManaColor(float flashTime) { return Lerp(Colors().Fury, Color(), flashTime); }

float GaugeLook::GetHealth(const IActor& actor)
{
    return actor.GetMaxHp() > 0 ? float(actor.GetHp()) / float(actor.GetMaxHp()) : 0;
}

float GaugeLook::GetMana(const IActor& actor)
{
    // The cap makes a full bar exactly 1, which NameplateUi compares with.
    return actor.GetMaxMp() > 0 ? std::min(1.f, float(actor.GetMp()) / float(actor.GetMaxMp())) : 0;
}
