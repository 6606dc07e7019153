#pragma once
#include "Logic/Battle/BattlePorts.h"

struct LostTowerBattleCtx;

// What the client brings into a battle.
namespace BattleSetup {
    // The doors of the next battle. The logic's own ones are there; the battle scene sets its effects, sounds and cameras.
    extern BattlePorts ports;

    BattleSettings MakeSettings();                         // from the settings files
    BattleCheats MakeCheats();                             // as the developer wants it now
    void OverrideEnemyBuffs(LostTowerBattleCtx& tower);    // developers may make its enemies weaker or stronger
}
