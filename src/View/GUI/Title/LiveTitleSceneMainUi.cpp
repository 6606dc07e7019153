/*
 * Draws the title from TitleFlow's state and hands touches, elapsed time and requests to start
 * over back to it. OnInit hides the optional parts, subscribes to the flow and then begins it;
 * from there onChanged calls Show, which redraws from the flow and the stored settings. The screen
 * keeps no progress of its own, only whether the developers' features are out.
 */
#include "View/GUI/Title/LiveTitleSceneMainUi.h"

#include "Bundle/AssetBundleConfig.h"
#include "DB/I18N.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IPortal.h"
#include "View/GUI/Title/DevTitleSceneMainUi.h"
#include "View/GUI/Title/TitleFlow.h"
#include "View/SceneManagers/SceneManager.h"
#include "View/Sound/SoundManager.h"

COMPONENT(LiveTitleSceneMainUi)
COMPONENT(TitleTouchArea)

void LiveTitleSceneMainUi::OnInit()
{
    _developerFeatureShow = false;
    for (const auto& hidden : {Ref<Object>(_devTitleUiShowBt->GetObject()), Ref<Object>(_serverSelectBt->GetObject()),
             Ref<Object>(_langSelectBt->GetObject()), Ref<Object>(_customServerAddressFrameUi->GetObject()), _devTitleUiGo})
        hidden->SetActive(false);
    _applicationVersion->SetText("v" + QvUtil::GetVersionText(true) + (QvApplication::isAlternativeStore() ? " ONE" : ""));
    TitleFlow& flow = TitleFlow::Get();
    // Subscribed before Begin, because the first states are entered inside that call and fire
    // onChanged at once.
    Listen(flow.onChanged, [this] { Show(); });
    Listen(flow.onVersionChecked, [this] {
        if (_developerFeatureShow)
            _customServerAddressFrameUi->Setup(FrontInfo::formalGameSeverAddress);
    });
    Listen(SceneManager::onDeveloperGesture, [this] { ShowDeveloperFeatures(); });
    SoundManager::Get().PlayBgm("bgm_Title");
    flow.Begin();
    Show();
}

// False tells the caller that the title isn't showing and nothing was restarted.
bool LiveTitleSceneMainUi::ReInitialize()
{
    if (!IsShown())
        return false;
    _devTitleUiGo->SetActive(false);
    TitleFlow::Get().ReInitialize();
    return true;
}

bool LiveTitleSceneMainUi::DoKelmoReLogin()
{
    if (!IsShown())
        return false;
    TitleFlow::Get().DoKelmoReLogin();
    return true;
}

// The flow has no clock of its own; unscaled time keeps its waiting independent of the game's
// speed.
void LiveTitleSceneMainUi::OnUpdate() { TitleFlow::Get().Update(clocks.unscaledDelta); }

std::optional<DashboardModification> LiveTitleSceneMainUi::OnModifyDashboard()
{
    return DashboardModification{.layout = DashboardLayoutType::None, .backFrameType = DashboardOpacity::Hide};
}

// ---- What shows ----

std::string LiveTitleSceneMainUi::MakeBundleVersionText() const
{
    const std::string& local = AssetBundleConfig::BUNDLE_VERSION();
    const std::string& wanted = FrontInfo::wantBundleId;
    if (local == "0" && wanted == "0")    // nothing was ever loaded
        return {};
    // Local 12 and wanted 15 give "12▶15"; if both are 12, or wanted is "0", only the 12 shows.
    return wanted == "0" || wanted == local ? local : Format("{0}▶{1}", local, wanted);
}

void LiveTitleSceneMainUi::Show()
{
    const TitleFlow& flow = TitleFlow::Get();
    const bool isReady = flow.GetState() == TitleState::Ready;
    const LangType language = DeviceConfig::instance().Lang;
    _statusIndicator->SetText(flow.GetStatus());
    _bundleVersion->SetText(MakeBundleVersionText());
    _csCode->SetText(IPortal::Get().GetSession() && FrontInfo::isWhite() ? FrontInfo::accountName() : "");
    _currServerNameLb->SetText(flow.GetServerName());
    // A negative language falls back to index 0; cast to size_t as it is, it would point far past
    // the end.
    _currLangNameLb->SetText(LangTypeS::values[size_t(std::max(0, int(language)))]);
    if (_Bi.size() > size_t(LangType::KOR) && _Bi[size_t(LangType::KOR)])
        _Bi[size_t(LangType::KOR)]->SetActive(language == LangType::KOR);

    _touchScreen->SetActive(isReady);
    // In the other states both buttons keep their visibility and are only disabled below.
    // WaitKelmoraInit hides them again when the flow starts over.
    if (isReady || flow.GetState() == TitleState::WaitKelmoraInit) {    // it may begin anew
        _serverSelectBt->SetActive(isReady && TitleFlow::HasFrontServer());
        _langSelectBt->SetActive(isReady);
    }
    _serverSelectBt->SetButtonEnabled(isReady);
    _langSelectBt->SetButtonEnabled(isReady);
}

// ---- Touches ----

void TitleTouchArea::OnClick() { TitleFlow::Get().OnClickTouchScreen(); }
void LiveTitleSceneMainUi::OnClickServerSelectBt() { TitleFlow::Get().OnClickServerSelectBt(); }
void LiveTitleSceneMainUi::OnClickLangSelectBt() { TitleFlow::Get().OnClickLangSelectBt(); }

void LiveTitleSceneMainUi::ShowDeveloperFeatures()
{
    // A second gesture finds the flag already set and does nothing.
    if (std::exchange(_developerFeatureShow, true))
        return;
    _devTitleUiShowBt->SetActive(true);
    _customServerAddressFrameUi->Setup(FrontInfo::formalGameSeverAddress);
}

void LiveTitleSceneMainUi::OnClickDevTitleUiShowBt()
{
    _devTitleUiGo->SetActive(true);
    // Setup clears the mark of a start under way, since the panel may be opened more than once.
    if (const Ref<DevTitleSceneMainUi> developers = _devTitleUiGo->FindDown<DevTitleSceneMainUi>(true))
        developers->Setup();
}
