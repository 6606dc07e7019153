/*
 * Prepares the mode-specific data that a raid, guild war or lost tower battle starts from. The
 * guild war queue hands out defenders in an endless loop. The lost tower context is filled in two
 * calls: Initialize1 takes over the server's status, then Initialize2 matches the chosen heroes
 * against the list that the first call stored.
 */
#include "Logic/Battle/ModeContexts.h"

#include "Entity/GuildwarChange.h"
#include "Entity/LostTower.h"
#include "Entity/Ranking.h"

#include <algorithm>

// These are defined here because the header only declares some of the element types of their
// vectors, which must be complete to be destroyed.
RaidContext::RaidContext() = default;
RaidContext::~RaidContext() = default;
GuildwarBattleCtx::GuildwarBattleCtx() = default;
GuildwarBattleCtx::~GuildwarBattleCtx() = default;
LostTowerBattleCtx::~LostTowerBattleCtx() = default;

void RaidContext::InitPlayingData()
{
    lastRecvHp = currHp;
    tempAccumDmg = 0;
}

// ---- Guild war ----

void GuildwarSpawnQueue::Init(BattlePlayerInfos allPlayerInfos, int repeatBeginIdx)
{
    // The index must not be negative; one past the end makes GetNext answer null.
    _allPlayerInfos = std::move(allPlayerInfos);
    _repeatBeginIdx = _iterator = repeatBeginIdx;
}

std::shared_ptr<BattlePlayerInfo> GuildwarSpawnQueue::GetNext()
{
    const int cnt = int(_allPlayerInfos.size());
    // Covers an empty list too, as the index is then at least 0.
    if (_repeatBeginIdx >= cnt)
        return nullptr;
    const auto next = _allPlayerInfos[size_t(_iterator)];
    // With 5 entries and a start index of 2 the order is 2, 3, 4, 2, 3 and so on.
    _iterator = _iterator + 1 < cnt ? _iterator + 1 : _repeatBeginIdx;
    return next;
}

// ---- Lost tower ----

LostTowerBattleCtx::LostTowerBattleCtx()
{
    // Both initializers write through these pointers, so none may be null.
    for (auto* buffs : {&allyExternalBuffs, &enemyExternalBuffs})
        for (auto& buff : *buffs)
            buff = std::make_shared<BattleExternalBuff2>();
}

// Must run before Initialize2, because it replaces the ally buffs and so drops the HP, MP and
// charNo written there.
void LostTowerBattleCtx::Initialize1(const LostTowerStatus& status, StageDifficultyType newDifficulty)
{
    difficulty = newDifficulty;
    currFloor = status.curFloor;
    _usedCharInfos = status.useCharInfo;
    // Rates of 0 or less are stored as -1.
    const auto orNone = [](int rate) { return rate > 0 ? rate : -1; };
    for (auto& buff : allyExternalBuffs) {
        buff = std::make_shared<BattleExternalBuff2>();
        buff->hpIncRate100 = orNone(status.accBuff.strength);
        buff->atkIncRate100 = orNone(status.accBuff.attack);
        buff->defIncRate100 = orNone(status.accBuff.defense);
    }

    // Without an enemy for this difficulty the ally side is already set, and the enemy side stays
    // as it was.
    if (size_t(difficulty) >= status.enemies.size())
        return;
    const LostTowerEnemy& enemy = status.enemies[size_t(difficulty)];
    enemyPortraitId = enemy.party.empty() ? 0 : enemy.party.front().charId;
    for (size_t i = 0; i < std::min(enemy.party.size(), std::size(enemyExternalBuffs)); i++) {
        BattleExternalBuff2& buff = *enemyExternalBuffs[i];
        buff.hpPer = enemy.party[i].hp;
        buff.mpPer = enemy.party[i].mp;
        if (enemy.npcBuff) {
            buff.atkMul100 = enemy.npcBuff->attack;
            buff.defMul100 = enemy.npcBuff->defense;
            buff.hpMul100 = enemy.npcBuff->strength;
        }
    }
}

void LostTowerBattleCtx::Initialize2(const int64_t (&allyCharNos)[4])
{
    for (size_t i = 0; i < std::size(allyCharNos); i++) {
        BattleExternalBuff2& buff = *allyExternalBuffs[i];
        buff.charNo = allyCharNos[i];
        if (buff.charNo == 0)
            continue;
        const auto used = std::ranges::find(_usedCharInfos, buff.charNo, &LostTowerCharInfo::charNo);
        // A hero missing from the list gets -1 for both values instead of a stored rest.
        buff.hpPer = used == _usedCharInfos.end() ? -1 : used->hp;
        buff.mpPer = used == _usedCharInfos.end() ? -1 : used->mp;
    }
}
