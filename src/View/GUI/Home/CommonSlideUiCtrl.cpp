/*
 * Moves a menu between folded and unfolded through two states in between. Slide starts the tween
 * and swaps the two object lists at once, at the start of the move; OnUpdate then watches the
 * tween's factor to tell when the move has ended. The toggle is ignored during a move, while the
 * back key can also turn an unfolding menu round.
 */
#include "View/GUI/Home/CommonSlideUiCtrl.h"

#include "View/GUI/Base/GuiManager.h"

COMPONENT(CommonSlideUiCtrl)

static void ShowAll(const std::vector<Ref<Object>>& objects, bool isShown)
{
    for (const Ref<Object>& object : objects)
        object->SetActive(isShown);
}

void CommonSlideUiCtrl::OnEnableUI()
{
    _state = State::Folded;
    _slideAnim->SetFactor(0);
    _slideAnim->SetEnabled(false);
    ShowAll(_UnFoldList, false);
    ShowAll(_FoldList, true);
}

void CommonSlideUiCtrl::Slide(bool isOut)
{
    _state = isOut ? State::Unfolding : State::Folding;
    _slideAnim->Play(isOut);
    ShowAll(_UnFoldList, isOut);
    ShowAll(_FoldList, !isOut);
}

void CommonSlideUiCtrl::OnClickSlideToggleBt()
{
    if (_state == State::Folded || _state == State::Unfolded)
        Slide(_state == State::Folded);
}

// The back key puts it in again. The bar's button leaves the screen.
EscapeKey CommonSlideUiCtrl::OnEscapeKey()
{
    const bool isOut = _state == State::Unfolding || _state == State::Unfolded;
    // A menu that is in, or on its way in, leaves the key to the base class.
    if (!isOut || GuiManager::Get().IsEscapingByDashboard())
        return UiCtrl::OnEscapeKey();
    Slide(false);
    return EscapeKey::Taken;
}

void CommonSlideUiCtrl::OnUpdate()
{
    if (_state == State::Unfolding && _slideAnim->GetFactor() >= 1)
        _state = State::Unfolded;
    if (_state == State::Folding && _slideAnim->GetFactor() <= 0)
        _state = State::Folded;
}

void CommonSlideUiCtrl::ForceSlideFolded()
{
    // Jumps to the folded end first, so the full slide plays from any state, even in the middle of
    // a move.
    _slideAnim->SetFactor(0);
    Slide(true);
}

void CommonSlideUiCtrl::ForceSlideUnFolded()
{
    _slideAnim->SetFactor(1);
    Slide(false);
}
