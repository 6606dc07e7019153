#pragma once
#include "Engine/Base/Registry.h"

// Who moves the world's camera: the way into the realm, or a hero who is looked at.
ENUM(WorldCameraOwnerType, int, None, EntranceAnim, CharacterView)

namespace WorldCameraUtil {
    inline WorldCameraOwnerType ownerType{};
}
