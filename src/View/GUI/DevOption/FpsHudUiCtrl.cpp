/*
 * Runs a small overlay with three frames: frame rate, server time and resolution. Show loads the
 * overlay when it is first needed and switches one frame on or off. OnInit publishes Instance and
 * hides all the frames, so loading alone shows nothing. OnUpdate then builds text only for the
 * frames that are active.
 */
#include "View/GUI/DevOption/FpsHudUiCtrl.h"

#include "Bundle/AssetBundleLoadModule.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Net/NetManager.h"
#include "Net/Networks.h"
#include "Protocol/NetBehaviour.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/ResolutionManager.h"

#include <algorithm>

COMPONENT(FpsHudUiCtrl)

void FpsHudUiCtrl::Show(Display display, bool isShown)
{
    // Hiding does not load the overlay, as without one there is nothing to hide.
    if (isShown && !Instance)
        GuiManager::Get().LoadStaticUi(UiId::FpsHudUi);
    if (Instance)
        Instance->GetFrame(display).SetActive(isShown);
}

bool FpsHudUiCtrl::IsShown(Display display) { return Instance && Instance->GetFrame(display).IsActive(); }

Object& FpsHudUiCtrl::GetFrame(Display display) const
{
    switch (display) {
    case Display::Fps: return *_fpsFrameGo;
    case Display::ServerTime: return *_serverTimeFrameGo;
    // Serves Resolution; a new Display value would land here too until it has its own case.
    default: return *_resolutionFrameGo;
    }
}

void FpsHudUiCtrl::OnInit()
{
    Instance = this;
    // A new Display value must be added here, or its frame starts in whatever state its layout
    // gives it.
    for (const Display display : {Display::Fps, Display::ServerTime, Display::Resolution})
        GetFrame(display).SetActive(false);
}

void FpsHudUiCtrl::OnUpdate()
{
    if (_fpsFrameGo->IsActive())
        UpdateFps();
    if (_serverTimeFrameGo->IsActive())
        UpdateServerTime();
    if (_resolutionFrameGo->IsActive())
        UpdateResolution();
}

void FpsHudUiCtrl::UpdateFps()
{
    // An empty result means there is no new rate to show, and the label keeps its text.
    const auto rate = _rate.Count(_updateInternal, _decimal);
    if (!rate)
        return;
    constexpr float megabytesOfBundle = 0.2f;    // a guess
    // Without the load module the count is 0. With 50 bundles the label tells of about 10M.
    const size_t bundles = AssetBundleLoadModule::Instance ? AssetBundleLoadModule::Get().ListLoadedBundles().size() : 0;
    _fpsLb->SetText(Format("{0} BundleCnt:{1} ({2}M)", *rate, bundles, float(bundles) * megabytesOfBundle));
}

void FpsHudUiCtrl::UpdateServerTime()
{
    std::string text = DateUtil::FormatTime_HMMSS(ClockManager::serverTime());
    // Both come from slot 0. If either is null, the label shows the time alone.
    const NetBehaviour* const session = Networks::netBehaviours[0];
    const NetManager* const queue = Networks::netManagers[0];
    if (session && queue) {
        text += " Net state:" + EnumName(session->GetState()) + " ";
        constexpr size_t shownCnt = 10;
        const std::vector<std::string> paths = queue->GetWaitingPaths(shownCnt);
        // Each path follows its index in the list, so two waiting paths are marked [0] and [1].
        for (size_t i = 0; i < paths.size(); i++)
            text += Format(" [{0}] {1}", i, paths[i]);
    }
    _serverTimeLb->SetText(text);
}

void FpsHudUiCtrl::UpdateResolution()
{
    const Ref<UIRoot> root = UIRoot::First();
    // The label keeps its old text as long as the root or the manager is missing.
    if (!root || !ResolutionManager::Instance)
        return;
    const auto [width, height, prevWidth, prevHeight] = ResolutionManager::Get().GetSizes();
    // Screen, manager and interface sizes stand together, so that differences between them can be
    // seen.
    _resolutionLb->SetText(Format("Real:{0}x{1}\nResMgr:{2}x{3}\n(prev:{4}x{5})\nUI:{6}x{7}", screen::Width(), screen::Height(),
        width, height, prevWidth, prevHeight, root->manualWidth, root->manualHeight));
}

void FpsHudUiCtrl::OnClickResolutionUpdate()
{
    if (ResolutionManager::Instance)
        ResolutionManager::Get().DoUpdate();
}
