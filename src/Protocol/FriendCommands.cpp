#include "Protocol/FriendCommands.h"

#include "Engine/Base/Numbers.h"
#include "Ports/INimboFriends.h"

// ---- Without a server: friends who do not exist ----

static Friend MakeSample(std::string_view name, int number, std::string_view guild, int portrait)
{
    return {
        .name = std::string(name) + std::to_string(number), .guildName = std::string(guild), .portrait = portrait, .lv = number};
}

static FriendListStatus MakeSampleStatus()
{
    FriendListStatus status;
    for (int i = 0; i < 4; i++) {
        status.friends.push_back(MakeSample("Robin", i, "guild0", 0));
        status.invites.push_back({status.friends.back(), i});
    }
    return status;
}

void NetFindFriend::DoRequestOffline()
{
    result.page = FindPage{1, 1};
    for (int i = 0; i < 4; i++)
        result.friends.push_back(MakeSample("Juniper", i, "qze" + std::to_string(i), i));
}

void NetGetGameFriendListStatus::DoRequestOffline() { result.status = MakeSampleStatus(); }
void NetAcceptGameFriendInvite::DoRequestOffline() { result.status = MakeSampleStatus(); }
void NetTerminateFriend::DoRequestOffline() { result.status = MakeSampleStatus(); }

// ---- Other networks ----

NetInviteSNSFriend::NetInviteSNSFriend(InviteType type, std::vector<std::string> receiverIds)
    : NetProtocolGeneric(RestUri2::InviteGame)
{
    param.inviteType = int(type);
    param.receiverIds = std::move(receiverIds);
    if (const MyFacebookInfo* own = INimboFriends::Get().GetMyFacebookInfo())
        param.snsId = own->appScopeId;
}

NetFacebookInvite::NetFacebookInvite(const std::vector<std::string>& ids) : NetProtocolGeneric(RestUri2::InvitedFriends)
{
    for (const std::string& id : ids)
        if (const auto uid = ParseInt(id))
            param.uids.push_back(*uid);
}
