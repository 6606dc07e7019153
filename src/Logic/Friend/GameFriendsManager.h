/*
 * Serves friend lists, requests and invitation rewards to the rest of the game. The list getters
 * return copies, so a caller's list stays as it was when a later reply replaces the one held here.
 */
#pragma once
#include "Entity/Quest.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IGameFriendsManager.h"

// Keeps friends and requests as the last replies brought them, and the quests for inviting people.
class GameFriendsManager final : public EntityDataManager, public Fills<IGameFriendsManager> {
public:
    GameFriendsManager() : EntityDataManager(DataKeeper::GameFriendsManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    std::vector<GameFriendInfo> GetFriends() const override { return _friends; }
    std::vector<InviteFriendInfo> GetInvites() const override { return _inviteFriends; }
    void SetStatus(const FriendListStatus& status) override;

    int GetInviteCount() const override { return _inviteCount; }
    // Changes the number alone; the list of requests stays as it is until the next SetStatus, so
    // the two may differ.
    void SetInviteCount(int count) override { _inviteCount = count; }
    int GetInviteQuestCount() const override;
    std::vector<InviteRewardInfo> GetInviteRewards() const override;

    std::vector<GameFriendInfo> GetAdditionFriends() const override { return _additionFriends; }
    int GetAdditionFriendsPage() const override { return _page; }
    int GetAdditionFriendsTotalPages() const override { return _totalPages; }
    void SetAdditionFriends(int page, int totalPages, const std::vector<Friend>& friends) override;

private:
    // Page and total belong to _additionFriends and are set together with it.
    int _inviteCount = 0, _page = 0, _totalPages = 0;
    std::vector<GameFriendInfo> _friends, _additionFriends;
    std::vector<InviteFriendInfo> _inviteFriends;
    // The order matters here, since GetInviteQuestCount reads the last entry.
    Quests _inviteQuests;
};
