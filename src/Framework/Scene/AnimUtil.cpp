/*
 * Each helper finds a state of the animation, changes its time or speed, and then samples the pose
 * or starts playing. States are found as the first one, by the name of their clip or by their own
 * name, and the overloads differ mainly in that choice: setting and reading positions goes by clip
 * name, playing by state name. When no state is found, the setters do nothing and the getters
 * return 0.
 */
#include "Framework/Scene/AnimUtil.h"

#include <algorithm>

// The pointer leads into the animation's own states, so the caller must not delete it. With
// several matches the first one wins.
static ClipState* FindIf(Animation& anim, auto matches)
{
    auto& states = anim.GetStates();
    const auto found = std::ranges::find_if(states, matches);
    return found == states.end() ? nullptr : &*found;
}

ClipState* AnimUtil::GetFirstAnimState(Animation& anim) { return anim.GetStates().empty() ? nullptr : &anim.GetStates().front(); }
ClipState* AnimUtil::GetAnimClipAnimState(Animation& anim, std::string_view clipName)
{
    // A state may have no clip, so that is checked before the name is read.
    return FindIf(anim, [&](const ClipState& state) { return state.clip && state.clip->name == clipName; });
}
ClipState* AnimUtil::FindAnimState(Animation& anim, std::string_view stateName)
{
    return FindIf(anim, [&](const ClipState& state) { return state.name == stateName; });
}

void AnimUtil::SetAnimSpeed(Animation& anim, float speed)
{
    if (ClipState* state = GetFirstAnimState(anim))
        state->speed = speed;
}

static void Pose(Animation& anim, ClipState* state, float time)
{
    if (!state)
        return;
    // The time must be set before Sample, which applies the pose.
    state->time = time;
    anim.Sample();
}
void AnimUtil::SetPosition(Animation& anim, float time) { Pose(anim, GetFirstAnimState(anim), time); }
void AnimUtil::SetPosition(Animation& anim, std::string_view clipName, float time)
{
    Pose(anim, GetAnimClipAnimState(anim, clipName), time);
}

float AnimUtil::GetPosition(Animation& anim)
{
    const ClipState* state = GetFirstAnimState(anim);
    return state ? state->time : 0;
}
float AnimUtil::GetPosition(Animation& anim, std::string_view clipName)
{
    const ClipState* state = GetAnimClipAnimState(anim, clipName);
    return state ? state->time : 0;
}
float AnimUtil::GetLength(Animation& anim, std::string_view clipName)
{
    const ClipState* state = GetAnimClipAnimState(anim, clipName);
    return state ? state->GetLength() : 0;
}

void AnimUtil::SetPosition01(Animation& anim, float normalizedTime)
{
    // Unlike SetPosition, this does not sample at once. Speed 0 keeps the time from running on:
    // 0.5 in a clip of 4 seconds holds it at 2.
    if (ClipState* state = GetFirstAnimState(anim)) {
        state->time = state->GetLength() * normalizedTime;
        state->speed = 0;
    }
}

// Poses also while nothing plays, and leaves it so.
static void PoseAndStop(Animation& anim, bool stopAnim, bool atEnd)
{
    ClipState* state = AnimUtil::GetFirstAnimState(anim);
    if (!state)
        return;
    // Must be read before Play, which would change the answer; the last step needs the old one.
    const bool wasPlaying = anim.IsPlaying();
    if (!wasPlaying)
        anim.Play(state->name);
    Pose(anim, state, atEnd ? state->GetLength() : 0);
    // An animation that was already playing goes on from the new position unless stopAnim is set.
    if (stopAnim || !wasPlaying)
        anim.Stop();
}
void AnimUtil::SetPositionToBegin(Animation& anim, bool stopAnim) { PoseAndStop(anim, stopAnim, false); }
void AnimUtil::SetPositionToEnd(Animation& anim, bool stopAnim) { PoseAndStop(anim, stopAnim, true); }

void AnimUtil::PlayAnimForward(Animation& anim, ClipState* state, float speed, bool rewind)
{
    if (!state)
        return;
    // Without rewind, the state goes on from the time it has now.
    if (rewind)
        state->time = 0;
    state->speed = speed;
    // Makes this state the animation's current clip as well; playing backward leaves that setting
    // alone.
    anim.clip = state->name;
    anim.Play(state->name);
}
void AnimUtil::PlayAnimForward(Animation& anim, float speed, bool rewind)
{
    PlayAnimForward(anim, GetFirstAnimState(anim), speed, rewind);
}
void AnimUtil::PlayAnimForward(Animation& anim, std::string_view stateName, float speed, bool rewind)
{
    PlayAnimForward(anim, FindAnimState(anim, stateName), speed, rewind);
}

void AnimUtil::PlayAnimBackward(Animation& anim, ClipState* state, float speed, bool rewind)
{
    if (!state)
        return;
    // Backward play starts from the end, as there is nothing before time 0 to run through.
    if (rewind)
        state->time = state->GetLength();
    // Callers pass a positive speed, and the sign is turned here. It stays on the state until
    // something sets the speed again.
    state->speed = -speed;
    anim.Play(state->name);
}
void AnimUtil::PlayAnimBackward(Animation& anim, float speed, bool rewind)
{
    PlayAnimBackward(anim, GetFirstAnimState(anim), speed, rewind);
}
void AnimUtil::PlayAnimBackward(Animation& anim, std::string_view stateName, float speed, bool rewind)
{
    PlayAnimBackward(anim, FindAnimState(anim, stateName), speed, rewind);
}
