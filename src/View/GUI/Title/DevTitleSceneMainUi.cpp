#include "View/GUI/Title/DevTitleSceneMainUi.h"

#include "DB/I18N.h"
#include "Entity/Account.h"
#include "Entity/Shop.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvVersion.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/PopupStatus.h"
#include "Net/Networks.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPortal.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/NetBehaviour.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/SceneManagers/SceneManager.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/CreatePlayer.h"
#include "View/Util/DemoBattle.h"

COMPONENT(DevTitleSceneMainUi)

static void Force3To2()
{
    if (ResolutionManager::Instance)
        ResolutionManager::Get().ForceSetOpDynamic(true, true);
}

void DevTitleSceneMainUi::OnInit()
{
    QvDebug::Log("DevTitleMainUi OnInit()");
    SoundManager::Get().PlayBgm("bgm_Title");
    if (NetBehaviour* session = Networks::netBehaviours[0]) {
        session->CloseSocket();
        session->ResetContent();
    }
    const std::string known = ClientSettings::Get().GetDevTitleSceneDefaultGameServerUrl();
    const std::string address = known == "n/a" ? "" : known;
    IPortal::Get().ForgetSession();
    if (FrontInfo::gameServerAddress.empty())
        FrontInfo::gameServerAddress = address;
    _customServerAddressFrameUi->Setup(address);
    if (FrontInfo::isWhite())
        SceneManager::onDeveloperGesture();    // shows the button to their options
    _buildInfo->SetText(Tr("버전_") + QvVersion::Current().ToString());
    _accountName->SetValue(DeviceAccount::loginName());
    _resolutionCheckBox2->Select(_forceResolution_3_2);
}

// ---- With a server ----

void DevTitleSceneMainUi::OnClickStartOnlineWithoutTutorial()
{
    QvDebug::Log("Start Online Without Tutorial.");
    ITutorialManager::Get().Initialize(true);
    StartOnline();
}

void DevTitleSceneMainUi::OnClickStartOnlineWithTutorial()
{
    QvDebug::Log("Start Online With Tutorial.");
    ITutorialManager::Get().Initialize(false);
    StartOnline();
}

// The title may have begun one already.
void DevTitleSceneMainUi::BeginSession(bool isOnline)
{
    ContentReset::parts[ContentReset::Logic]();
    FrontInfo::ClearOnlineMode();
    if (!isOnline)
        return IMainFrame::Get().StartOfflineMode();
    FrontInfo::SetOnlineMode(true);
    QvDebug::Log("_StartOnline - MainFrame.Instance.CreateGameLogic");
    IMainFrame::Get().CreateGameLogic();
}

void DevTitleSceneMainUi::StartOnline()
{
    if (std::exchange(_waitingLoginAck, true))
        return;
    if (_forceResolution_3_2)
        Force3To2();
    DeviceAccount::SetLoginName(_accountName->GetValue());
    BeginSession(true);
    OnSummitAccountName();
    QvDebug::Log("_StartOnline - StartLogin");
    DeviceConfig::instance().idType = int(IdType::DEV);
    Networks::netBehaviours[0]->StartLogin(
        [this, life = GetLife()](int errorCode) {
            if (life.IsAlive())
                OnLogin(errorCode);
        },
        true);
}

void DevTitleSceneMainUi::OnSummitAccountName()
{
    QvDebug::Log("_StartOnline - OnSummitAccountName");
    DeviceConfig::instance().devAccount = _accountName->GetValue();
    DeviceConfig::Save();
}

void DevTitleSceneMainUi::OnLogin(int errorCode)
{
    _waitingLoginAck = errorCode == 0;
    if (errorCode != 0)
        return;
    if (Networks::netBehaviours[0]->GetLoginResultState() == NetBehaviour::LoginResultState::SuccessAndPlayerCreated) {
        QvDebug::Log("플레이어가 있으므로 GetPlayerStatus");
        const bool isForced = DeveloperConfig::Get().misc.forceDemoBattle == 1;
        return GetPlayerStatus(this, isForced ? +[] { GameViewUtil::PlayDemoBattle(&EnterHome); } : &EnterHome);
    }
    GameViewUtil::PlayDemoBattle([screen = Ref(this), name = _accountName->GetValue()] {
        ISceneLoadingManager::Get().LoadScene(
            SceneNames::EmptyScene, {}, ScenePush::None, [screen, name] { CreatePlayer(screen, name); });
    });
}

// The battle before may have closed the screen: the way home goes on without it.
void DevTitleSceneMainUi::CreatePlayer(const Ref<DevTitleSceneMainUi>& screen, const std::string& name)
{
    UiUtil::ShowCreatePlayerUi(false, name, [screen](bool isCreated) {
        if (isCreated)
            GetPlayerStatus(screen, &EnterHome);
        else if (screen)
            screen->_waitingLoginAck = false;
    });
}

void DevTitleSceneMainUi::GetPlayerStatus(const Ref<DevTitleSceneMainUi>& screen, void (*onSuccess)())
{
    Networks::netBehaviours[0]->GetPlayerStatus([screen, onSuccess](int errorCode) {
        if (errorCode == 0)
            return onSuccess();
        if (!screen)
            return UiUtil::ErrorGetPlayerStatus(errorCode, [](bool) {});
        screen->_waitingLoginAck = false;
        QvDebug::Error("GetPlayerStatus error ; " + std::to_string(errorCode));
    });
}

void DevTitleSceneMainUi::EnterHome()
{
    PopupStatus::Get().IncreaseConditionCount(PopupConditionType::LOGIN);
    PopupStatus::Get().Save();
    ISceneLoadingManager::Get().LoadScene(SceneNames::Home);    // closes this screen, too
    IContentsLockManager::Get().SetDemoBattleMode(false);
}

// ---- Without one ----

void DevTitleSceneMainUi::OnClickStartOffline()
{
    if (_waitingLoginAck)
        return;
    if (_forceResolution_3_2)
        Force3To2();
    FrontInfo::SetAccountName("offline");
    BeginSession(false);
    ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
}

static void GoToLiveTitle() { IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle); }

void DevTitleSceneMainUi::OnClickDemoBattle()
{
    BeginSession(true);
    GameViewUtil::PlayDemoBattle(&GoToLiveTitle);
}

void DevTitleSceneMainUi::OnClickCutSceneTest()
{
    BeginSession(true);
    GameViewUtil::PlayIntroCutScene(&GoToLiveTitle);
}

void DevTitleSceneMainUi::OnClickStartNimbo() { GoToLiveTitle(); }

void DevTitleSceneMainUi::OnClickResolutionCheckBox2()
{
    _forceResolution_3_2 = !_forceResolution_3_2;
    _resolutionCheckBox2->Select(_forceResolution_3_2);
}
