#pragma once
#include <cstdint>

struct GuildwarLog;
struct GuildwarSpotData;
struct GuildwarSpotNode;
struct GuildwarStatus;
struct GuildwarStatusChange;

// What the others do in a war without a server: the guilds fight on along their borders, and the nations make their accords. It
// reaches the player as the server's news would.
class GuildwarOfflineWar {
public:
    static bool IsOn(const GuildwarStatus& war);    // it lasts a day

    void OnEverySecond();    // of the map

    // A guild fights for a spot. `left` remains of its HP against that guild; with nothing left the spot is the guild's.
    static void Attack(const GuildwarSpotData& spot, int attacker, int64_t left, int fighters);

private:
    static void GovernSpots();
    static void BringBeastsBack();
    static const GuildwarSpotNode* FindTarget(int attacker);
    static void MakeAccords(int step);
    static void Tell(GuildwarStatusChange& change, const GuildwarLog* log);

    int _seconds = 0;
};
