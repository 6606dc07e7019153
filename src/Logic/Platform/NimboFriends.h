#pragma once
#include "Engine/Base/Value.h"
#include "Ports/INimboFriends.h"

#include <map>
#include <optional>

// The player's friends on the publisher's platform and on the social network, and his own name there. Requests to the platform
// count as begun, but while no build has the platform nothing comes of them.
class NimboFriends final : public INimboFriends {
public:
    static NimboFriends& Get();
    static NimboFriends& Instance() { return Get(); }

    std::vector<SNSFriendInfo> nimboFriends, facebookFriends;
    std::optional<MyFacebookInfo> myFacebookInfo;

    void AddFriend(FriendListType type, SNSFriendInfo info);
    // The answer to a request, as the platform gives it. The screens hear of it.
    void TakeFriends(FriendListType type, const std::vector<std::map<std::string, Value>>& people);
    static bool RequestFriendsAtGooglePlus() { return true; }

    const MyFacebookInfo* GetMyFacebookInfo() const override { return myFacebookInfo ? &*myFacebookInfo : nullptr; }
    std::string GetLoginType() const override;
    void SendSMS(const std::string& title, const std::string& message) override;
    void SendEmail(const std::string& title, const std::string& message) override;
};
