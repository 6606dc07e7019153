/*
 * Plain data records for the version check, login, joining and account services; none has logic of
 * its own. Requests build on DefaultParam and replies on DefaultResult, so the shared request
 * number, sending time, result code and state changes come with the base. Small records such as
 * DefInfoParam and AccountId have no base, because they travel inside others. Each record lists
 * its fields again in FIELDS or FIELDS_ON, and both lists agree, so a new field belongs in both.
 */
#pragma once
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Entity/RewardTables.h"
#include "Entity/Server.h"
#include "Entity/ServerStatus.h"
#include "Entity/WorldRaid.h"

// What travels while the client finds its server, logs in and joins.

ENUM(InspectionType, int, None, Regular, Extra)

// Kinds of account ids.
ENUM(IdType, int, NONE = -1, NORMAL = 0, DEV = 1, GUEST = 2, GOOGLE = 4, FACEBOOK = 5, NIMBO = 11, ENTER = 12, ADMIN = 999)

struct CheckVersionParam : DefaultParam {
    int clientVer = 0;
    int osType = 0, marketType = 0;
    int locType = 0;    // the server location that the player chose
    std::string deviceId;
    int langType = 0;
    FIELDS_ON(CheckVersionParam, DefaultParam, clientVer, osType, marketType, locType, deviceId, langType)
};

// Left at its defaults, this means no inspection, an unchanged login timeout and no forced update.
struct CheckVersionResult : DefaultResult {
    int inspectionType = 0;    // an InspectionType; the service rests from begin to end
    int64_t beginTime = 0, endTime = 0;
    std::string message;
    std::string clientUrl;    // where a newer client can be had
    int clientType = 0;       // a ClientType
    // The counterpart of clientVer in CheckVersionParam: if 12 comes back, a client that sent 11
    // is too old and one that sent 12 is not.
    int clientVer = 0;        // older clients are turned away
    std::string bundleUrl, bundleVer, normalBundleVer, testBundleVer;
    int locType = 0, region = 0;
    std::string loginDomain, serverDomain, serverName;
    int loginTimeout = 0;    // seconds; 0: as it was
    bool forceUpdate = false;
    std::vector<Server> servers;
    FIELDS_ON(CheckVersionResult, DefaultResult, inspectionType, beginTime, endTime, message, clientUrl, clientType, clientVer,
        bundleUrl, bundleVer, normalBundleVer, testBundleVer, locType, region, loginDomain, serverDomain, serverName,
        loginTimeout, forceUpdate, servers)
};

// A reward table that the client keeps; 0: none.
struct DefInfoParam {
    int defInfoType = 0;    // an InfoType
    int hash = 0;
    FIELDS(DefInfoParam, defInfoType, hash)
};
// What becomes of it; 0: drop it.
struct DefInfoResult {
    // The braces set the zero value, so a record that nobody has filled still holds a defined
    // type.
    InfoType defInfoType{};
    int hash = 0;
    FIELDS(DefInfoResult, defInfoType, hash)
};

// Besides who logs in, this tells what the client already has. An entry of defInfoKeys with hash 0
// says that it holds no table of that type; LoginResult answers in the same terms through its
// base, GetInfoResult.
struct LoginParam : DefaultParam {
    std::string accountId, nimboUId, nimboDeviceId, deviceId, enterSessionKey;
    // Starts as NORMAL (0), not as NONE (-1), so a guest or linked account has to set it
    // explicitly.
    int idType = 0;    // an IdType
    std::string passwd;
    bool isFirst = false, getStatus = false;
    std::string phone, uuid, deviceToken, modelName, mcc;
    int osType = 0;
    std::string osVer;
    int marketType = 0, clientVer = 0;
    std::string bundleVer, appScopedId;
    std::vector<DefInfoParam> defInfoKeys;
    int64_t lastGuildChatId = 0, lastWhisperId = 0;
    // backupTutorial starts at 2, unlike its neighbours, so a record cleared to zeros is not the
    // same as a fresh one.
    int langType = 0, backupTutorial = 2, action = 0;
    std::string userId, idToken, lastStage;
    FIELDS_ON(LoginParam, DefaultParam, accountId, nimboUId, nimboDeviceId, deviceId, enterSessionKey, idType, passwd, isFirst,
        getStatus, phone, uuid, deviceToken, modelName, mcc, osType, osVer, marketType, clientVer, bundleVer, appScopedId,
        defInfoKeys, lastGuildChatId, lastWhisperId, langType, backupTutorial, action, userId, idToken, lastStage)
};

// The reward tables that changed.
struct GetInfoResult : DefaultResult {
    // Tells what becomes of the tables by type and hash, while the lists below hold the rows
    // themselves.
    std::vector<DefInfoResult> defInfoKeys;
    std::vector<::EventInfo> EventDB;
    // Member and type share a name here. The leading `::` picks the type at global scope; without
    // it the name would change its meaning within the struct, which C++ doesn't allow.
    std::vector<::AttentionRewardInfo> AttentionRewardInfo;
    std::vector<AttentionRewardBaseInfo> NewUserAttentionRewardInfo, ComebackAttentionRewardInfo;
    std::vector<::AttentionAccRewardInfo> AttentionAccRewardInfo;
    std::vector<::NewMercenaryRankingRewardInfo> NewMercenaryRankingRewardInfo;
    std::vector<::EventPlayTimeRewardInfo> EventPlayTimeRewardInfo;
    std::vector<WorldRaidRewardInfo> WorldRaidRewardDB;
    FIELDS_ON(GetInfoResult, DefaultResult, defInfoKeys, EventDB, AttentionRewardInfo, NewUserAttentionRewardInfo,
        ComebackAttentionRewardInfo, AttentionAccRewardInfo, NewMercenaryRankingRewardInfo, EventPlayTimeRewardInfo,
        WorldRaidRewardDB)
};

// Builds on GetInfoResult, so one reply can both log in and renew reward tables, and code that
// takes a GetInfoResult can handle it too.
struct LoginResult : GetInfoResult {
    // Null until something fills it, so test it before use.
    std::shared_ptr<ServerStatus> serverStatus;
    int serviceType = 0;    // a ServiceType
    std::string csCode;     // names the player to the customer service
    bool needCreatePlayer = false;
    FIELDS_ON(LoginResult, GetInfoResult, serverStatus, serviceType, csCode, needCreatePlayer)
};

struct CreateAccountParam : DefaultParam {
    std::string accountId;
    int idType = 0;    // an IdType
    std::string passwd, deviceId;
    FIELDS_ON(CreateAccountParam, DefaultParam, accountId, idType, passwd, deviceId)
};

struct CreatePlayerParam : DefaultParam {
    std::string name, deviceId;
    FIELDS_ON(CreatePlayerParam, DefaultParam, name, deviceId)
};

struct NetJoinParam : DefaultParam {
    bool isFirst = false;
    FIELDS_ON(NetJoinParam, DefaultParam, isFirst)
};

struct AccountLinkParam : DefaultParam {
    std::string csCode, userId, idToken;
    int idType = 0;
    FIELDS_ON(AccountLinkParam, DefaultParam, csCode, userId, idToken, idType)
};

struct LinkSNSParam : DefaultParam {
    int linkType = 0;
    std::string snsId;
    FIELDS_ON(LinkSNSParam, DefaultParam, linkType, snsId)
};

struct ChangeLangParam : DefaultParam {
    int langType = 0;
    FIELDS_ON(ChangeLangParam, DefaultParam, langType)
};

struct CompleteBundleParam : DefaultParam {
    std::string nimboDeviceId, accountId;
    int osType = 0, marketType = 0;
    FIELDS_ON(CompleteBundleParam, DefaultParam, nimboDeviceId, accountId, osType, marketType)
};

struct SearchAccountParam : DefaultParam {
    std::string accountId;
    int idType = 0;
    FIELDS_ON(SearchAccountParam, DefaultParam, accountId, idType)
};
// Has room for one account only, unlike GetAccountSimpleStatusResult, which holds a list.
struct SearchAccountResult : DefaultResult {
    std::string name;
    int portrait = 0, badge = 0, lv = 0;
    FIELDS_ON(SearchAccountResult, DefaultResult, name, portrait, badge, lv)
};

// Keeps the kind beside the id, so one request can mix, say, a guest (2) and a Google account (4).
struct AccountId {
    int idType = 0;
    std::string id;
    FIELDS(AccountId, idType, id)
};
struct GetAccountSimpleStatusParam : DefaultParam {
    std::vector<AccountId> accountIds;
    FIELDS_ON(GetAccountSimpleStatusParam, DefaultParam, accountIds)
};
struct AccountSimpleStatus {
    std::string name;
    int lv = 0, vipLv = 0;
    FIELDS(AccountSimpleStatus, name, lv, vipLv)
};
// An entry carries neither id nor idType, so what ties it to one of the requested accountIds is
// its place in the list; sorting the list loses that.
struct GetAccountSimpleStatusResult : DefaultResult {
    std::vector<AccountSimpleStatus> simpleStatus;
    FIELDS_ON(GetAccountSimpleStatusResult, DefaultResult, simpleStatus)
};
