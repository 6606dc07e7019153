#pragma once

struct GuildwarLog;
struct GuildwarSpotNode;
struct GuildwarStatusChange;

// What the others do in a war without a server: the guilds fight on along their borders, and the nations make their accords. It
// reaches the player as the server's news would.
class GuildwarOfflineWar {
public:
    void OnEverySecond();    // of the map

private:
    static const GuildwarSpotNode* FindTarget(int attacker);
    static void Attack(const GuildwarSpotNode& target, int attacker);
    static void MakeAccords(int step);
    static void Tell(GuildwarStatusChange& change, const GuildwarLog* log);

    int _seconds = 0;
};
