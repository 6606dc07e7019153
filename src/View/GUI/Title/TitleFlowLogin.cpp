// From the touch on the title to the realm.
#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Entity/Shop.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvVersion.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/PopupStatus.h"
#include "Net/NetUtil.h"
#include "Net/Networks.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/NetBehaviour.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Title/TitleBoxes.h"
#include "View/GUI/Title/TitleFlow.h"
#include "View/Util/CreatePlayer.h"
#include "View/Util/DemoBattle.h"

using enum TitleState;

// ---- The portal ----

void TitleFlow::DoKelmoraLogin(std::function<void(bool isOk)> onComplete)
{
    QvDebug::Log("DoKelmoraLogin");
    // A login that succeeds without a user name in the session counts as failed too. On failure
    // onComplete(false) waits until the player has answered the box, so the caller can't move on
    // beneath it.
    IPortal::Get().Login([this, onComplete](bool isOk, const std::string& result) {
        const IPortal::Session* session = IPortal::Get().GetSession();
        const bool hasName = session && !session->userName.empty();
        if (!isOk || !hasName) {
            SetStatus("KelmoraLogin.. Failed.");
            QvDebug::Log(isOk ? "(error: no userName!)" : "(error: " + result + ")");
            return titleboxes::Show("", isOk ? "Kelmora login failed(2)." : "Kelmora login failed.", MsgBoxType::Ok,
                [onComplete](bool) { onComplete(false); });
        }
        // The name is stored before onChanged and onReLogin, so that whoever listens finds the new
        // login and not the one it replaces. onComplete(true) comes last, because it may take the
        // flow to another state.
        DeviceAccount::SetLoginName(session->userName);
        onChanged();
        onReLogin();
        IPortal::Get().HealthCheckServer(FrontInfo::activeServerLoc());
        IPortal::Get().SendCustomTracking("terms.complete");
        onComplete(true);
    });
}

// The title may still wait for the first login, which this one replaces.
void TitleFlow::DoKelmoReLogin()
{
    // The extra true goes with the calls that enter the state the flow is already in. Here it
    // starts the waiting login step afresh, with that step's own way onward.
    if (_state == KelmoraLogin)
        return ChangeState(KelmoraLogin, true);
    // In other states the login changes only the account, and the flow stays where it is. The
    // empty callback is enough, since DoKelmoraLogin shows failures and announces success itself.
    DoKelmoraLogin([](bool) {});
}

// ---- Ready ----

void TitleFlow::ProcessReady()
{
    // The test for a missing _version comes first, because serverDomain can't be read without a
    // reply. The Ready passed along brings the flow back here once a server has been chosen and
    // checked.
    if (HasFrontServer() && (!_version || _version->serverDomain.empty()))
        return ChangeServerAndCheckVersion(Ready);
    NetUtil::UnloadWaitingUIAndConnectingUi();
}

void TitleFlow::OnClickTouchScreen()
{
    // After the first touch has moved the state on to GameServerLogin, further touches end here,
    // so one login isn't started twice.
    if (_state != Ready)
        return;
    if (!HasFrontServer())
        return StartOffline();
    if (!_version->serverDomain.empty())
        return ChangeState(GameServerLogin);
    titleboxes::Show(Tr("알림"), Tr("접속할_수_없는_서버입니다."), MsgBoxType::Ok, {});
}

void TitleFlow::OnClickServerSelectBt()
{
    if (FrontInfo::receivedServerList.empty())
        return talk::Toast(Tr("There is no selectable server."));
    // The flow stays in Ready while the chosen server is checked in the background. Only an error
    // leaves it, for the full CheckVersion step.
    ShowLocationSelectUi(false, InThisState([this](bool isChanged) {
        if (!isChanged)
            return;
        // On success onChanged fires twice: here for the choice, and again from TakeVersion when
        // the reply has come.
        onChanged();
        SendCheckVersion(InThisState([this](const NetError* error) {
            if (!error)
                return ShowServerChanged();
            _checkVersionNextState = Ready;    // asks again, with its own boxes
            ChangeState(CheckVersion);
        }));
    }));
}

void TitleFlow::OnClickLangSelectBt()
{
    ShowLanguageSelectUi(InThisState([this] { ChangeState(CheckVersion); }));
}

// ---- The game server ----

void TitleFlow::ProcessGameServerLogin()
{
    if (DeviceAccount::loginName().empty())    // a device without a portal has an account of its own
        DeviceAccount::Make();
    // Any error code leads back to Ready, where another touch tries again. After a good login,
    // only SuccessAndPlayerCreated skips the making of a player.
    Networks::netBehaviours[0]->StartLogin(InThisState([this](int errorCode) {
        if (errorCode != 0)
            return ChangeState(Ready);
        ITutorialManager::Get().Initialize(false);
        const auto result = Networks::netBehaviours[0]->GetLoginResultState();
        ChangeState(result == NetBehaviour::LoginResultState::SuccessAndPlayerCreated ? GetPlayerStatus : CreatePlayer);
    }),
        true);
}

void TitleFlow::ProcessCreatePlayer()
{
    // The popup opens from the callback, so it comes after the demo battle, or at once when the
    // battle is left out.
    WelcomeNewPlayer(InThisState([this] {
        UiUtil::ShowCreatePlayerUi(false, DeviceConfig::instance().csCode, InThisState([this](bool isCreated) {
            if (isCreated)
                ChangeState(GetPlayerStatus);
        }));
    }));
}

// He fights a battle first, unless his device is too small for it.
void TitleFlow::WelcomeNewPlayer(Callback onComplete)
{
    constexpr int neededMemory = 800;    // megabytes
    const int forced = DeveloperConfig::Get().misc.forceDemoBattle;
    DeviceConfig& device = DeviceConfig::instance();
    // A forced value of 1 passes whatever the device or version says, and 2 skips the battle
    // unconditionally. With 0, an undone battle on V290 or later goes on to the memory test, which
    // holds for a forced battle as well.
    if (forced != 1 && (device.demoBattleDone || QvVersion::Current() < VersionTag::V290 || forced == 2))
        return onComplete();
    if (QvApplication::GetMemorySize() >= neededMemory)
        return PlayDemoBattleAndIntro(std::move(onComplete));
    // The battle is marked as done though it wasn't played: a device with 640 megabytes skips it
    // now, and at the next start already at the first test.
    device.demoBattleDone = true;
    DeviceConfig::Save();
    onComplete();
}

void TitleFlow::PlayDemoBattleAndIntro(Callback onComplete)
{
    const int forced = DeveloperConfig::Get().misc.forceDemoBattle;
    DeviceConfig& device = DeviceConfig::instance();
    // Coming from WelcomeNewPlayer, these conditions have just been met, so the test can only turn
    // away a different caller.
    if (forced != 1 && (device.demoBattleDone || forced == 2))
        return onComplete();
    // Saved before the battle starts, so a player who quits in the middle of it isn't sent through
    // it again.
    device.demoBattleDone = true;
    DeviceConfig::Save();
    GameViewUtil::PlayDemoBattle(std::move(onComplete));
}

void TitleFlow::ProcessGetPlayerStatus()
{
    Networks::netBehaviours[0]->GetPlayerStatus(InThisState([this](int errorCode) {
        // The enumerator needs its full name, because inside this class the method EnterHome hides
        // it.
        if (errorCode == 0)
            return ChangeState(TitleState::EnterHome);
        QvDebug::Log("GetPlayerStatus error: " + std::to_string(errorCode));    // the session has told the player
        GoBackToReady();
    }));
}

// The demo battle may have taken the title's place.
void TitleFlow::GoBackToReady()
{
    if (GuiManager::Get().FindUi(UiId::LiveTitleSceneMainUi))
        ChangeState(Ready);
    else
        IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
}

void TitleFlow::EnterHome()
{
    IPortal::Get().ShowIntroPage();
    // Without an account name the player goes back before the login is counted for the popups or
    // the title is closed.
    if (DeviceConfig::instance().csCode.empty())
        return titleboxes::Show(Tr("에러"), "No AccountName", MsgBoxType::Ok, InThisState([this](bool) { GoBackToReady(); }));
    PopupStatus::Get().IncreaseConditionCount(PopupConditionType::LOGIN);
    PopupStatus::Get().Save();
    // After a demo battle the title may be gone already, hence the test.
    if (const Ref<UiCtrl> title = GuiManager::Get().FindUi(UiId::LiveTitleSceneMainUi))
        title->Close();
    ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
    IContentsLockManager::Get().SetDemoBattleMode(false);
}

// A game of one's own on this device.
void TitleFlow::StartOffline()
{
    // The logic's old data goes first, before the offline account and mode are set up and the
    // player is read.
    ContentReset::parts[ContentReset::Logic]();
    FrontInfo::ClearOnlineMode();
    FrontInfo::SetAccountName("offline");
    ITutorialManager::Get().Initialize(false);
    IMainFrame::Get().StartOfflineMode();
    // It captures nothing, so it can still run after a long battle, even when the title is gone.
    const auto goHome = [] { ISceneLoadingManager::Get().LoadScene(SceneNames::Home); };
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // Only a player with neither level nor experience counts as new: level 0 with 5 experience
    // goes straight home.
    if (player.lv == 0 && player.exp == 0)
        WelcomeNewPlayer(goHome);
    else
        goHome();
}
