#pragma once
#include "Net/Entity/ArenaBattlePlayer.h"

// Players who do not exist: whom one fights without a server.
namespace OfflineOpponents {
    struct Hero {
        int charId = 0, lv = 0, grade = 0;
    };
    std::shared_ptr<ArenaBattlePlayer> Make(int lv, const std::vector<Hero>& heroes);
}
