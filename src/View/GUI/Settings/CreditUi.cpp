/*
 * Closes the credits on escape, and calls OnFinishCredit when their roll's tween finishes.
 */
#include "View/GUI/Settings/CreditUi.h"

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
