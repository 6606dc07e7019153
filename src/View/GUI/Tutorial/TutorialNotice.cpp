/*
 * Plays a notice's tween on request and ignores further requests until it has finished.
 */
#include "View/GUI/Tutorial/TutorialNotice.h"

#include <utility>

COMPONENT(TutorialNotice)
COMPONENT(TutorialNotice2)
COMPONENT(TutorialResultPopupUi)

void TutorialNotice::OnCreated()
{
    _tween = FindTween();
    if (_tween)
        _tween->onFinished.Add([this] { _isAnimating = false; });
}

void TutorialNotice::StartAnimation()
{
    // The exchange tests and sets the flag in one go; without a tween it stays unset.
    if (!_tween || std::exchange(_isAnimating, true))
        return;
    _tween->ResetToBeginning();
    _tween->PlayForward();
}

void TutorialNotice2::OnClick()
{
    _warning->SetActive(true);
    StartAnimation();
}
