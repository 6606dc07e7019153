/*
 * Small building blocks for moving a value between two ends. The templates compare with < and >
 * alone, so they serve whole numbers and floats alike, and the ratio and percent helpers are built
 * on them or on GetRatio_Double. The easing functions share one signature, so that code can hold a
 * curve as a plain function pointer and swap it for another.
 */
#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Tween.h"

// Interpolation, ratios and easing for the interface.
namespace ExtendMath {
    constexpr float EPSILON = 0.001f;

    inline float Lerp(float from, float to, float factor) { return (to - from) * factor + from; }    // not clamped
    // The result is cut toward zero: from 0 to 5 at 0.5 gives 2, and from 0 to -5 gives -2. The
    // sum is done in float, so whole numbers beyond about 16 million lose their last digits.
    inline int Lerp(int from, int to, float factor) { return int(float(from) + float(to - from) * factor); }
    inline Vec3 Lerp(Vec3 from, Vec3 to, float factor) { return from + (to - from) * factor; }

    // Expects min <= max. With the ends swapped, a value below min still returns min, because that
    // test comes first.
    template<class T> T Clamp(T value, T min, T max) { return value < min ? min : value > max ? max : value; }
    inline float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
    template<class T> T Max(T p1, T p2) { return p1 > p2 ? p1 : p2; }
    template<class T> T Min(T p1, T p2) { return p1 < p2 ? p1 : p2; }
    // The ends may come in either order and both belong to the range: 3 lies between 5 and 1.
    template<class T> bool IsBetween(T cur, T p1, T p2) { return Min(p1, p2) <= cur && cur <= Max(p1, p2); }

    // How far `cur` is from min to max. 0 for an empty range.
    double GetRatio_Double(double cur, double min, double max);
    // Not clamped: 15 in the range 0 to 10 gives 1.5.
    inline float GetRatio(float cur, float min, float max) { return float(GetRatio_Double(cur, min, max)); }

    // The total comes first: Percent(200, 50) is 25. A total of zero or less gives 0 instead of a
    // division.
    inline float Percent(float total, float val) { return total <= 0 ? 0 : val / total * 100; }
    inline float PercentClamp(float total, float val) { return Clamp(Percent(total, val), 0.0f, 100.0f); }
    // The subtraction comes before the clamp, so with unsigned int 3 - 5 wraps to a huge number
    // and ends at max.
    template<class T> T MinusClamp(T p1, T p2, T min, T max) { return Clamp(p1 - p2, min, max); }

    float clerp(float start, float end, float value);     // degrees, along the shorter way
    float spring(float start, float end, float value);    // overshoots and settles
    float punch(float amplitude, float value);            // swings around 0 and dies away

    // ---- Easing: the curves of the engine from one value to another ----

    using EaseFunction = float (*)(float start, float end, float value);
    // The curve is a template argument, not a parameter, so each instance fits EaseFunction. Where
    // Eased returns 0.25, going from 10 to 20 gives 12.5.
    template<Ease ease> float EaseBetween(float start, float end, float value)
    {
        return start + (end - start) * Eased(ease, value);
    }
    inline constexpr EaseFunction EaseInQuad = EaseBetween<Ease::QuadIn>, EaseOutQuad = EaseBetween<Ease::QuadOut>,
                                  EaseInOutQuad = EaseBetween<Ease::QuadInOut>, EaseInCubic = EaseBetween<Ease::CubicIn>,
                                  EaseOutCubic = EaseBetween<Ease::CubicOut>, EaseInOutCubic = EaseBetween<Ease::CubicInOut>,
                                  EaseInQuart = EaseBetween<Ease::QuartIn>, EaseOutQuart = EaseBetween<Ease::QuartOut>,
                                  EaseInOutQuart = EaseBetween<Ease::QuartInOut>, EaseInQuint = EaseBetween<Ease::QuintIn>,
                                  EaseOutQuint = EaseBetween<Ease::QuintOut>, EaseInOutQuint = EaseBetween<Ease::QuintInOut>,
                                  EaseInSine = EaseBetween<Ease::SineIn>, EaseOutSine = EaseBetween<Ease::SineOut>,
                                  EaseInOutSine = EaseBetween<Ease::SineInOut>, EaseInExpo = EaseBetween<Ease::ExpoIn>,
                                  EaseOutExpo = EaseBetween<Ease::ExpoOut>, EaseInOutExpo = EaseBetween<Ease::ExpoInOut>,
                                  EaseInCirc = EaseBetween<Ease::CircIn>, EaseOutCirc = EaseBetween<Ease::CircOut>,
                                  EaseInOutCirc = EaseBetween<Ease::CircInOut>, EaseInBounce = EaseBetween<Ease::BounceIn>,
                                  EaseOutBounce = EaseBetween<Ease::BounceOut>, EaseInOutBounce = EaseBetween<Ease::BounceInOut>,
                                  EaseInBack = EaseBetween<Ease::BackIn>, EaseOutBack = EaseBetween<Ease::BackOut>,
                                  EaseInOutBack = EaseBetween<Ease::BackInOut>, EaseInElastic = EaseBetween<Ease::ElasticIn>,
                                  EaseOutElastic = EaseBetween<Ease::ElasticOut>,
                                  EaseInOutElastic = EaseBetween<Ease::ElasticInOut>;
}
