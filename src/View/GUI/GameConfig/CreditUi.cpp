/*
 * Closes the credits when the roll's tween finishes or on Escape.
 */
#include "View/GUI/GameConfig/CreditUi.h"

COMPONENT(CreditUi)

void CreditUi::OnInit()
{
    _roll->Get<UITweener>()->onFinished.Set([this] { OnFinishCredit(); });
}

EscapeKey CreditUi::OnEscapeKey()
{
    Close();
    return EscapeKey::Taken;
}
