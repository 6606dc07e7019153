/*
 * Keeps, for each skill, the status effects of its chain in order of arrival, so that a new link
 * can be tied to the one before it. A link has to be removed while it still exists, because its
 * skill is the key to the chain and the pointers of other links to it are cleared on the way.
 */
#include "Logic/Battle/Skill/ChainEffectManager.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/StatusEffect.h"

#include <algorithm>

namespace GameLogicInternal {

    StatusEffect* ChainEffectManager::AddChainStatusEffect(StatusEffect& se)
    {
        // The first effect of a skill creates its list here, and null is answered for it.
        std::vector<StatusEffect*>& chain = _chainStatusEffects[&se.GetSkillDef()];
        StatusEffect* const previous = chain.empty() ? nullptr : chain.back();
        chain.push_back(&se);
        return previous;
    }

    // The next link showed itself toward the one that leaves.
    void ChainEffectManager::RemoveChainStatusEffect(StatusEffect& se)
    {
        const auto chain = _chainStatusEffects.find(&se.GetSkillDef());
        if (chain == _chainStatusEffects.end())
            return;
        for (StatusEffect* link : chain->second)
            if (link->_boundSE == &se) {
                link->DestroySfx();
                link->_boundSE = nullptr;
            }
        const size_t removedCnt = std::erase(chain->second, &se);
        QvDebug::Assert(removedCnt > 0, "The status effect is not in its chain.");
        // An emptied list goes with its key, so a chain that is found has at least one link.
        if (chain->second.empty())
            _chainStatusEffects.erase(chain);
    }

    bool ChainEffectManager::DoTest(const BattleSimulator& simul, const SkillDef& skillDef) const
    {
        const auto chain = _chainStatusEffects.find(&skillDef);
        // One link alone has no second holder to draw a line to.
        if (!Has(skillDef.flags, SkillFlags::Chain) || chain == _chainStatusEffects.end() || chain->second.size() < 2)
            return false;
        const Actor &first = chain->second[0]->GetHolder(), &second = chain->second[1]->GetHolder();
        return std::ranges::any_of(simul.GetAllActorsForTeam(TeamType::Enemy), [&](const Actor* actor) {
            // The two holders do not count, even when one is a boss itself.
            return actor != &first && actor != &second && Has(actor->_charDef->flags, CharacterFlags::IsBoss)
                && MathUtil::IntersectLineCircleXZ(actor->_position, 3, first._position, second._position);
        });
    }

}
