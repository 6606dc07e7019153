/*
 * Fills in the invitations to people of other networks, whose ids go out either as text, with the
 * player's own Facebook id if it is known, or as numbers.
 */
#include "Protocol/FriendCommands.h"

#include "Engine/Base/Numbers.h"
#include "Ports/INimboFriends.h"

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
    // Ids that ParseInt can't read are left out silently, so fewer may be sent than were given.
    for (const std::string& id : ids)
        if (const auto uid = ParseInt(id))
            param.uids.push_back(*uid);
}
