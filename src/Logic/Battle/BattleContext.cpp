/*
 * Finds the opposing parties in the context of whichever mode is set, and builds one such party
 * from another player's snapshot. The setter and the lookup by round both go through the same
 * getter, so they agree on the mode. The list itself lives in the mode's context, not here.
 */
#include "Logic/Battle/BattleContext.h"

#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Battle/BattlePorts.h"
#include "Logic/Battle/ModeContexts.h"

const BattlePlayerInfos* BattleContext::GetCustomEnemyList() const
{
    // The first context that is set wins: guild war, then arena, then lost tower. Raids and weekly
    // dungeons give null.
    return guildwarCtx ? &guildwarCtx->customEnemies
        : arenaCtx     ? &arenaCtx->customEnemy
        : lostTowerCtx ? &lostTowerCtx->customEnemy
                       : nullptr;
}

void BattleContext::SetCustomEnemyList(BattlePlayerInfos list)
{
    const BattlePlayerInfos* const present = GetCustomEnemyList();
    Require(present, "this call is invalid.");
    *const_cast<BattlePlayerInfos*>(present) = std::move(list);
}

std::shared_ptr<BattlePlayerInfo> BattleContext::GetCustomEnemyForRound(int roundIdx) const
{
    const BattlePlayerInfos* const list = GetCustomEnemyList();
    // A roundIdx of -1 turns into a huge size_t, so it gives null just as one past the end does.
    return list && size_t(roundIdx) < list->size() ? (*list)[size_t(roundIdx)] : nullptr;
}

// ---- A player as an opponent ----

void BattlePlayerInfo::InitWith(const IBattleHeroes& heroes, ArenaBattlePlayer& arenaPlayer,
    const std::vector<std::shared_ptr<const BattleExternalBuff>>& externalBuffs)
{
    leaderIdx = arenaPlayer.fixedLeaderIdx();
    ExternalStat ofPlayer;
    for (const OptVal& buff : arenaPlayer.buffs)
        if (size_t(buff.optType) < std::size(ofPlayer.opts))
            ofPlayer.opts[buff.optType] = buff.optVal;
    const auto ofSnapshot = arenaPlayer.GetGuardian();
    guardian = ofSnapshot ? std::make_shared<BattleCharacterInfo>(heroes.Describe(*ofSnapshot)) : nullptr;

    const auto heroesOfSnapshot = arenaPlayer.GetCharacters();
    // Slots without a hero stay null, so index i means the same slot in externalBuffs and in the
    // costume lookup.
    chars.assign(heroesOfSnapshot.size(), nullptr);
    for (size_t i = 0; i < chars.size(); i++) {
        const auto& hero = heroesOfSnapshot[i];
        if (!hero)
            continue;
        auto& info = chars[i];
        info = std::make_shared<BattleCharacterInfo>(heroes.Describe(*hero));
        // Added on top of the hero's own stats; the guardian gets none of it.
        for (size_t opt = 0; opt < std::size(ofPlayer.opts); opt++)
            info->externalStat.opts[opt] += ofPlayer.opts[opt];
        info->externalBuff = i < externalBuffs.size() ? externalBuffs[i] : nullptr;
        info->costumeDef = arenaPlayer.FindCostumeItemDef(int(i));
    }
}
