#pragma once
#include "Engine/Scene/Component.h"

ENUM(HelpButtonId, int, None, ArenaHelp, RaidHelp, GuildwarHelp, GuildwarLobbyHelp)

// Points to a help button, the first two times that its screen is made on a device: a second after the player can see the screen,
// for three seconds.
class HelpButtonIndicator : public Component {
public:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    enum class State { StartWait, Running };
    bool CanBeSeen() const;

    HelpButtonId _id{};
    int _repeatCnt = 2;
    float _startWaitTime = 1, _durationTime = 3;    // seconds
    float _timer = 0;
    State _state{};
    FIELDS_ON(HelpButtonIndicator, Component, _id, _repeatCnt, _startWaitTime, _durationTime)
};
