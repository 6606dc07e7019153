#include "Logic/Platform/NimboFriends.h"

#include "Engine/Base/AtStart.h"
#include "Logic/Platform/NimboLogic.h"
#include "Logic/Platform/QvAndroidPlugin.h"

NimboFriends& NimboFriends::Instance()
{
    static NimboFriends friends;
    return friends;
}

AT_START([] { INimboFriends::Fill(&NimboFriends::Instance()); })

void NimboFriends::AddFriend(FriendListType type, SNSFriendInfo info)
{
    if (type == FriendListType::FLT_nimbo)
        nimboFriends.push_back(std::move(info));
    else if (type == FriendListType::FLT_Facebook)
        facebookFriends.push_back(std::move(info));
}

std::string NimboFriends::GetLoginType() const { return NimboLogic::Instance().loginType; }

void NimboFriends::SendSMS(const std::string& title, const std::string& message) { QvAndroidPlugin::SendSMS(title, message); }
void NimboFriends::SendEmail(const std::string& title, const std::string& message) { QvAndroidPlugin::SendEmail(title, message); }
