#pragma once
#include "Engine/Scene/Animation.h"

// Plays and poses clip animations. Without a name the first state is meant. Poses are found by the clip's name, what is
// played by the state's; a missing one does nothing.
namespace AnimUtil {
    ClipState* GetFirstAnimState(Animation& anim);
    ClipState* GetAnimClipAnimState(Animation& anim, std::string_view clipName);
    ClipState* FindAnimState(Animation& anim, std::string_view stateName);
    inline bool HasClip(Animation& anim, std::string_view clipName) { return GetAnimClipAnimState(anim, clipName); }

    void SetAnimSpeed(Animation& anim, float speed);
    void SetPosition(Animation& anim, float time);
    void SetPosition(Animation& anim, std::string_view clipName, float time);
    float GetPosition(Animation& anim);
    float GetPosition(Animation& anim, std::string_view clipName);
    float GetLength(Animation& anim, std::string_view clipName);
    void SetPosition01(Animation& anim, float normalizedTime);    // and stands still there
    void SetPositionToBegin(Animation& anim, bool stopAnim = true);
    void SetPositionToEnd(Animation& anim, bool stopAnim = true);

    void PlayAnimForward(Animation& anim, ClipState* state, float speed = 1, bool rewind = true);
    void PlayAnimForward(Animation& anim, float speed = 1, bool rewind = true);
    void PlayAnimForward(Animation& anim, std::string_view stateName, float speed = 1, bool rewind = true);
    void PlayAnimBackward(Animation& anim, ClipState* state, float speed = 1, bool rewind = true);
    void PlayAnimBackward(Animation& anim, float speed = 1, bool rewind = true);
    void PlayAnimBackward(Animation& anim, std::string_view stateName, float speed = 1, bool rewind = true);
}
