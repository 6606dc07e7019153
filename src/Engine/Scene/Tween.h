#pragma once
#include "Engine/Base/Value.h"

// Tweens move a value from where it is to an end. They end silently when their target object is gone.
ENUM(Ease, uint8_t, Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn,
    QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut, ExpoIn, ExpoOut, ExpoInOut, CircIn, CircOut, CircInOut, BackIn, BackOut,
    BackInOut, ElasticIn, ElasticOut, ElasticInOut, BounceIn, BounceOut, BounceInOut)
float Eased(Ease ease, float t);    // 0 at 0 and 1 at 1; some curves go beyond in between

struct TweenOptions {
    float duration = 0.3f, delay = 0;
    Ease ease = Ease::Linear;
    bool isUnscaled = false;    // real time: menus must move while the game stands still
    bool isRelative = false;    // the end is counted from the start
    std::string id = {};
    std::function<void()> onUpdate = {}, onComplete = {};
};

namespace tweens {
    using Id = uint32_t;

    // The first report comes with the next frame at the earliest.
    Id Number(AnyRef target, float from, float to, std::function<void(float)> set, TweenOptions options = {});
    // A registered field or a property of the place: "position", "scale", "rotation".
    Id Member(AnyRef target, std::string_view field, const Value& to, TweenOptions options = {});
    void Kill(Id id);    // calls nothing back
    void KillAll(std::string_view id);
    void CompleteAll(std::string_view id);    // jumps to the end, calls onComplete, removes
    void KillOn(AnyRef target);
    void SetPaused(Id id, bool paused);
    void Restart(Id id);
    bool IsRunning(Id id);
    bool IsRunning(std::string_view id);
    void SetDefaultUnscaled(bool unscaled);    // for tweens that start from now on
}
