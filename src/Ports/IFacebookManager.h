#pragma once
#include "Entity/Quest.h"
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

// The event in which players invite their friends from the social network.
class IFacebookManager : public Port<IFacebookManager> {
public:
    virtual ~IFacebookManager() = default;

    virtual std::string GetId() const { return {}; }    // the player's own, there. Empty while unknown
    virtual void SetId(const std::string&) {}

    virtual std::shared_ptr<TimedEvent> GetEvent() const { return nullptr; }    // null until there was one
    virtual int GetInvitedCount() const { return 0; }
    virtual Quests GetQuests() const { return {}; }
    virtual const QuestInfo* GetQuestInfoById(int /*id*/) const { return nullptr; }
    virtual void SetQuestStatus(const FacebookInviteFriends_Quest&) {}    // what a reply changed
};
