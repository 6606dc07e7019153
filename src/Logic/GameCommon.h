/*
 * Holds one application type for the whole program, client by default.
 */
#pragma once
#include "Engine/Base/Registry.h"

ENUM(AppType, int, Client, SkillTestTool)

namespace GameCommon {
    inline AppType appType = AppType::Client;
    inline bool IsSkillTestTool() { return appType == AppType::SkillTestTool; }
}
