/*
 * Carries the mailbox between client and server: its contents, and the requests and replies that
 * read, accept, remove or send mail. The list and the text travel apart: a Mail has a title but no
 * body, which comes in ReadMailResult for the one id asked for. Accepting and removing take
 * several ids at once.
 */
#pragma once
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Entity/Reward.h"

// Numbering restarts at Gift and Guild, so Gift_Choice is 102 and GuildJoin 203. An entry inserted
// inside a group would shift those after it.
ENUM(MailType, int, None, Normal, FriendInvite, Gift = 101, Gift_Choice, Guild = 201, GuildInvite, GuildJoin)

struct Mail {
    int64_t id = 0;
    MailType type{};
    std::string sender, title;
    int64_t sendTime = 0;
    int64_t readTime = 0, acceptTime = 0;    // 0: not yet
    std::string guildName;
    int64_t expireTime = 0;
    std::vector<Reward> rewards;
    FIELDS(Mail, id, type, sender, title, sendTime, readTime, acceptTime, guildName, expireTime, rewards)
};

struct MailBoxStatus {
    int size = 0;    // how many mails it holds
    // No list is different from an empty one, so the counts can stand without the mails.
    std::optional<std::vector<std::shared_ptr<Mail>>> mails;
    int unreadMailNum = 0;
    FIELDS(MailBoxStatus, size, mails, unreadMailNum)
};

struct GetMailBoxStatusResult : DefaultResult {
    std::shared_ptr<MailBoxStatus> status;
    FIELDS_ON(GetMailBoxStatusResult, DefaultResult, status)
};

struct ReadMailParam : DefaultParam {
    int64_t id = 0;
    FIELDS_ON(ReadMailParam, DefaultParam, id)
};
struct ReadMailResult : DefaultResult {
    std::string body;
    FIELDS_ON(ReadMailResult, DefaultResult, body)
};

struct AcceptMailParam : DefaultParam {
    std::vector<int64_t> ids;
    int itemId = 0;    // what the player chose, when the gift leaves a choice
    FIELDS_ON(AcceptMailParam, DefaultParam, ids, itemId)
};
struct AcceptMailResult : DefaultResult {
    std::vector<Reward> basicRewards;
    int groupId = 0;
    FIELDS_ON(AcceptMailResult, DefaultResult, basicRewards, groupId)
};

struct RemoveMailParam : DefaultParam {
    std::vector<int64_t> ids;
    FIELDS_ON(RemoveMailParam, DefaultParam, ids)
};

struct SendMailParam : DefaultParam {
    MailType type{};
    std::vector<std::string> receivers;
    std::string title, body;
    FIELDS_ON(SendMailParam, DefaultParam, type, receivers, title, body)
};
