#pragma once
#include "Framework/Port.h"
#include "Ports/RankedPlayer.h"

struct MonsterRushRankingRewardDef;

using MonsterRushRankingUserData = RankedPlayer;

// The player in the ranking of the monster rush, and what its places earn.
class IMonsterRushDataManager : public Port<IMonsterRushDataManager> {
public:
    virtual ~IMonsterRushDataManager() = default;

    virtual const MonsterRushRankingUserData& GetMyRankData() const
    {
        static const MonsterRushRankingUserData nobody;
        return nobody;
    }
    int GetRankingValue() const { return GetMyRankData().ranking; }
    virtual std::vector<const MonsterRushRankingRewardDef*> GetRankingRewardDefList() const { return {}; }
};
