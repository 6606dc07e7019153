#pragma once
#include "Engine/Scene/Animation.h"

// Poses an animation when it starts, so that its first frame shows nothing else.
class AnimationPrestart : public Component {
public:
    void OnFirstFrame() override;

private:
    Ref<Animation> _anim;    // the object's own when none is given
    FIELDS_ON(AnimationPrestart, Component, _anim)
};
