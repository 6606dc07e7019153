#include "DB/MonsterRushRankingRewardDB.h"
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IMonsterRushDataManager.h"

// Nobody tells the client how the player stands in the monster rush outside its ranking board, so his row has no place in it.
class MonsterRushDataManager final : public DataManager, public Fills<IMonsterRushDataManager> {
public:
    const MonsterRushRankingUserData& GetMyRankData() const override { return _myRankData; }
    std::vector<const MonsterRushRankingRewardDef*> GetRankingRewardDefList() const override
    {
        return MonsterRushRankingRewardDB::Get().GetAllDefs();
    }

private:
    MonsterRushRankingUserData _myRankData{.heroes = RankedPlayer::UnknownParty()};
};

DATA_MANAGER(MonsterRushDataManager)
