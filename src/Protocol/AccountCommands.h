#pragma once
#include "Entity/Account.h"
#include "Entity/CheckClockResult.h"
#include "Entity/PlayerStatus.h"
#include "Net/NetProtocolGeneric.h"

// The commands between the start of the client and the home scene, and those about the account itself.

// Asks the front server which servers, which bundles and which clients are current.
struct NetCheckVersion : NetProtocolGenericHTTP<CheckVersionParam, CheckVersionResult> {
    NetCheckVersion(int locType, int clientVersion, int osType, int marketType);
    void HandleResult() override;
};

// Logs in at the login server, by the portal's session or else by the device's account.
struct NetLogin : NetProtocolGenericHTTP<LoginParam, LoginResult> {
    static inline float LOGIN_TIMEOUT = 12;    // seconds; the version check may change it

    NetLogin(const std::string& lastStage, bool isFirst);
    void HandleResult() override;
};

struct NetCreateAccount : NetProtocolGenericHTTP<CreateAccountParam, DefaultResult> {
    explicit NetCreateAccount(const std::string& accountId);
};

struct NetRemoveAccount : NetProtocolGenericHTTP<DefaultParam, DefaultResult> {
    NetRemoveAccount() : NetProtocolGenericHTTP(RestUri2::DeprecateAccount) {}
    NetErrorResult OnNetError(const NetError& error) override;
};

// Levels and names behind account ids.
struct NetGetAccountSimpleStatus : NetProtocolGenericHTTP<GetAccountSimpleStatusParam, GetAccountSimpleStatusResult> {
    NetGetAccountSimpleStatus(const std::string& currVid, const std::string& usedVid);
};

// Enters the game session on a WebSocket that has just opened.
struct NetJoin : NetProtocolGeneric<NetJoinParam, DefaultResult> {
    static inline bool isFirst = true;    // until one succeeded

    NetJoin() : NetProtocolGeneric(RestUri2::Join) { param.isFirst = isFirst; }
};

struct NetCreatePlayer : NetProtocolGeneric<CreatePlayerParam, DefaultResult> {
    explicit NetCreatePlayer(const std::string& name);
};

// Fetches all that the player owns. The session applies the reply, which is large, and reads it only once.
struct NetGetPlayerStatus : NetProtocolGeneric<GetPlayerStatusParam, GetPlayerStatusResult> {
    static constexpr float REQUEST_TIMEOUT = 16;

    NetGetPlayerStatus() : NetProtocolGeneric(RestUri2::GetPlayerStatus) { timeout = REQUEST_TIMEOUT; }
    bool DoResponsePost(const NetResponseData&) override { return true; }
};

struct NetCheckClock : NetProtocolGeneric<DefaultParam, CheckClockResult> {
    NetCheckClock() : NetProtocolGeneric(RestUri2::CheckClock) { _showWaitingCursor = false; }
};

// Keeps the session alive while nothing else is sent.
struct NetPing : NetProtocolGeneric<DefaultParam, CheckClockResult> {
    NetPing() : NetProtocolGeneric(RestUri2::Ping) { _showWaitingCursor = false; }
    NetErrorResult OnNetError(const NetError& error) override;
};

struct NetAccountLink : NetProtocolGeneric<AccountLinkParam, DefaultResult> {
    NetAccountLink(std::string csCode, std::string userId, std::string idToken, int idType)
        : NetProtocolGeneric(RestUri2::AccountLink)
    {
        param.csCode = std::move(csCode);
        param.userId = std::move(userId);
        param.idToken = std::move(idToken);
        param.idType = idType;
    }
};

struct NetChangeNimboAccount : NetProtocolGeneric<LinkSNSParam, DefaultResult> {
    explicit NetChangeNimboAccount(std::string facebookId) : NetProtocolGeneric(RestUri2::ChangeNimboAccount)
    {
        param.linkType = 2;
        param.snsId = std::move(facebookId);
    }
    static bool DefaultErrorProcess(const NetError& error);    // true when there is nothing to say about it
};
