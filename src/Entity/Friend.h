#pragma once
#include "Entity/ArenaBattlePlayer.h"

// Another player as lists of friends know him.
struct Friend {
    std::string name;
    int64_t uid = 0;    // his playerNo
    std::string guildName;
    int portrait = 0;    // a hero's charId
    int badge = 0, lv = 0;
    int64_t modifiedTime = 0;    // when he was last there, or asked to be a friend
    std::vector<ArenaCharacter> party;
    FIELDS(Friend, name, uid, guildName, portrait, badge, lv, modifiedTime, party)
};

// Somebody who would like to be one.
struct FriendInvite : Friend {
    int64_t id = 0;
    FIELDS_ON(FriendInvite, Friend, id)
};

struct FriendListStatus {
    int inviteCnt = 0;    // that the player has sent today
    std::vector<FriendInvite> invites;
    std::vector<Friend> friends;
    FIELDS(FriendListStatus, inviteCnt, invites, friends)
};
