#pragma once
#include "View/GUI/World/StageButton.h"

// The buttons of all maps wander from map to map; those that no map shows wait here.
namespace stagebuttons {
    Ref<StageButton> Acquire(StageId stageId, Object& parent, Vec3 worldPosition);
    void Release(const Ref<StageButton>& button);    // hides it
    void Park(const Ref<Object>& object);            // hides something that the next map will want
    void DestroyAll();
}
