/*
 * Shows a short message in two ways. The first kind grows in, waits in a routine started on
 * enabling, then shrinks and closes itself; with toggle set it stays until PerformClose. The
 * second stands still and closes after one second. The first kind's tweens run unscaled, so a
 * paused game does not hold them up.
 */
#include "View/GUI/Popups/InstantErrorUiCtrl.h"

#include "DB/I18N.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UIPanel.h"

COMPONENT(InstantErrorUiCtrl)
COMPONENT(InstantErrorUiCtrl2)

static constexpr float tweenTime = 0.3f;
static constexpr Vec3 flat{0, 0, 1}, whole{1, 1, 1};

void InstantErrorUiCtrl::OnTest() { SetUiParam(InstantErrorUiParam{.msg = Tr("친구신청이 완료되었습니다.")}); }
void InstantErrorUiCtrl2::OnTest() { SetUiParam(InstantErrorUiParam{.msg = Tr("친구신청이 완료되었습니다.")}); }

void InstantErrorUiCtrl::OnInit()
{
    _msgLb->SetText(_uiParam->msg);
    Grow();
}

// Its time begins anew when something had hidden it.
void InstantErrorUiCtrl::OnEnableUI()
{
    if (!_uiParam->toggle)
        routines::Start(this, ShowAndHide());
}

Routine InstantErrorUiCtrl::ShowAndHide()
{
    // Growing counts on top of the timeout: with the default of 1, shrinking begins after 1.3
    // seconds.
    co_await RealSeconds(tweenTime + _uiParam->timeout);
    routines::Start(this, Hide());
}

Routine InstantErrorUiCtrl::Hide()
{
    Shrink();
    // Twice the tween's length, 0.6 seconds, so the shrinking is over before the box closes.
    co_await RealSeconds(2 * tweenTime);
    Close();
}

void InstantErrorUiCtrl::PerformClose()
{
    // Without toggle nothing is done here, since ShowAndHide already leads to Hide.
    if (_uiParam->toggle)
        routines::Start(this, Hide());
}

void InstantErrorUiCtrl::Grow()
{
    GetObject().Get<UIPanel>()->SetAlpha(0);
    _body->SetLocalScale(flat);
    tweens::Member(GetObject().Get<UIPanel>(), "alpha", 1.0f, {.duration = tweenTime, .ease = Ease::ExpoOut, .isUnscaled = true});
    tweens::Member(_body, "scale", whole, {.duration = tweenTime, .ease = Ease::BackOut, .isUnscaled = true});
}

void InstantErrorUiCtrl::Shrink()
{
    tweens::Member(GetObject().Get<UIPanel>(), "alpha", 0.0f, {.duration = tweenTime, .ease = Ease::ExpoIn, .isUnscaled = true});
    tweens::Member(_body, "scale", flat, {.duration = tweenTime, .ease = Ease::BackIn, .isUnscaled = true});
}

void InstantErrorUiCtrl2::OnInit() { _msgLb->SetText(_uiParam->msg); }
void InstantErrorUiCtrl2::OnEnableUI()
{
    routines::After(this, 1, [this] { Close(); });
}
