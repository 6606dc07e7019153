/*
 * Copies an arena opponent into a ranking record. Each field is assigned, so a reused record keeps
 * nothing of its former player.
 */
#include "Ports/RankedPlayer.h"

#include "Entity/ArenaBattlePlayer.h"

void RankedPlayer::Take(const ArenaEnemy& enemy)
{
    playerName = enemy.name;
    uid = enemy.uid;
    portraitId = enemy.portrait;
    badge = enemy.badge;
    nobility = enemy.nobility;
    lv = enemy.lv;
    ranking = enemy.rank;
    guildName = enemy.guildName;
    selfIntroduction = enemy.intro;
    leaderIdx = enemy.fixedLeaderIdx();
    // Summed up below, so it starts at zero: heroes of 100 and 250 give 350.
    power = 0;
    heroes.clear();
    for (const ArenaCharacter& hero : enemy.party) {
        heroes.push_back({.charId = hero.charId, .lv = hero.lv, .power = hero.power, .grade = hero.grade});
        power += hero.power;
    }
    guardianId = enemy.guardian ? enemy.guardian->guardianId : 0;
    guardianLv = enemy.guardian ? enemy.guardian->lv : 0;
}
