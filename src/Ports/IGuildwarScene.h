#pragma once

struct GuildwarStatusChange;

// A scene manager that shows a part of the guild war: its map, or one of its battles.
class IGuildwarScene {
public:
    virtual ~IGuildwarScene() = default;

    virtual void OnGuildwarClosed() {}
    virtual void OnGuildwarChange(const GuildwarStatusChange&) {}    // before the guild-war manager hears of it
    virtual void OnGuildwarSyncProblem() {}                          // somebody else decided the battle
    virtual bool HasGuildwarEndedBattle() const { return false; }
};
