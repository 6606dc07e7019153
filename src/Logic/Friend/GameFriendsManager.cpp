/*
 * Turns the server's friend records into records for display and keeps the quests for inviting
 * people. The friend lists are replaced whole by their setters, while the quests are loaded and
 * sorted with a player status and then changed in place. The invite count and the rewards are both
 * read from that quest list.
 */
#include "Logic/Friend/GameFriendsManager.h"

#include "DB/FriendQuestDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Quest/QuestUtil.h"

DATA_MANAGER(GameFriendsManager)

// ---- People ----

static Reward PortraitOf(const Friend& person) { return Reward(RewardType::Character, 1, person.portrait); }

static std::vector<GameFriendInfo> ToInfos(const std::vector<Friend>& friends)
{
    std::vector<GameFriendInfo> infos;
    for (const Friend& person : friends)
        infos.push_back({.portrait = PortraitOf(person),
            .lv = person.lv,
            .connectionTime = person.modifiedTime,
            .name = person.name,
            .kingdomName = person.guildName,
            .uid = person.uid});
    return infos;
}

// Count, friends and requests are replaced together, so nothing of an earlier reply remains.
void GameFriendsManager::SetStatus(const FriendListStatus& status)
{
    _inviteCount = status.inviteCnt;
    _friends = ToInfos(status.friends);
    _inviteFriends.clear();
    for (const FriendInvite& invite : status.invites)
        _inviteFriends.push_back({.portrait = PortraitOf(invite),
            .id = invite.id,
            .lv = invite.lv,
            .inviteTime = invite.modifiedTime,
            .name = invite.name,
            .kingdomName = invite.guildName});
}

void GameFriendsManager::SetAdditionFriends(int page, int totalPages, const std::vector<Friend>& friends)
{
    _page = page;
    _totalPages = totalPages;
    _additionFriends = ToInfos(friends);
}

// ---- Rewards for inviting ----

void GameFriendsManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (!status->friendQuestListStatus)
        return;
    // The list is copied, but its entries are pointers, so the quests themselves stay shared with
    // the player status.
    _inviteQuests = status->friendQuestListStatus->quests;
    QuestUtil::Sort(_inviteQuests);
}

// New ones stay at the end until the next login.
void GameFriendsManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (changed.friendQuestListStatus)
        QuestUtil::ModifyQuestList(_inviteQuests, *changed.friendQuestListStatus);
}

int GameFriendsManager::GetInviteQuestCount() const
{
    // The progress is the first goal of the last quest: if that goal has 3 done, the answer is 3.
    // The two checks keep back() and goals[0] off empty lists.
    return _inviteQuests.empty() || _inviteQuests.back()->goals.empty() ? 0 : _inviteQuests.back()->goals[0].done;
}

std::vector<InviteRewardInfo> GameFriendsManager::GetInviteRewards() const
{
    std::vector<InviteRewardInfo> infos;
    if (_inviteQuests.empty())    // nobody counts yet: what friends will bring
        for (const FriendQuestDef* def : FriendQuestDB::Get().GetAllDefs())
            infos.push_back({.inviteDesc = def->Title(), .rewards = def->rewards()});
    for (const auto& quest : _inviteQuests) {
        // The entry is added before its definition is sought, so a quest without one keeps its
        // place with no description or rewards.
        InviteRewardInfo& info = infos.emplace_back();
        info.clear = quest->state == QuestState::DONE;
        if (const FriendQuestDef* def = FriendQuestDB::Get().FindDef(quest->sheetId)) {
            info.inviteDesc = def->Title();
            info.rewards = def->rewards();
        }
    }
    return infos;
}
