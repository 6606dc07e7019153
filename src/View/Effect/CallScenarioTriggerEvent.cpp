/*
 * Runs the named scenario trigger, and logs a warning with its name if there is no scenario system
 * or the call returns false.
 */
#include "View/Effect/CallScenarioTriggerEvent.h"

#include "Framework/Log/QvDebug.h"
#include "Logic/TS/IScenarioSystem.h"

COMPONENT(CallScenarioTriggerEvent)

void CallScenarioTriggerEvent::FireEvent()
{
    IScenarioSystem* const scenario = IScenarioSystem_::Instance;
    if (!scenario || !scenario->CallTrigger(triggerName))
        QvDebug::Warning("시나리오 트리거를 찾을 수 없습니다: '" + triggerName + "'");
}
