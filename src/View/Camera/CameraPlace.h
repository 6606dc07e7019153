#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Tween.h"

// Where a camera stands and where it looks.
struct CameraPlace {
    Vec3 pos;
    Quat rot;
};
inline CameraPlace Lerp(const CameraPlace& a, const CameraPlace& b, float t)
{
    return {Lerp(a.pos, b.pos, t), Slerp(a.rot, b.rot, t)};
}

// From one place to another, gently at the end and the shorter way round.
inline tweens::Id TweenCamera(
    AnyRef target, CameraPlace from, CameraPlace to, std::function<void(const CameraPlace&)> set, TweenOptions options)
{
    options.ease = Ease::SineOut;
    return tweens::Number(
        target, 0, 1, [from, to, set = std::move(set)](float t) { set(Lerp(from, to, t)); }, std::move(options));
}
