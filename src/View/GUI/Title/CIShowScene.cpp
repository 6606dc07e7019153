#include "View/GUI/Title/CIShowScene.h"

#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Object.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Sound/AudioClip.h"
#include "Framework/Log/QvDebug.h"
#include "Ports/IPortal.h"
#include "Ports/SceneId.h"

#include <algorithm>

COMPONENT(CIShowScene)

void CIShowScene::OnFirstFrame()
{
    IPortal::Get().DeviceLog("[test] Start !!");
    IPortal::Get().KelmoraInit();
    audioclips::Prepare();
    UpdateResolution();
    ChangeState(State::DuskMoorCI);
}

void CIShowScene::UpdateResolution()
{
    const int width = screen::Width(), height = screen::Height();
    const float scale = float(width) / float(logoRealWidth);
    for (const Ref<UIWidget>& picture : _uiObjects)
        picture->SetSize(width, height);
    for (const Ref<UIWidget>& logo : _logoObjects) {
        logo->SetSize(int(scale * float(logo->GetWidth())), int(scale * float(logo->GetHeight())));
        logo->GetObject().SetLocalPosition(logo->GetObject().GetLocalPosition() * scale);
    }
    if (!_uiRoot)
        return;
    _uiRoot->manualWidth = width;
    _uiRoot->manualHeight = height;
}

void CIShowScene::ChangeState(State state)
{
    if (state == std::exchange(_state, state))
        return;
    QvDebug::Log("CIShow - ChangeState: " + EnumName(state));
    if (state == State::TitleLive) {
        IPortal::Get().SendCustomTracking("Complete_SplashScreen");
        scenes::LoadAsync(SceneNames::LiveTitle);
    } else if (state == State::DuskMoorCI) {
        routines::Start(this, ShowDuskmoorCI([this] { ChangeState(State::TitleLive); }));
    }
}

Routine CIShowScene::ShowDuskmoorCI(std::function<void()> onComplete)
{
    constexpr double shownTime = 2, fadeTime = 0.5;
    co_await EndOfFrame();
    co_await RealSeconds(shownTime);
    const double begin = clocks.unscaled;
    const Ref<UIPanel> panel = _logo->Get<UIPanel>();
    for (float alpha = 1; alpha > 0;) {
        co_await NextFrame();
        alpha = std::clamp(float(1 - (clocks.unscaled - begin) / fadeTime), 0.f, 1.f);
        panel->SetAlpha(alpha);
    }
    co_await EndOfFrame();
    onComplete();
}

void CIShowScene::OnClick()
{
    if (_state == State::DuskMoorCI)
        ChangeState(State::TitleLive);
}
