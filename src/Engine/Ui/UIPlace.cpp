/*
 * Finds where an object's axes and origin land in the space of an object above it, by climbing the
 * parents and applying scale, rotation and position at each step.
 */
#include "Engine/Ui/UIPlace.h"

static UIPlace InWorldOf(const Object& above, const Object& object)
{
    const Mat4 place = above.GetLocalToWorld().Inverse() * object.GetLocalToWorld();
    return {place.Vector({1, 0, 0}), place.Vector({0, 1, 0}), place.Point({})};
}

UIPlace UIPlace::In(const Object* above, const Object& object)
{
    UIPlace place;
    for (const Object* step = &object; step != above; step = step->GetParent()) {
        // With a null `above` the loop has already ended here, after the topmost parent.
        if (!step)
            return InWorldOf(*above, object);
        const Vec3 scale = step->GetLocalScale();
        place = {Scaled(place.right, scale), Scaled(place.up, scale), Scaled(place.origin, scale)};
        if (const Quat rotation = step->GetLocalRotation(); rotation != Quat{})
            place = {rotation * place.right, rotation * place.up, rotation * place.origin};
        place.origin += step->GetLocalPosition();
    }
    return place;
}
