#pragma once
#include "Engine/Scene/Object.h"

// Where something flat stands, seen from an object above it. Composed from local places alone, so that whole numbers stay
// whole however the interface is scaled.
struct UIPlace {
    Vec3 right{1, 0, 0}, up{0, 1, 0}, origin;

    bool operator==(const UIPlace&) const = default;
    Vec3 Point(Vec3 local) const { return right * local.x + up * local.y + origin + Vec3{0, 0, local.z}; }
    // Of an object that does not stand below `above` too; none for that: the world.
    static UIPlace In(const Object* above, const Object& object);
};
