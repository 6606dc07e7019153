/*
 * Holds mode, account name and server location, and derives from them the two MD5 hashes that name
 * the account's files. The setters of these three rebuild the hashes. When name or location really
 * changes, onAccountChanged is raised after the new value is in place but before the hashes are
 * rebuilt. The name is read from the preferences when it is first needed.
 */
#include "Framework/Session/FrontInfo.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Files/CryptUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Settings/DeveloperConfig.h"

static constexpr std::string_view accountNameSaveKey = "account_name";
static OnlineMode mode = OnlineMode::NotDefined;
static std::string name, hash, oldStyleHash;
static int serverLoc = 0, serverRegion = 0;

// Emptying `name` and `hash` also makes accountName() and accountHash() fetch or build them anew
// at the next question.
static void ForgetSession()
{
    using namespace FrontInfo;
    mode = OnlineMode::NotDefined;
    for (std::string* text : {&name, &hash, &oldStyleHash, &Email, &AccessToken, &sessionId, &loginSeverAddress,
             &gameServerAddress, &formalGameSeverAddress, &normalBundleVer, &testBundleVer, &lastStage, &activeServerName})
        text->clear();
    wantBundleId = "0";
    remotedClientType = ClientType::CLIENT_TYPE_UNKNOWN;
    serverServiceType = ServiceType::QA;
    receivedServerList.clear();
    serverLoc = serverRegion = 0;
}
AT_START([] { loop::onShutdown.Add<&ForgetSession>(); })

static void RebuildAccountHash()
{
    QvDebug::Log("_RebuildAccountHash()");
    // For "bob" at location 2, `hash` is made from "bob2" online and from "bob_2" offline or
    // undecided. The old style leaves the location out: "bob" or "bob_".
    const std::string base = FrontInfo::accountName() + (mode == OnlineMode::Online ? "" : "_");
    oldStyleHash = CryptUtil::GetMD5Hash(base);
    hash = CryptUtil::GetMD5Hash(base + std::to_string(serverLoc));
}

static void SetMode(OnlineMode newMode)
{
    mode = newMode;
    RebuildAccountHash();
}

OnlineMode FrontInfo::onlineMode() { return mode; }

void FrontInfo::SetOnlineMode(bool isOnline)
{
    QvDebug::Log(isOnline ? "set OnlineMode = True" : "set OnlineMode = False", LogColorTag::white);
    QvDebug::Assert(!HasSetOnlineMode(), "OnlineMode has already set.");
    // A second choice keeps the mode of the first.
    if (!HasSetOnlineMode()) {
        mode = isOnline ? OnlineMode::Online : OnlineMode::Offline;
        if (isOnline)
            QvDebug::Log("Online mode start.", LogColorTag::white);
    }
    RebuildAccountHash();
}

void FrontInfo::ClearOnlineMode()
{
    QvDebug::Log("Clear OnlineMode", LogColorTag::white);
    // An undecided mode hashes like offline, so the account's files are the offline ones from here
    // on.
    SetMode(OnlineMode::NotDefined);
}

// Skips the check for an earlier choice, so it can be called repeatedly.
void FrontInfo::SetOnlineForUnitTest() { SetMode(OnlineMode::Online); }

const std::string& FrontInfo::accountName()
{
    // Empty means not loaded yet; with nothing kept, the preferences are asked each time.
    if (name.empty())
        name = preferences::GetText(accountNameSaveKey);
    return name;
}

void FrontInfo::SetAccountName(const std::string& newName)
{
    // Live builds keep account names out of the log.
    if (!QvApplication::IsLiveMode())
        QvDebug::Log("account name: " + newName);
    preferences::SetText(accountNameSaveKey, newName);
    // Compared with the variable, not with accountName(): if nothing has loaded the name yet, even
    // the kept one counts as a change.
    const bool isOther = newName != name;
    name = newName;
    if (isOther)
        onAccountChanged();
    RebuildAccountHash();
}

const std::string& FrontInfo::accountHash()
{
    if (hash.empty())
        RebuildAccountHash();
    return hash;
}
const std::string& FrontInfo::oldStyleAccountHash() { return oldStyleHash; }
const std::string& FrontInfo::playerFileEncKey() { return KeySettings::Get().playerFileEncKey; }

std::string FrontInfo::GetDefaultAccountNameForOffline()
{
    const std::string& loginId = DeveloperConfig::Get().misc.loginId;
    return loginId.empty() ? QvApplication::GetMachineName() : loginId;
}

int FrontInfo::activeServerLoc() { return serverLoc; }
void FrontInfo::SetActiveServerLoc(int location)
{
    // The same location again raises no event and keeps the hashes.
    if (serverLoc == location)
        return;
    serverLoc = location;
    onAccountChanged();
    RebuildAccountHash();
}

int FrontInfo::activeServerRegion()
{
    const int forced = DeveloperConfig::Get().misc.forceRegion;
    // Zero or less forces nothing.
    return forced > 0 ? forced : serverRegion;
}
void FrontInfo::SetActiveServerRegion(int region) { serverRegion = region; }
