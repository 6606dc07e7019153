/*
 * Samples the given animation, or else the object's own, on the first frame.
 */
#include "Framework/Scene/AnimationPrestart.h"

#include "Engine/Scene/Object.h"

COMPONENT(AnimationPrestart)

void AnimationPrestart::OnFirstFrame()
{
    if (const Ref<Animation> anim = _anim ? _anim : GetObject().Get<Animation>())
        anim->Sample();
}
