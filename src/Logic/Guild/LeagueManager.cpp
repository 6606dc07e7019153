#include "Entity/LeagueStatus.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Option/GameStatusData.h"

// Keeps where the player's guild stands in the league, in games without a server. A server sends nothing of the kind.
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
