/*
 * Answers the friend requests from two sources: OfflineBook keeps the uids of friends and open
 * requests, and OfflineOpponents supplies the person behind a uid. As the book holds only uids,
 * GetList makes each Friend anew whenever it is called. Accepting and ending change the book first
 * and build the list afterwards, so that the reply shows the new state.
 */
#include "Entity/PlayerStatus.h"
#include "Framework/Text/QvUtilText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/FriendCommands.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>

// Without a server: friends who do not exist. The book knows their numbers.

static Friend MakeFriend(int64_t uid)
{
    // The uid fixes how long ago he was last active, from 1 to 20 hours: uid 47 gives 47 % 20 + 1
    // = 8.
    constexpr int longest = 20;    // hours
    const ArenaEnemy player = OfflineOpponents::Get(uid);
    return {.name = player.name,
        .uid = uid,
        .guildName = player.guildName,
        .portrait = player.portrait,
        .badge = player.badge,
        .lv = player.lv + 1,    // his lists show it as it comes
        .modifiedTime = ClockManager::serverTime() - (uid % longest + 1) * DateUtil::HourInMillisec,
        .party = player.party};
}

static FriendListStatus GetList()
{
    FriendListStatus list;
    for (const int64_t uid : OfflineBook::Get().friends)
        list.friends.push_back(MakeFriend(uid));
    // The uid also serves as the id of the request, so NetAcceptGameFriendInvite can look up the
    // ids it gets in friendRequests directly.
    for (const int64_t uid : OfflineBook::Get().friendRequests)
        list.invites.push_back({MakeFriend(uid), uid});
    return list;
}

static bool IsFriend(int64_t uid) { return std::ranges::count(OfflineBook::Get().friends, uid) > 0; }

void NetGetGameFriendListStatus::DoRequestOffline() { result.status = GetList(); }

static bool StartsWith(const std::string& name, const std::string& beginning)
{
    // Cuts by bytes, not characters. A name shorter than the beginning is compared whole, as
    // substr from 0 doesn't throw.
    return TextUtil::IsSameName(name.substr(0, beginning.size()), beginning);
}

// By the beginning of a name, or whoever is around.
void NetFindFriend::DoRequestOffline()
{
    constexpr size_t most = 8;
    const int64_t self = IPlayerManager::Get().GetPlayerData().playerNo;
    for (int place = 0; place <= OfflineOpponents::people && result.friends.size() < most; place++) {
        const int64_t uid = OfflineOpponents::FindAt(place);
        // Without a name, places 4, 41, 78 and so on are recommended, so the same people come up
        // until they become friends.
        const bool isFitting = param.name.empty() ? place % 37 == 4 : StartsWith(OfflineOpponents::GetName(uid), param.name);
        if (isFitting && uid != self && !IsFriend(uid))
            result.friends.push_back(MakeFriend(uid));
    }
    if (!result.friends.empty())
        result.page = FindPage{1, 1};
}

// Everybody accepts at once.
void NetInviteGameFriend::DoRequestOffline()
{
    for (const int64_t uid : param.uids) {
        if (IsFriend(uid))
            Refuse(ErrorCode::AlreadyExcistFriendList);
        OfflineBook::Get().friends.push_back(uid);
        // If he had asked as well, his request is settled by this; otherwise he would be listed
        // both as a friend and as someone asking.
        std::erase(OfflineBook::Get().friendRequests, uid);
    }
}

void NetAcceptGameFriendInvite::DoRequestOffline()
{
    OfflineBook& book = OfflineBook::Get();
    // Erasing tells how many were removed, so an id without an open request, or one given twice,
    // adds no second friend. Rejecting clears the request as well.
    for (const int64_t uid : param.ids)
        if (std::erase(book.friendRequests, uid) > 0 && !param.reject)
            book.friends.push_back(uid);
    result.status = GetList();
}

void NetTerminateFriend::DoRequestOffline()
{
    std::erase_if(OfflineBook::Get().friends, [this](int64_t uid) { return std::ranges::count(param.uids, uid) > 0; });
    result.status = GetList();
}
