#pragma once
#include "Logic/Battle/BattleFwd.h"

#include <unordered_map>
#include <vector>

namespace GameLogicInternal {

    // The status effects of a chain skill, in the order in which they came: each points at the holder of the one before.
    class ChainEffectManager {
    public:
        // Answers the link before it, or none.
        StatusEffect* AddChainStatusEffect(StatusEffect& se);
        void RemoveChainStatusEffect(StatusEffect& se);
        // Whether an enemy boss stands on the first link.
        bool DoTest(const BattleSimulator& simul, const SkillDef& skillDef) const;

    private:
        std::unordered_map<const SkillDef*, std::vector<StatusEffect*>> _chainStatusEffects;
    };

}
