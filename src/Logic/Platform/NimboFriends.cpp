/*
 * Keeps the friends from the platform and from the social network in two lists. TakeFriends turns
 * the raw maps of an answer into SNSFriendInfo records, files them through AddFriend and then
 * hands the finished list to the handler for it. The login type comes from NimboLogic, while SMS
 * and e-mail go out through QvAndroidPlugin.
 */
#include "Logic/Platform/NimboFriends.h"

#include "Engine/Base/AtStart.h"
#include "Logic/Platform/NimboLogic.h"
#include "Logic/Platform/QvAndroidPlugin.h"

NimboFriends& NimboFriends::Get()
{
    static NimboFriends friends;
    return friends;
}

// Fills the port at the start, so that its users needn't know this class.
AT_START([] { INimboFriends::Fill(&NimboFriends::Get()); })

void NimboFriends::AddFriend(FriendListType type, SNSFriendInfo info)
{
    if (type == FriendListType::FLT_nimbo)
        nimboFriends.push_back(std::move(info));
    else if (type == FriendListType::FLT_Facebook)
        facebookFriends.push_back(std::move(info));
}

void NimboFriends::TakeFriends(FriendListType type, const std::vector<std::map<std::string, Value>>& people)
{
    const bool isPlatform = type == FriendListType::FLT_nimbo;
    std::vector<SNSFriendInfo>& friends = isPlatform ? nimboFriends : facebookFriends;
    // An answer replaces the whole list, so an empty one leaves no friends.
    friends.clear();
    for (const auto& person : people) {
        const auto get = [&](const char* key) { return NimboLogic::GetText(person, key); };
        // This is a flag and GetText reads only texts, so it is looked up apart. A missing one
        // counts as not blocked.
        const auto blocked = person.find("messageBlocked");
        AddFriend(type,
            {.vid = isPlatform ? get("vid") : "",
                .uid = get(isPlatform ? "uid" : "facebookId"),
                .nickName = get("nickName"),
                .profileImageUrl = get("profileImageURL"),
                .country = isPlatform ? "" : get("country"),
                .messageBlocked = isPlatform && blocked != person.end() && blocked->second.AsBool()});
    }
    (isPlatform ? onNimboFriends : onFacebookFriends)(friends);
}

std::string NimboFriends::GetLoginType() const { return NimboLogic::Get().loginType; }

void NimboFriends::SendSMS(const std::string& title, const std::string& message) { QvAndroidPlugin::SendSMS(title, message); }
void NimboFriends::SendEmail(const std::string& title, const std::string& message) { QvAndroidPlugin::SendEmail(title, message); }
