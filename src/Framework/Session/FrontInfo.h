#pragma once
#include "Engine/Base/Delegate.h"
#include "Entity/Server.h"
#include "Framework/Session/SessionTypes.h"

// Who plays, and through which servers. The account's files are named by a hash of account name, mode and server location.
namespace FrontInfo {
    // ---- Mode: chosen once after each visit to the title ----

    OnlineMode onlineMode();
    inline bool HasSetOnlineMode() { return onlineMode() != OnlineMode::NotDefined; }
    inline bool _offlineTest() { return onlineMode() != OnlineMode::Online; }    // undecided counts as offline
    void SetOnlineMode(bool isOnline);                                           // a second choice is refused
    void ClearOnlineMode();
    void SetOnlineForUnitTest();

    // ---- Account ----

    const std::string& accountName();
    void SetAccountName(const std::string& name);    // kept in the preferences
    const std::string& accountHash();
    const std::string& oldStyleAccountHash();    // files from before there were server locations
    const std::string& playerFileEncKey();
    std::string GetDefaultAccountNameForOffline();
    // The name or the server location is another one now: forget what was loaded for the account.
    inline Event<> onAccountChanged;

    // ---- Session ----

    inline std::string Email, AccessToken, sessionId;    // empty without a session
    inline std::string loginSeverAddress, gameServerAddress, formalGameSeverAddress;
    inline ClientType remotedClientType = ClientType::CLIENT_TYPE_UNKNOWN;    // from the version check
    inline ServiceType serverServiceType = ServiceType::QA;                   // from the login
    inline std::string wantBundleId = "0", normalBundleVer, testBundleVer, lastStage;
    inline bool isWhite() { return remotedClientType < ClientType::CLIENT_TYPE_SUBMISSION; }
    inline bool CanService(int itemServiceType) { return itemServiceType >= int(serverServiceType); }

    // ---- Servers ----

    inline std::vector<Server> receivedServerList;
    inline void BuildServerList(const std::vector<Server>& servers) { receivedServerList = servers; }
    inline std::string activeServerName;
    int activeServerLoc();
    void SetActiveServerLoc(int location);
    int activeServerRegion();    // a developer may force one
    void SetActiveServerRegion(int region);
}
