/*
 * Works out what a hero's friends add on first request, then answers from the cache until
 * ClearSynergyBuffsCache empties it.
 */
#include "Entity/ArenaBattlePlayer.h"

#include "Ports/ICharacterManager.h"

const Character::Synergy& Character::GetSynergy() const
{
    if (!_synergy) {
        Synergy synergy;
        // A snapshot's hero keeps power 0: only the manager is handed synergy.power to fill.
        if (const auto player = battlePlayer.lock())
            synergy.buffs = player->CalcSynergyStats(*this);
        else
            synergy.buffs = ICharacterManager::Get().CalcSynergyStats(*this, synergy.power);
        _synergy = std::move(synergy);
    }
    return *_synergy;
}

const std::vector<ItemOptTypeAndVal>& Character::synergyBuffs() const { return GetSynergy().buffs; }

int Character::synergyPower() const { return GetSynergy().power; }
