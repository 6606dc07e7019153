/*
 * Declares the requests around friends, with their parameters and replies; constructors move their
 * arguments into param and name the endpoint. Asking for the list, answering requests and ending
 * friendships share one result type, so each of them brings the whole list. The commands within
 * the game override DoRequestOffline, while those for other networks and the quest status don't.
 */
#pragma once
#include "Entity/Friend.h"
#include "Entity/Quest.h"
#include "Entity/Ranking.h"
#include "Net/NetProtocolGeneric.h"

// Friends: finding, asking, answering and leaving them; and inviting people who don't play yet.

struct FindFriendParam : DefaultParam {
    std::string name;    // empty: whom the server recommends
    int page = 0;
    FIELDS_ON(FindFriendParam, DefaultParam, name, page)
};
struct FindFriendResult : DefaultResult {
    // The offline answer sets this only if it found somebody.
    std::optional<FindPage> page;    // none: nobody was found
    std::vector<Friend> friends;
    FIELDS_ON(FindFriendResult, DefaultResult, page, friends)
};

struct NetFindFriend : NetProtocolGeneric<FindFriendParam, FindFriendResult> {
    NetFindFriend(std::string name, int page) : NetProtocolGeneric(RestUri2::FindFriend)
    {
        param.name = std::move(name);
        param.page = page;
    }
    void DoRequestOffline() override;
};

// ---- The list of friends ----

struct GetFriendListStatusResult : DefaultResult {
    FriendListStatus status;
    FIELDS_ON(GetFriendListStatusResult, DefaultResult, status)
};

struct NetGetGameFriendListStatus : NetProtocolGeneric<GetStatusParam, GetFriendListStatusResult> {
    NetGetGameFriendListStatus() : NetProtocolGeneric(RestUri2::GetFriendListStatus) {}
    void DoRequestOffline() override;
};

struct AcceptFriendInviteParam : DefaultParam {
    // Offline, these are looked up among the uids of the open requests; ids without a request are
    // skipped.
    std::vector<int64_t> ids;
    // Holds for all ids at once, so accepting some and rejecting others takes two requests.
    bool reject = false;
    FIELDS_ON(AcceptFriendInviteParam, DefaultParam, ids, reject)
};

struct NetAcceptGameFriendInvite : NetProtocolGeneric<AcceptFriendInviteParam, GetFriendListStatusResult> {
    NetAcceptGameFriendInvite(bool reject, std::vector<int64_t> ids) : NetProtocolGeneric(RestUri2::AcceptFriendInvite)
    {
        param.ids = std::move(ids);
        param.reject = reject;
    }
    void DoRequestOffline() override;
};

struct TerminateFriendParam : DefaultParam {
    std::vector<std::string> names;
    std::vector<int64_t> uids;
    FIELDS_ON(TerminateFriendParam, DefaultParam, names, uids)
};

struct NetTerminateFriend : NetProtocolGeneric<TerminateFriendParam, GetFriendListStatusResult> {
    // The arguments come in the opposite order to the fields. Offline, the uids alone decide who
    // is removed.
    NetTerminateFriend(std::vector<int64_t> uids, std::vector<std::string> names) : NetProtocolGeneric(RestUri2::TerminateFriend)
    {
        param.names = std::move(names);
        param.uids = std::move(uids);
    }
    void DoRequestOffline() override;
};

struct InviteFriendParam : DefaultParam {
    // Optional because NetFacebookInvite uses this struct too and fills in only the uids.
    // NetInviteGameFriend gives it a value even if the list is empty.
    std::optional<std::vector<std::string>> names;
    std::vector<int64_t> uids;
    FIELDS_ON(InviteFriendParam, DefaultParam, names, uids)
};

// The reply carries no list of friends, unlike those for answering requests and ending
// friendships.
struct NetInviteGameFriend : NetProtocolGeneric<InviteFriendParam, DefaultResult> {
    NetInviteGameFriend(std::vector<int64_t> uids, std::vector<std::string> names) : NetProtocolGeneric(RestUri2::InviteFriend)
    {
        param.names = std::move(names);
        param.uids = std::move(uids);
    }
    void DoRequestOffline() override;
};

// ---- People of other networks ----

ENUM(InviteType, int, None, Nimbo, Facebook)

struct InviteGameParam : DefaultParam {
    // An InviteType as a number.
    int inviteType = 0;
    std::vector<std::string> receiverIds;
    std::optional<std::string> snsId;    // the player's own id there
    FIELDS_ON(InviteGameParam, DefaultParam, inviteType, receiverIds, snsId)
};
struct InviteGameResult : DefaultResult {
    int inviteCnt = 0;    // that were sent today
    FIELDS_ON(InviteGameResult, DefaultResult, inviteCnt)
};

struct NetInviteSNSFriend : NetProtocolGeneric<InviteGameParam, InviteGameResult> {
    NetInviteSNSFriend(InviteType type, std::vector<std::string> receiverIds);
};

struct NetFacebookInvite : NetProtocolGeneric<InviteFriendParam, DefaultResult> {
    explicit NetFacebookInvite(const std::vector<std::string>& ids);    // whole numbers
};

// Sends nothing beyond the default parameters, and the quest entity itself serves as the result.
struct NetInviteFriendsQuestStatus : NetProtocolGeneric<DefaultParam, FacebookInviteFriends_Quest> {
    NetInviteFriendsQuestStatus() : NetProtocolGeneric(RestUri2::InvitedFriendsQuestStatus) {}
};
