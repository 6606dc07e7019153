#pragma once
#include "Engine/Base/Registry.h"
#include "Framework/Port.h"

#include <functional>

// What greets the player at home. A smaller number comes first.
ENUM(HomeEventId, int, Levelup, GuildNobilityLvUp, ChapterDialog, CreateNickNameUi, TutorialSystem, DailyAttentionBookUi,
    ChargingAttend, StarterPackage, FirstCharging, DailyMission, ContentsUnlock, GuildwarStartPopup)

// Keeps greetings until nothing else needs the player, and shows one after the other.
class IHomeEventBroker : public Port<IHomeEventBroker> {
public:
    virtual ~IHomeEventBroker() = default;

    // In place of a waiting one of that kind. Dropped while a tutorial runs.
    virtual void ReserveEvent(HomeEventId, std::function<void()> /*onExec*/) {}
};
