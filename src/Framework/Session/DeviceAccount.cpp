/*
 * Keeps the login name and, for a while, a second candidate in case the server does not know the
 * first. Find picks a name from what was kept, TryOtherName moves on to the candidate, and OnLogin
 * settles the matter and stores the name that worked. New login names go through SetLoginName,
 * which also gives FrontInfo the name that files bear.
 */
#include "Framework/Session/DeviceAccount.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"

#include <random>

static constexpr std::string_view loginNameSaveKey = "login_name";
static std::string login, otherLogin;

static void Forget()
{
    login.clear();
    otherLogin.clear();
}
AT_START([] { loop::onShutdown.Add<&Forget>(); })

const std::string& DeviceAccount::loginName() { return login; }

// Login and server location are both in the key: "bob" at location 2 has "bob.2.supportCode".
static std::string GetSupportCodeKey() { return Format("{0}.{1}.supportCode", login, FrontInfo::activeServerLoc()); }

void DeviceAccount::SetLoginName(const std::string& name)
{
    // The login must be set first, since the key is built from it. While no code is kept, the
    // login itself serves as account name.
    login = name;
    FrontInfo::SetAccountName(preferences::GetText(GetSupportCodeKey(), login));
}

// The location is part of the key, so the code has to be looked up again.
void DeviceAccount::OnServerChosen()
{
    if (!login.empty())
        SetLoginName(login);
}

// A server may take the support code for a name. Others know only the one that earlier versions made their accounts with.
void DeviceAccount::Find(const std::string& keptName, const std::string& supportCode)
{
    otherLogin.clear();
    // The preferences win over `keptName`, and the support code counts only when both are empty.
    std::string kept = preferences::GetText(loginNameSaveKey, keptName);
    if (kept.empty() && !supportCode.empty()) {
        kept = supportCode;
        otherLogin = FrontInfo::GetDefaultAccountNameForOffline();
    }
    if (!kept.empty())
        SetLoginName(kept);
}

// It is kept before the server hears of it: the answer may be lost.
void DeviceAccount::Make()
{
    std::random_device chance;
    const bool isChosen = !DeveloperConfig::Get().misc.loginId.empty();
    const std::string machine = FrontInfo::GetDefaultAccountNameForOffline();
    // A developer's login id is used as it stands. Otherwise two random numbers add 16 hex digits
    // to the machine's name.
    SetLoginName(isChosen ? machine : Format("{0}-{1:X8}{2:X8}", machine, chance(), chance()));
    preferences::SetText(loginNameSaveKey, login);
    preferences::Save();
}

bool DeviceAccount::TryOtherName()
{
    if (otherLogin.empty())
        return false;
    const bool isLast = login == otherLogin;
    if (isLast) {
        otherLogin.clear();
        Make();
    } else {
        SetLoginName(otherLogin);
    }
    return !isLast;
}

void DeviceAccount::OnLogin(const std::string& supportCode)
{
    // The server has accepted the current name, so the candidate is not needed any more.
    otherLogin.clear();
    preferences::SetText(loginNameSaveKey, login);
    if (supportCode.empty())
        return;
    FrontInfo::SetAccountName(supportCode);
    if (preferences::GetText(GetSupportCodeKey()) == supportCode)
        return;
    preferences::SetText(GetSupportCodeKey(), supportCode);
    preferences::Save();    // the next start looks for his files, however this one ends
}

void DeviceAccount::EraseKept()
{
    preferences::Erase(loginNameSaveKey);
    preferences::Save();
}

void DeviceAccount::Drop()
{
    Forget();
    EraseKept();
}
