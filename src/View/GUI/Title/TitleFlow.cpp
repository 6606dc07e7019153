/*
 * Drives the title's states from the portal's start to the ready title and on into the realm.
 * ChangeState records a state and lets OnEnterState do its work, which may enter the next state at
 * once, so one call can run through several. Update ends the waits for the portal and for
 * permissions; callbacks wrapped in InThisState end others, and do nothing once another state has
 * been entered.
 */
#include "View/GUI/Title/TitleFlow.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ClientSettings.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Net/Networks.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPortal.h"
#include "Ports/ITitleScreen.h"
#include "Protocol/NetBehaviour.h"
#include "View/GUI/Title/TitleBoxes.h"

#include <algorithm>

using enum TitleState;

TitleFlow& TitleFlow::Get()
{
    static TitleFlow flow;
    return flow;
}

bool TitleFlow::HasFrontServer() { return !ClientSettings::Get().GetFrontServerUrl(QvApplication::GetBuildMode()).empty(); }

// ---- The engine ----

void TitleFlow::Begin()
{
    _isFirst = true;
    _version.reset();
    // Set directly rather than through ChangeState, so that no step runs and no listener is told
    // before Init.
    _state = None;
    if (NetBehaviour* session = Networks::netBehaviours[0])
        session->ResetContent();
    if (HasFrontServer()) {
        if (!FrontInfo::HasSetOnlineMode())
            FrontInfo::SetOnlineMode(true);
        const DeviceConfig& device = DeviceConfig::instance();
        // The stored account and code are passed on only when the portal needs no login.
        if (IPortal::Get().NeedsLogin())
            DeviceAccount::Find({}, {});
        else
            DeviceAccount::Find(device.devAccount, device.csCode);
        IMainFrame::Get().CreateGameLogic();
    }
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::Instance();    // from here on the phone can tell
    ChangeState(Init);
}

// Unlike Begin, this keeps _version and _isFirst as they are.
void TitleFlow::ReInitialize() { ChangeState(Init); }

// Entering the present state again is refused with an assert unless force is set. State, time and
// entry count are set before OnEnterState, because that call may already change the state again or
// wrap callbacks with the new _entry.
void TitleFlow::ChangeState(TitleState state, bool force)
{
    if (state == _state && !force)
        return QvDebug::Assert(false, "same state.");
    QvDebug::Log(Format("_ChangeState {0} -> {1}", EnumName(_state), EnumName(state)));
    _stateTime = 0;
    _state = state;
    // The new number makes callbacks wrapped earlier by InThisState go stale, even when force
    // enters the same state again.
    _entry++;
    // Init goes straight on to WaitKelmoraInit, so when Init's call returns here _entry is already
    // one higher, and listeners are told only of WaitKelmoraInit.
    const int entry = _entry;
    OnEnterState(state);
    if (entry == _entry)    // else a later state has told already
        onChanged();
}

void TitleFlow::SetStatus(std::string text)
{
    _status = std::move(text);
    onChanged();
}

void TitleFlow::OnEnterState(TitleState state)
{
    static constexpr std::pair<TitleState, std::string_view> lines[] = {{Init, "Init.."}, {WaitKelmoraInit, "InitKelmora.."},
        {CheckTerms, "CheckTerms.."}, {CheckPermission, "CheckPermission.."}, {CheckLanguage, "CheckLanguage.."},
        {CheckVersion, "CheckVersion.."}, {CheckBundleVersion, "CheckBundleVersion.."}, {Downloading, "Downloading.."},
        {CheckCBNS, "SendPatchCompletion.."}, {TitleState::CheckServerLocation, "CheckSeverId.."},
        {KelmoraLogin, "KelmoraLogin.."}, {Ready, ""}, {GameServerLogin, "GameServerLogin.."}, {CreatePlayer, "CreatePlayer.."},
        {GetPlayerStatus, "GetPlayerStatus.."}, {TitleState::EnterHome, "EnterHome.."}};
    // None, TitleAnimation and KelmoHealthCheck have no line and keep the former status. The text
    // is set without SetStatus, since ChangeState fires onChanged once the state has settled.
    const auto line = std::ranges::find(lines, state, &std::pair<TitleState, std::string_view>::first);
    if (line != std::end(lines))
        _status = line->second;

    switch (state) {
    case None:
    case WaitKelmoraInit: return;    // Update waits for the portal
    case Init: return ChangeState(WaitKelmoraInit);
    case CheckTerms: return ChangeState(CheckPermission);
    case CheckPermission: return CheckPermissions();
    case CheckLanguage:
        // Set before either way out, because entering CheckVersion runs its step at once.
        _checkVersionNextState = CheckBundleVersion;
        if (DeviceConfig::instance().firstLanguageSetting || !HasFrontServer())
            return ChangeState(CheckVersion);
        return ShowLanguageSelectUi(InThisState([this] { ChangeState(CheckVersion); }));
    case CheckVersion: return ProcessCheckVersion();
    case CheckBundleVersion: return OnCheckBundleVersion();
    case Downloading: return ProcessDownloading();
    case CheckCBNS: return ProcessCheckCBNS();
    // The qualifier is needed here and at EnterHome, where a method of the same name would hide
    // the state.
    case TitleState::CheckServerLocation: return CheckServerLocation();
    case TitleAnimation: return ChangeState(IPortal::Get().NeedsLogin() ? KelmoraLogin : Ready);
    case KelmoraLogin:
        return DoKelmoraLogin(InThisState([this](bool isOk) {
            if (isOk)
                ChangeState(Ready);
            else
                IMainFrame::Get().QuitApplication();
        }));
    case KelmoHealthCheck:
        QvDebug::Log("DoKelmoHealthCheck");
        IPortal::Get().HealthCheckServer(FrontInfo::activeServerLoc());
        return ChangeState(Ready);
    case Ready: return ProcessReady();
    case GameServerLogin: return ProcessGameServerLogin();
    case CreatePlayer: return ProcessCreatePlayer();
    case GetPlayerStatus: return ProcessGetPlayerStatus();
    case TitleState::EnterHome: return EnterHome();
    }
}

// The portal says how its start went, or nothing within 8 seconds.
void TitleFlow::Update(float seconds)
{
    _stateTime += seconds;
    if (_state == CheckPermission)
        return CheckPermissions();
    if (_state != WaitKelmoraInit)
        return;
    constexpr float patience = 8;
    const std::string result = IPortal::Get().GetInitResult();
    if (!result.empty() && QvApplication::IsMobileAndroid())
        QvDebug::Log("_OnState_WaitKelmoraInit " + result);
    if (result == "success")
        return ChangeState(CheckTerms);
    // Empty means no answer yet, so up to 8 seconds the flow keeps waiting. Past that, or with any
    // text but "success", it gives up.
    if (result.empty() && _stateTime <= patience)
        return;
    // Leaving the state before the box opens keeps the next Update from opening it again.
    ChangeState(None);
    if (result.empty())
        titleboxes::TellAndQuit("", "Kelmora initialization failed: " + Tr("네트웍_연결_이상"));
    else
        titleboxes::TellAndQuit("Kelmora", result);
}

// Android phones ask the player.
void TitleFlow::CheckPermissions()
{
    if (!QvApplication::IsMobileAndroid() || ITitleScreen::isPermissionGranted)
        return ChangeState(CheckLanguage);
    // The answer is only stored here; the next Update calls this method again, finds the flag set
    // and goes on to CheckLanguage. Until it is granted the flow stays in this state.
    ITitleScreen::isPermissionGranted = QvAndroidPlugin::IsPermissionGranted();
}

// ---- Names ----

std::string TitleFlow::GetServerName() const
{
    // Before a version result exists, the name comes from the stored location instead of the
    // active server.
    return _version ? FrontInfo::activeServerName : ResolveServerName(DeviceConfig::instance().serverLoc());
}

// Tries the servers of the version check first, then the client's settings, and at last gives the
// number itself: a location 7 that neither knows becomes "7".
std::string TitleFlow::ResolveServerName(int location) const
{
    if (_version)
        if (const auto server = std::ranges::find(_version->servers, location, &Server::locType);
            server != _version->servers.end())
            return server->name;
    const ServerLocationEntry* known = ClientSettings::Get().FindServerLocation(location);
    return known ? known->name : std::to_string(location);
}
