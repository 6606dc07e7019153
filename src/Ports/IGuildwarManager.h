#pragma once
#include "Framework/Port.h"

#include <memory>
#include <string>

struct GuildwarStatus;
struct GuildwarStatusChange;

// The guild war, as the network and the screens know its keeper.
class IGuildwarManager : public Port<IGuildwarManager> {
public:
    virtual ~IGuildwarManager() = default;

    virtual bool IsGuildwarOpen() const { return false; }    // the server's clock stands in the hours of the player's guild

    virtual std::shared_ptr<GuildwarStatus> GetGameStatus() const { return nullptr; }    // none outside the war

    // What the bar at the top says of the war's resources.
    struct DashboardTexts {
        std::string tech, mana, supply, stability;
    };
    virtual DashboardTexts GetDashboardTexts() const { return {}; }

    virtual void OnGuildwarNoti(const GuildwarStatusChange&) {}

    // While its map is open. The second tick is the diplomacy clock's.
    virtual void OnEvery100ms() {}
    virtual void OnEverySecond() {}
};
