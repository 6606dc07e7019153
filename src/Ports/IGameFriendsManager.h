#pragma once
#include "Entity/Friend.h"
#include "Entity/Reward.h"
#include "Framework/Port.h"

#include <string>
#include <vector>

// A friend, or somebody who could become one.
struct GameFriendInfo {
    Reward portrait;    // a hero
    int lv = 0;
    int64_t connectionTime = 0;    // when he was last there
    std::string name, kingdomName;
    int64_t uid = 0;
};

// Somebody who asked the player to be his friend.
struct InviteFriendInfo {
    Reward portrait;
    int64_t id = 0;    // of the request
    int lv = 0;
    int64_t inviteTime = 0;
    std::string name, kingdomName;
};

// What the player gets for inviting so many.
struct InviteRewardInfo {
    std::string inviteDesc;
    bool clear = false;
    std::vector<Reward> rewards;
};

// The player's friends, as the last replies told them, and the rewards for inviting people.
class IGameFriendsManager : public Port<IGameFriendsManager> {
public:
    virtual ~IGameFriendsManager() = default;

    virtual std::vector<GameFriendInfo> GetFriends() const { return {}; }
    virtual std::vector<InviteFriendInfo> GetInvites() const { return {}; }
    virtual void SetStatus(const FriendListStatus&) {}

    virtual int GetInviteCount() const { return 0; }    // invitations sent today
    virtual void SetInviteCount(int) {}
    virtual int GetInviteQuestCount() const { return 0; }    // people who came
    virtual std::vector<InviteRewardInfo> GetInviteRewards() const { return {}; }

    // Whom the player could ask: one page of many.
    virtual std::vector<GameFriendInfo> GetAdditionFriends() const { return {}; }
    virtual int GetAdditionFriendsPage() const { return 0; }
    virtual int GetAdditionFriendsTotalPages() const { return 0; }
    virtual void SetAdditionFriends(int /*page*/, int /*totalPages*/, const std::vector<Friend>&) {}
};
