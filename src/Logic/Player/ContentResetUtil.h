#pragma once
#include <functional>

struct PlayerStatus;

// Some contents begin a day of their own at some hour. Whoever shows one checks first whether its day has changed, and the server
// then renews it. Every check answers exactly once, at the latest when its request has failed.
namespace ContentResetUtil {
    using OnReset = std::function<void(bool hasReset)>;
    using OnChecked = std::function<void(bool hasDayChanged, bool hasReset)>;

    void CheckDailyMissionReset(OnReset onEnd);
    void CheckDailyMissionResetWithResetMsg(OnReset onEnd);    // tells the player, too
    void CheckGwarDailyMissionReset(OnReset onEnd);
    void CheckDailyAttentionBookReset(OnReset onEnd);    // a book that is full
    void CheckGuildReset(OnReset onEnd);                 // true: the guild's status is new
    bool CheckLostTowerReset();                          // only looks

    // Arena and raids share their day. With `resetServer` off they only look.
    void CheckArenaReset(OnReset onEnd);
    void CheckArenaReset(bool resetServer, OnChecked onEnd);
    void CheckRaidReset(bool resetServer, OnChecked onEnd);

    void BeginDaysForOffline(PlayerStatus& player);    // a player without day numbers has seen today's resets
}
