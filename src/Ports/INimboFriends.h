#pragma once
#include "Engine/Base/Delegate.h"
#include "Framework/Port.h"

#include <string>
#include <vector>

// The player on the social network, as the publisher's platform reports him.
struct MyFacebookInfo {
    std::string appScopeId, email, gender, language, country, userName, secondEmail, url, messageCount;
};

// Somebody whom the player knows on the platform or on the social network.
struct SNSFriendInfo {
    std::string vid;    // on the platform; empty for the social network's
    std::string uid, nickName, profileImageUrl, country;
    bool messageBlocked = false;    // takes no messages
};

namespace NimboFriendsConst {
    constexpr int InvitesLimit = 20;    // a day
}
enum class FriendListType { FLT_nimbo, FLT_Facebook };

// The friends that the publisher's platform knows. Only phones have it. Requests tell whether they were started; the answers come
// later, as events.
class INimboFriends : public Port<INimboFriends> {
public:
    virtual ~INimboFriends() = default;

    virtual const MyFacebookInfo* GetMyFacebookInfo() const { return nullptr; }    // null while unknown
    virtual std::string GetLoginType() const { return {}; }                        // "platform", "guest"

    virtual bool LoginAtFacebook() { return true; }
    virtual bool RequestFriendsAtNimbo() { return true; }
    virtual bool RequestFriendsAtFacebook(int /*count*/) { return true; }
    virtual bool InviteFriend() { return true; }
    virtual bool InviteFacebookFriend() { return true; }

    // The device's own windows for writing.
    virtual void SendSMS(const std::string& /*title*/, const std::string& /*message*/) {}
    virtual void SendEmail(const std::string& /*title*/, const std::string& /*message*/) {}

    static inline Event<> onFacebookLogin;
    static inline Event<const std::vector<SNSFriendInfo>&> onNimboFriends, onFacebookFriends;
    static inline Event<const std::vector<std::string>& /*ids*/> onFacebookInvited;
};
