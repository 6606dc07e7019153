#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"

// A moment of a cut scene at which a trigger of the battle's scenario runs. The scene's clip calls it: [1.5, "FireEvent"].
class CallScenarioTriggerEvent : public Component {
public:
    std::string triggerName;

    void FireEvent();

private:
    FIELDS(CallScenarioTriggerEvent, triggerName)
    METHODS(CallScenarioTriggerEvent, FireEvent)
};
