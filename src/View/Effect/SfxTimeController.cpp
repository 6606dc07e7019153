/*
 * Writes its rate into the TimeSystem every frame; only the last writer puts the scale back to 1
 * when it is disabled.
 */
#include "View/Effect/SfxTimeController.h"

#include "Framework/Time/TimeSystem.h"

COMPONENT(SfxTimeController)

void SfxTimeController::OnFrame()
{
    if (!TimeSystem::Instance)
        return;
    TimeSystem::Get()._instantTimeScale = _timeRate;
    _last = this;
}

void SfxTimeController::OnDisabled()
{
    if (_last != this)
        return;
    _last = nullptr;
    if (TimeSystem::Instance)
        TimeSystem::Get()._instantTimeScale = 1;
}
