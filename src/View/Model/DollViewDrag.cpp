/*
 * Turns the shared doll by drags and sets off its lobby action. A tap starts a short wait that
 * ends in the action; after that a random timer of 10 to 15 seconds repeats it.
 */
#include "View/Model/DollViewDrag.h"

#include "Logic/Battle/BattleRandom.h"

COMPONENT(DollViewDrag)

static constexpr float clickWait = 0.45f;    // a second tap starts it anew

void DollViewDrag::OnFirstFrame()
{
    if (!_dollViewController)
        _dollViewController = DollViewController::Find();
    if (_dollViewController)
        _dollViewController->onModelChanged.Add<&DollViewDrag::ResetRotation>(this);
    RestartActionTimer();
}

void DollViewDrag::RestartActionTimer() { _actionTimer = BattleRandom::GetFloat(10, 15); }
void DollViewDrag::OnClick() { _clickActionWait = clickWait; }

// True in the frame in which it runs out.
static bool RunsOut(float& timer)
{
    // A timer at 0 is off, so its end is told once: 0.01 left and a step of 0.016 give true, the
    // next call false.
    if (timer <= 0)
        return false;
    timer = std::max(0.f, timer - clocks.unscaledDelta);
    return timer == 0;
}

void DollViewDrag::OnFrame()
{
    if (!_dollViewController)
        return;
    _dollViewController->SetYaw(_turn.Advance());
    // The timer stands still once somebody else has asked for a motion.
    if (_dollViewController->GetPlayOwner() == AnyRef(this) && RunsOut(_actionTimer))
        DoLobbyAction();
    if (RunsOut(_clickActionWait))
        DoLobbyAction();
}

void DollViewDrag::DoLobbyAction()
{
    _dollViewController->PlayAnim(AnimatorParamId::DoLobbyAction, AnyRef(this));
    RestartActionTimer();
}
