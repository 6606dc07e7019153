#pragma once
#include "Engine/Base/Registry.h"

// Words that scenarios and the battle share.
namespace TS {
    ENUM(SuccessType, int, None, Success, Fail)
    ENUM(EndScenarioPostOp, int, None, GoToHomeScene, GoToTitleScene)
    ENUM(LocationType, int, Beacon, Actor)
    // Which triggers an update may test: all, none but those that wait, or those that direct a scene as well.
    ENUM(TriggerUpdateLevel, int, All, HoldTriggers, HoldOrDirectingTriggers)
}
