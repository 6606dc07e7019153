#pragma once
#include "Engine/Base/Registry.h"

// The text table in which a key is looked up.
ENUM(LocalDBType, int32_t, UI, Quest, Stage, CharName, CharStory, Skill, MaterialItem, EquipItem, Guide, Direction)
