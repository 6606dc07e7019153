/*
 * Gathers what the account commands send and applies what their replies bring. The constructors
 * read the device, the settings, the portal's session and the caches, so a request shows the state
 * at the moment it was built. The version check's reply sets the timeout that login and account
 * creation copy when they are built, so it counts only for those built afterwards. Login sends one
 * hash for each kept table, and its reply, matched by position, decides whether the cached table
 * is reused, replaced or cleared. The error handlers pick out the codes that need an answer of
 * their own.
 */
#include "Protocol/AccountCommands.h"

#include "Bundle/AssetBundleConfig.h"
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Preferences.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/QvVersion.h"
#include "Framework/Settings/ClientSettings.h"
#include "Logic/NetLogic.h"
#include "Net/NetLog.h"
#include "Net/NetSettings.h"
#include "Net/Networks.h"
#include "Ports/ICacheDataManager.h"
#include "Ports/IFacebookManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"
#include "Protocol/NetBehaviour.h"

namespace {
    // In the order in which the server answers for them.
    constexpr InfoType keptTables[] = {
        InfoType::INFO_TYPE_ATTENTION_REWARD,
        InfoType::INFO_TYPE_ATTENTION_ACC_REWARD,
        InfoType::INFO_TYPE_NEW_USER_ATTENTION_REWARD,
        InfoType::INFO_TYPE_COMEBACK_ATTENTION_REWARD,
        InfoType::INFO_TYPE_NEWMERCENARY_RANKING_REWARD,
        InfoType::INFO_TYPE_EVENTPLAYTIME_REWARD,
    };

    int OsTypeForServer()
    {
        // A PC goes out as 0, whatever its number in the enum; the other systems go out as their
        // enum number.
        const OsType type = QvApplication::GetOsType();
        return type == OsType::Pc ? 0 : int(type);
    }

    // Text that does not parse as a number, such as that of an id not yet stored, gives 0.
    int64_t ReadId(const std::string& key) { return ParseInt(preferences::GetText(key)).value_or(0); }
}

NetCheckVersion::NetCheckVersion(int locType, int clientVersion, int osType, int marketType)
    : NetProtocolGenericHTTP(RestUri2::CheckVersion, ClientSettings::Get().GetFrontServerUrl(QvApplication::GetBuildMode()))
{
    // A fixed limit, because the reply to this very command is what may change LOGIN_TIMEOUT.
    timeout = 12;
    param.clientVer = clientVersion;
    param.osType = osType;
    param.marketType = marketType;
    param.locType = locType;
    param.deviceId = QvApplication::GetDeviceId();
    param.langType = int(I18N::FilterLangForServer(I18N::CurrentLang()));
}

void NetCheckVersion::HandleResult()
{
    // Zero or less leaves the present timeout as it is, so that a reply without a value cannot set
    // the login's limit to nothing.
    if (result.loginTimeout >= 1)
        NetLogin::LOGIN_TIMEOUT = float(result.loginTimeout);
}

// The login server's address may be empty; the game server is then asked instead.
NetLogin::NetLogin(const std::string& lastStage, bool isFirst)
    : NetProtocolGenericHTTP(
        RestUri2::Login, FrontInfo::loginSeverAddress.empty() ? FrontInfo::gameServerAddress : FrontInfo::loginSeverAddress)
{
    timeout = LOGIN_TIMEOUT;
    const std::string& account = FrontInfo::accountName();
    // The session decides the kind of login: with one, its user name and key go out and passwd
    // stays unset; without one, the device's login name goes with the device password.
    if (const IPortal::Session* session = IPortal::Get().GetSession()) {
        param.idType = int(IdType::ENTER);
        param.accountId = session->userName;
        param.enterSessionKey = session->privateKey;
        param.mcc = session->mobileCountryCode;
    } else {
        param.idType = int(IdType::DEV);
        param.accountId = DeviceAccount::loginName();
        param.passwd = NetSettings::Get().devicePassword;
    }
    param.isFirst = isFirst;
    param.lastStage = lastStage;
    param.deviceId = QvApplication::GetDeviceId();
    param.modelName = QvApplication::GetMachineName();
    param.osType = OsTypeForServer();
    param.osVer = QvApplication::GetOsText();
    param.marketType = int(QvApplication::marketType());
    param.clientVer = QvVersion::Current().ToInt();
    param.bundleVer = AssetBundleConfig::BUNDLE_VERSION();
    param.appScopedId = IFacebookManager::Get().GetId();
    param.langType = int(I18N::FilterLangForServer(I18N::CurrentLang()));
    // The ids are kept per account: for an account "abc" the key is "abc.lastGuildChatId".
    param.lastGuildChatId = ReadId(account + ".lastGuildChatId");
    param.lastWhisperId = ReadId(account + ".lastWhisperId");
    // Comes before the loop, so that the hashes are asked for after the cache has been told whose
    // they are.
    ICacheDataManager::Get().SetPlayerId(account);
    // HandleResult compares the reply with this list index by index, so the order of the entries
    // matters.
    for (const InfoType type : keptTables)
        param.defInfoKeys.push_back({int(type), ICacheDataManager::Get().GetHash(type)});
}

void NetLogin::HandleResult()
{
    NetLogic::DoProcessServerStatus(protocolId, result.serverStatus);
    DeviceAccount::OnLogin(result.csCode);
    // The name is read anew, after OnLogin, so the tables below are stored under the name that
    // holds now and not the one from the constructor.
    ICacheDataManager::Get().SetPlayerId(FrontInfo::accountName());
    // The loop indexes the reply by the positions of the request, so both must be equally long.
    Require(result.defInfoKeys.size() == param.defInfoKeys.size(), "Mismatch DefInfoKey.");
    for (size_t i = 0; i < param.defInfoKeys.size(); i++) {
        const auto [type, hash] = result.defInfoKeys[i];
        const DefInfoParam& sent = param.defInfoKeys[i];
        Require(int(type) == sent.defInfoType, "Mismatch DefInfoKey's InfoType");
        // Sent 7 and answered 7: the cached table is reused. Answered 9: it is replaced from this
        // reply and kept under hash 9. Answered 0: it is cleared, even if 0 was sent, which is why
        // two equal zeros do not count as current.
        const bool isCurrent = hash == sent.hash && hash != 0;
        if (hash == 0)
            ICacheDataManager::Get().ClearData(type);
        else if (!isCurrent)
            ICacheDataManager::Get().UpdateData(type, result, hash);
        NetLog::Info("[Cache] " + EnumName(type) + (hash == 0 ? " Clear!" : isCurrent ? " Reuse!" : " Update!"));
    }
}

NetCreateAccount::NetCreateAccount(const std::string& accountId) : NetProtocolGenericHTTP(RestUri2::CreateAccount)
{
    // Copied at construction; a later change of LOGIN_TIMEOUT does not reach this request.
    timeout = NetLogin::LOGIN_TIMEOUT;
    param.accountId = accountId;
    param.idType = int(IdType::DEV);
    // The same password that NetLogin sends for a device account, so the new account can log in
    // with it.
    param.passwd = NetSettings::Get().devicePassword;
    param.deviceId = QvApplication::GetDeviceId();
}

// Only the refusal to a guild leader gets a message box of its own and is discarded; other codes
// return None.
NetErrorResult NetRemoveAccount::OnNetError(const NetError& error)
{
    if (error.code != ErrorCode::CannotTerminateGuildLeader)
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({Tr("오류"), Tr("국왕계정_탈퇴불가_알림")});
    return NetErrorResult::Discard;
}

// With a portal session both arguments are ignored and only the session's account is asked about.
// Otherwise the current device account comes first and the used one second.
NetGetAccountSimpleStatus::NetGetAccountSimpleStatus(const std::string& currVid, const std::string& usedVid)
    : NetProtocolGenericHTTP(RestUri2::GetSimpleStatus)
{
    if (const IPortal::Session* session = IPortal::Get().GetSession())
        param.accountIds = {{int(IdType::ENTER), session->userName}};
    else
        param.accountIds = {{int(IdType::DEV), currVid}, {int(IdType::DEV), usedVid}};
}

NetCreatePlayer::NetCreatePlayer(const std::string& name) : NetProtocolGeneric(RestUri2::CreatePlayer)
{
    param.name = name;
    param.deviceId = QvApplication::GetDeviceId();
}

// Negative codes and an expired session are discarded, so code -1 gives Discard and other positive
// codes give None.
NetErrorResult NetPing::OnNetError(const NetError& error)
{
    // Besides being discarded, an expired session makes the behaviour of this command's own
    // network forget its login.
    if (error.code == ErrorCode::SessionExpired)
        Networks::netBehaviours[_networkIndex]->ForgetLogin();
    return error.code < 0 || error.code == ErrorCode::SessionExpired ? NetErrorResult::Discard : NetErrorResult::None;
}

// An account that has already been changed gives true without a log entry; other errors are logged
// and give false.
bool NetChangeNimboAccount::DefaultErrorProcess(const NetError& error)
{
    if (error.code == ErrorCode::AlreadyChangedNimbo)
        return true;
    NetLog::Error(error.description);
    return false;
}
