#pragma once
#include "Entity/ArenaBattlePlayer.h"

// Without a server: all other players. None of them exists, but each has one name, one level, one party and one place, whoever asks
// and whenever. People are numbered by their strength: the first one's heroes are full-grown, the last ones have just begun.
// Members of kingdoms stand among them.
namespace OfflineOpponents {
    constexpr int people = 5'400;

    std::string GetName(int64_t uid);
    int GetLevel(int64_t uid);    // from 0
    std::vector<ArenaCharacter> GetParty(int64_t uid);

    // As lists show him, with his kingdom and his place in the arena. The player himself is known, too.
    ArenaEnemy Get(int64_t uid, int partyType = 0);
    std::shared_ptr<ArenaBattlePlayer> GetArmed(int64_t uid, int partyType = 0);    // with all he wears, ready for a battle

    // Places count from 0. Whom the player has overtaken stands one place lower.
    int GetPlace(int64_t uid);
    int64_t FindAt(int place);
    int64_t FindOfLevel(int lv, int64_t which);    // one of those at this level, or at the nearest that there is

    struct Hero {
        int charId = 0, lv = 0, grade = 0;
    };
    std::shared_ptr<ArenaBattlePlayer> Make(int lv, const std::vector<Hero>& heroes);    // with empty hands
}
