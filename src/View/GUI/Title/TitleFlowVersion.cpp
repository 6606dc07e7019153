// Version, patch and server location: whether this client may play, and where.
#include "Bundle/AssetBundleConfig.h"
#include "Bundle/AssetBundleLoadModule.h"
#include "DB/DBList.h"
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Files/Preference.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvVersion.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/NetUtil.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPortal.h"
#include "Protocol/AccountCommands.h"
#include "Protocol/CompleteBundleNotifyProcess.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/LanguageEditParam.h"
#include "View/GUI/GameConfig/ServerChangeParam.h"
#include "View/GUI/Popups/MaintenanceMsgBoxUiParam.h"
#include "View/GUI/Title/FilePatchPopupUiParam.h"
#include "View/GUI/Title/TitleBoxes.h"
#include "View/GUI/Title/TitleFlow.h"
#include "View/Util/QvUtilView.h"

#include <algorithm>

using enum TitleState;

static bool IsMobile() { return QvApplication::IsMobileAndroid() || QvApplication::IsMobileIPhone(); }
// Phones use bundles in any case, other platforms only when the developer config asks for it.
static bool UsesBundles() { return IsMobile() || DeveloperConfig::Get().misc.enableBundleDownload; }
// Remembers the last test bundles that a developer agreed to download. CheckNeedBundlePatch
// compares it with the local version to recognise a device that still holds them. It's made at the
// first call, not during static initialisation.
static PrefString& TestBundleVer()
{
    static PrefString version("TestBundleVer");
    return version;
}
static void Quit() { IMainFrame::Get().QuitApplication(); }

// The popup belongs to no screen: its answer goes to the flow, which checks whether it still waits for it.
template<class Param, class F> static void Ask(Param param, F then, UiPush push = UiPush::None)
{
    // When no popup comes up, there is nobody to answer and then isn't called, so the flow gets no
    // sign to go on.
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(std::move(param), push);
    if (popup)
        popup->SetResultCb([then](const typename Param::Result& result) { then(result); });
}

// ---- The version ----

void TitleFlow::ProcessCheckVersion()
{
    if (!HasFrontServer())
        return ChangeState(TitleAnimation);    // phones log in to their portal all the same
    // The order matters: errors come first, since _version holds no new reply after one, then
    // maintenance, then a reply without any server. Only what passes all of these reaches the next
    // state.
    SendCheckVersion(InThisState([this](const NetError* error) {
        if (error && error->code == 502)
            return Handle502Error();
        if (error)
            return NetUtil::ShowRetryMsgBox(0, error, InThisState([this](bool isRetry) {
                if (isRetry)
                    ChangeState(CheckVersion, true);
                else
                    Quit();
            }));
        if (_version->inspectionType != 0)
            return Ask(
                MaintenanceMsgBoxUiParam{
                    .timeFrom = _version->beginTime, .timeTo = _version->endTime, .detailMsg = _version->message},
                [](const UiResult&) { Quit(); });
        // One of the two is enough. With a list but no domain the player can still choose a server
        // in a later step. The placeholder has left the list by now, so a reply with location 105
        // alone and no domain ends here.
        if (_version->servers.empty() && _version->serverDomain.empty())
            return titleboxes::TellAndQuit(Tr("서버_에러"), "No server information.");
        // Whoever asked for the check has set this beforehand, so the same step can lead to Ready,
        // CheckCBNS or TitleAnimation.
        ChangeState(_checkVersionNextState);
    }));
}

// Ends with null on success and with the error otherwise; that pointer is good only during the
// call. The reply is stored whatever state the flow is in by then, because only the onEnd of the
// callers is tied to a state.
void TitleFlow::SendCheckVersion(std::function<void(const NetError* error)> onEnd)
{
    const int location = DeviceConfig::instance().serverLoc();
    if (!QvApplication::IsLiveMode())
        QvDebug::Log("CheckVersion Request locId : " + std::to_string(location));
    const int market = int(QvApplication::marketType());
    NetSend(
        NetCheckVersion(location, QvVersion::Current().ToInt(), market, market),
        [this, onEnd](const CheckVersionResult& result) {
            // Must run before onEnd, whose callers read _version straight away.
            TakeVersion(result);
            onEnd(nullptr);
        },
        [onEnd](const NetError& error) {
            onEnd(&error);
            // The error goes no further from here, as the callers handle it with boxes of their
            // own.
            return NetErrorResult::Discard;
        });
}

void TitleFlow::TakeVersion(const CheckVersionResult& result)
{
    constexpr int placeholderLocation = 105;    // never offered
    _version = result;
    // The copy in _version is edited before BuildServerList reads it, so the placeholder reaches
    // neither the selection nor the test for an empty list. Erasing end() would be undefined,
    // hence the check.
    const auto placeholder = std::ranges::find(_version->servers, placeholderLocation, &Server::locType);
    if (placeholder != _version->servers.end())
        _version->servers.erase(placeholder);
    FrontInfo::remotedClientType = ClientType(_version->clientType);
    FrontInfo::loginSeverAddress = _version->loginDomain;
    // Both addresses start out equal with each reply.
    FrontInfo::formalGameSeverAddress = FrontInfo::gameServerAddress = _version->serverDomain;
    FrontInfo::BuildServerList(_version->servers);
    FrontInfo::SetActiveServerLoc(_version->locType);
    DeviceAccount::OnServerChosen();
    FrontInfo::SetActiveServerRegion(_version->region);
    FrontInfo::activeServerName = _version->serverName;
    if (FrontInfo::isWhite())
        LogService::AddFileLogger();
    IMainFrame::Get().SetReporter(FrontInfo::isWhite());
    if (!QvApplication::IsLiveMode())
        QvDebug::Log("ServerAddr from FrontServer: " + _version->serverDomain);
    // The events come last, when FrontInfo holds the whole reply; raised earlier, they would show
    // listeners a mix of old and new server data.
    onVersionChecked();
    onChanged();
}

void TitleFlow::Handle502Error()
{
    // True stands for the first button, which closes the game.
    titleboxes::Show("", Tr("잠시_점검중입니다"), MsgBoxType::OkCancel, InThisState([this](bool isClosed) {
        if (isClosed)
            return Quit();
        IPortal::Get().ShowCommunityPage(2);
        // Reading the notice doesn't end the outage, so the same box returns until the player
        // chooses to close.
        Handle502Error();
    }),
        {Tr("닫기"), Tr("카페_공지창_열기")});
}

void TitleFlow::TellMaintenanceTime() const
{
    const std::string from = DateUtil::FormatTime_HMMSS(_version->beginTime), to = DateUtil::FormatTime_HMMSS(_version->endTime);
    titleboxes::Show(
        "", Tr("현재_서비스_점검중", from, to), MsgBoxType::OkCancel, [](bool) { Quit(); }, {Tr("닫기"), Tr("카페_공지창_열기")});
}

// ---- The patch ----

// What stands on the title already has its texts from before.
static void WriteTextsAgain()
{
    if (const Ref<UIRoot> root = UIRoot::First())
        for (const Ref<UILabel>& label : root->GetObject().FindAllDown<UILabel>(true))
            label->ReTranslate();
}

static void UseBundles()
{
    if (!UsesBundles() || !AssetBundleLoadModule::Instance)
        return;
    // The order counts: the bundles come into use before the tables are reloaded, and the labels
    // are translated last, so that they take their texts from the new tables.
    AssetBundleLoadModule::Get().StartUsingBundle();
    DBList::ReloadAll();
    WriteTextsAgain();
}

void TitleFlow::OnCheckBundleVersion()
{
    // The reference is bound to the download root itself, not to a copy, so the slash added below
    // lands in the setting: "data" becomes "data/". An empty address stays empty.
    std::string& bundles = AssetBundleConfig::m_downloadRootUrl = _version->bundleUrl;
    if (!bundles.empty() && !bundles.ends_with('/'))
        bundles += '/';
    FrontInfo::wantBundleId = _version->bundleVer;
    FrontInfo::normalBundleVer = _version->normalBundleVer;
    FrontInfo::testBundleVer = _version->testBundleVer;
    if (_version->inspectionType != 0)    // CheckVersion has refused it already, unless a later reply says so
        TellMaintenanceTime();
    const std::string& local = AssetBundleConfig::BUNDLE_VERSION();
    // The wanted client version is split at the hundreds for the log: 290 is written as 2.90.
    QvDebug::Log(Format("<color>Client Version: {0} (Server Want: {1}.{2})</color>", QvVersion::Current().ToString(),
        _version->clientVer / 100, _version->clientVer % 100));
    QvDebug::Log(Format("<color>Bundle Version: {0} (Server Want: {1})</color>", local, _version->bundleVer));
    // Only an older client is stopped. Against a wanted 290, a client of 289 ends here, while 290
    // and 291 go on.
    if (QvVersion::Current().ToInt() < _version->clientVer)
        return ShowTooOld();
    // Reads the flag and clears it in one step, so the bundles are compared once only. A later
    // version check, say after a change of server, goes straight to CheckCBNS.
    if (!std::exchange(_isFirst, false)) {
        QvDebug::Log("_isFirst == false");
        return ChangeState(CheckCBNS);
    }
    CheckNeedBundlePatch(InThisState([this](bool needDownload) {
        if (needDownload)
            return ChangeState(Downloading);
        QvDebug::Log("클라이언트 이미 다운로드 된 상태");
        // The version is read again here. Local bundles of version "0" are not put to use, and
        // neither are any on a platform that doesn't use bundles.
        if (UsesBundles() && AssetBundleConfig::BUNDLE_VERSION() != "0") {
            UseBundles();
            IPortal::Get().SendCustomTracking("Complete_Caching_Resources");
        }
        ChangeState(CheckCBNS);
    }));
}

void TitleFlow::ShowTooOld()
{
    QvDebug::Log("클라이언트 구버전임");
    const std::string tooOld = Tr("버전이_낮아_접속할_수_없습니다.");
    if (_version->clientUrl.empty())
        return titleboxes::TellAndQuit("", tooOld);
    // The game quits after either answer; a yes opens the page first. The address is captured by
    // value, so the box doesn't depend on what _version holds when the answer comes.
    titleboxes::Show(
        "", tooOld + " " + Tr("새버전을_받으시겠습니까"), MsgBoxType::YesNo, [url = _version->clientUrl](bool isYes) {
            if (isYes)
                QvUtil::ShowWebview(url);
            Quit();
        });
}

// Devices of developers and testers may hold another version than the players'.
void TitleFlow::CheckNeedBundlePatch(std::function<void(bool needDownload)> onComplete)
{
    using namespace FrontInfo;
    // Copied, since the answer to a box below comes after this method has returned.
    const std::string local = AssetBundleConfig::BUNDLE_VERSION();
    const bool mayDownload = UsesBundles();
    // Meant for a device that has left the white list with test bundles still on it. Say "12" is
    // both the local and the remembered version, the server's test version is "13", and "11" is
    // wanted and normal: agreeing downloads "11". Refusing moves wantBundleId to the test version
    // and downloads nothing.
    if (mayDownload && !isWhite() && testBundleVer != wantBundleId && local == TestBundleVer().GetValue() && wantBundleId != local
        && wantBundleId == normalBundleVer)
        return titleboxes::Show("Developer", "You have the [ffff88]TEST[-] bundles. Rollback to the [ffff88]NORMAL[-] bundles?",
            MsgBoxType::OkCancel, [onComplete](bool isOk) {
                if (!isOk)
                    wantBundleId = testBundleVer;
                onComplete(isOk);
            });
    const bool needDownload = mayDownload && wantBundleId != local;
    // A white device is asked before it takes test bundles, but only when it lacks the wanted
    // version and that version isn't the normal one as well.
    if (isWhite() && needDownload && wantBundleId == testBundleVer && wantBundleId != normalBundleVer)
        return titleboxes::Show("Developer", "You can download the [ffff88]TEST[-] bundles. continue?", MsgBoxType::OkCancel,
            [onComplete, local](bool isOk) {
                if (isOk) {
                    // Noted before the download, so that the rollback question above can recognise
                    // these bundles at a later start.
                    TestBundleVer().SetValue(testBundleVer);
                    return onComplete(true);
                }
                // Refusing the test bundles still brings the device up to the normal ones. With
                // normal "11" and local "10" it downloads "11"; with local "11" it downloads
                // nothing.
                const bool hasNormal = normalBundleVer == local;
                if (!hasNormal)
                    wantBundleId = normalBundleVer;
                onComplete(!hasNormal);
            });
    onComplete(needDownload);
}

static std::string DescribeFailure(const ABDResultInfo& failure)
{
    // A full disk is something the player can mend, so it gets a plain sentence. Other errors
    // carry their name, description and file, to be passed on in a report.
    if (failure.error == ABDErrorType::DiskFull)
        return Tr("패치를_받는_중_디스크가_꽉_찼습니다");
    return Tr("패치를_받는_중_에러가_발생했습니다:_") + "\\n[88ffff][" + EnumName(failure.error) + "][-] [88cccc]"
        + failure.errorDesc + "[-]\\n[888888]" + failure.errorFileName + "[-]";
}

void TitleFlow::ProcessDownloading()
{
    // Reserved before the download begins; ProcessCheckCBNS later sends it through CheckAndSend.
    CompleteBundleNotifyProcess::ReserveSend();
    Ask(FilePatchPopupUiParam{}, InThisState([this](const FilePatchPopupUiResult& result) {
        const ABDResultInfo& info = result.resultInfo;
        // Cancelling ends the game just as a failure does: past this point the flow relies on
        // complete bundles.
        if (info.type == ABDResultType::UseCancel)
            return titleboxes::TellAndQuit(Tr("다운로드"), Tr("다운로드를_취소했습니다."));
        if (info.type != ABDResultType::Success)
            return titleboxes::TellAndQuit(Tr("다운로드"), DescribeFailure(info));
        UseBundles();
        // The language is still the same, but its texts may have come anew with the bundles, so
        // those who listen for a change must read them again.
        LogicEvents::onLanguageChanged();
        ChangeState(CheckCBNS);
    }),
        UiPush::PushAll);
}

void TitleFlow::ProcessCheckCBNS()
{
    IPortal::Get().SendCustomTracking("Complete_Downloading_Resources");
    // Without a domain there is no server to go on with. The player picks one, the version is
    // checked for it, and the flow comes back to this step.
    if (_version->serverDomain.empty())
        return ChangeServerAndCheckVersion(CheckCBNS);
    // The full name is needed here, as the method CheckServerLocation hides the enumerator.
    CompleteBundleNotifyProcess::CheckAndSend(InThisState([this] { ChangeState(TitleState::CheckServerLocation); }));
}

// ---- The server ----

void TitleFlow::ChangeServerAndCheckVersion(TitleState next)
{
    // The parameter next becomes the target of the version check, and is set only once a server
    // was chosen. No choice ends the game.
    ShowLocationSelectUi(true, InThisState([this, next](bool isChanged) {
        if (!isChanged)
            return titleboxes::TellAndQuit(Tr("알림"), Tr("접속할_수_없는_서버입니다."));
        ShowServerChanged();
        _checkVersionNextState = next;
        ChangeState(CheckVersion);
    }));
}

void TitleFlow::CheckServerLocation()
{
    DeviceConfig& device = DeviceConfig::instance();
    // A device without a location takes the one the server gave: with 0 stored and 3 active, 3 is
    // saved and no question follows. A location stored earlier is left alone.
    if (device.serverLoc() == 0 && FrontInfo::activeServerLoc() != 0) {
        device.SetServerLoc(FrontInfo::activeServerLoc());
        DeviceConfig::Save();
        onChanged();
    }
    // With an empty list there would be nothing to choose from, so the flow goes on even without a
    // location.
    if (device.serverLoc() != 0 || FrontInfo::receivedServerList.empty())
        return ChangeState(TitleAnimation);
    ShowLocationSelectUi(true, InThisState([this](bool isChanged) {
        if (!isChanged)    // there is no way on without one: it asks again
            return ChangeState(TitleState::CheckServerLocation, true);
        _checkVersionNextState = TitleAnimation;
        ShowServerChanged();
        ChangeState(CheckVersion);
    }));
}

void TitleFlow::ShowLocationSelectUi(bool hideCancelBt, std::function<void(bool isChanged)> onComplete)
{
    // A location of 0 means that none was chosen. Picking the current server again therefore
    // counts as a change too.
    Ask(ServerChangeParam{.forceSelection = hideCancelBt, .isTitleUi = true, .currLoc = FrontInfo::activeServerLoc()},
        [onComplete](const ServerChangeResult& result) { onComplete(result.loc != 0); });
}

void TitleFlow::ShowServerChanged() const
{
    // The choice has to be in DeviceConfig by now, as SendCheckVersion also takes the location
    // from there. FrontInfo still names the old server until TakeVersion runs.
    const std::string name = ResolveServerName(DeviceConfig::instance().serverLoc());    // the check may still be under way
    talk::Toast(Tr("서버가_변경되었습니다") + " [[ffff00]" + name + "]", 2, true);
}

void TitleFlow::ShowLanguageSelectUi(Callback onComplete)
{
    DeviceConfig& device = DeviceConfig::instance();
    // Only onComplete is tied to a state by the caller, so the chosen language is applied and
    // saved even if the flow has moved on meanwhile.
    Ask(LanguageEditParam{.curlanguageType = device.Lang}, [this, onComplete](const LanguageEditResult& result) {
        DeviceConfig& device = DeviceConfig::instance();
        device.SetLang(result.curlanguageType);
        I18N::ChangeLanguage(result.curlanguageType);
        device.firstLanguageSetting = true;
        DeviceConfig::Save();
        // Must follow ChangeLanguage, or the labels would be translated into the old language
        // again.
        WriteTextsAgain();
        onChanged();
        onComplete();
    });
}
