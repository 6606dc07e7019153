#pragma once
#include <cstdint>

struct GuildwarLog;
struct GuildwarResource;
struct GuildwarSpotData;
struct GuildwarSpotNode;
struct GuildwarStatus;
struct GuildwarStatusChange;

// A war without a server: what land brings, what the other guilds do along their borders, and the accords of the nations. A round
// is a day. The player hears of it as he would of a server's news; what he has missed is made up when he returns.
class GuildwarOfflineWar {
public:
    static int64_t GetOpening();                    // of today's round
    static bool IsOn(const GuildwarStatus& war);    // its day isn't over

    static constexpr float expOfGrowth = 30;    // a minute, for each point that a spot's governors promise

    void GoOn();    // until now. Ends the round with its day.

    // A guild fights for a spot. `left` remains of its HP against that guild; with nothing left the spot is the guild's.
    void Attack(const GuildwarSpotData& spot, int attacker, int64_t left, int fighters);

    int64_t playedUntil = 0;    // 0: it has just begun

private:
    void PlayUntil(int64_t time);
    void GovernSpots(int minutes);
    void PayTeams(int minutes);
    void BringBeastsBack();
    const GuildwarSpotNode* FindTarget(int attacker) const;
    void Move();
    void MakeAccords(int step);
    void Tell(GuildwarStatusChange& change, const GuildwarLog* log);

    bool _isMissed = false;    // the player wasn't there
};
