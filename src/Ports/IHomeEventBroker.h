#pragma once
#include "Engine/Base/Registry.h"
#include "Framework/Port.h"
#include "Ports/UiParam.h"

enum class TutorialCustomConditionType : int;
enum class UiId : int;

// What greets the player at home. A smaller number comes first.
ENUM(HomeEventId, int, Levelup, GuildNobilityLvUp, ChapterDialog, CreateNickNameUi, TutorialSystem, DailyAttentionBookUi,
    ChargingAttend, StarterPackage, FirstCharging, DailyMission, ContentsUnlock, GuildwarStartPopup)

// Keeps greetings until nothing else needs the player, and shows one after the other.
class IHomeEventBroker : public Port<IHomeEventBroker> {
public:
    virtual ~IHomeEventBroker() = default;

    // Opens a popup, or only calls back. In place of a waiting one of that kind; dropped while a tutorial runs.
    virtual void ReserveEvent(HomeEventId, UiId, UiParamPtr = {}, std::function<void()> /*onExec*/ = {}) {}
    void ReserveEvent(HomeEventId id, std::function<void()> onExec) { ReserveEvent(id, UiId{-1}, {}, std::move(onExec)); }
    virtual void RemoveAllEvents() {}

    // ---- What may be the moment for the next one ----

    virtual void OnHomeUiEnabled() {}
    virtual void OnTutorialEnd() {}    // a dialog at the end of a chapter, too
    // The tutorial that waits for this begins, at once or when there is time for it.
    virtual void OnTutorialCustomCondition(TutorialCustomConditionType) {}
};
