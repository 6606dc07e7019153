#include "Framework/Time/ClockManager.h"
#include "Protocol/FriendCommands.h"

// Without a server: friends who do not exist.
static Friend MakeSample(std::string_view name, int number, std::string_view guild, int portrait)
{
    constexpr int64_t hour = 3'600'000;
    return {.name = std::string(name) + std::to_string(number),
        .guildName = std::string(guild),
        .portrait = portrait,
        .lv = number,
        .modifiedTime = ClockManager::serverTime() - (number + 1) * hour};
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
