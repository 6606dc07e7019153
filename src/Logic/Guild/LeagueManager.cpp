#include "Entity/LeagueStatus.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Option/GameStatusData.h"

// Where the player's guild stands in the league, without a server. With one nobody tells.
class LeagueManager final : public EntityDataManager {
public:
    LeagueManager() : EntityDataManager(DataKeeper::LeagueManager) {}

    void InitForOffline() override { _leagueStatus = std::make_shared<LeagueStatus>(); }
    void SaveForOffline(GameStatusData& data) const override { data.leagueStatus = _leagueStatus; }
    void LoadForOffline(GameStatusData& data) override { _leagueStatus = data.leagueStatus; }

private:
    std::shared_ptr<LeagueStatus> _leagueStatus;    // none with a server
};

DATA_MANAGER(LeagueManager)
