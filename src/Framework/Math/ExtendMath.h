#pragma once
#include "Engine/Base/Vec.h"

// Interpolation, ratios and easing for the interface.
namespace ExtendMath {
    constexpr float EPSILON = 0.001f;

    inline float Lerp(float from, float to, float factor) { return (to - from) * factor + from; }    // not clamped
    inline int Lerp(int from, int to, float factor) { return int(float(from) + float(to - from) * factor); }
    inline Vec3 Lerp(Vec3 from, Vec3 to, float factor) { return from + (to - from) * factor; }

    template<class T> T Clamp(T value, T min, T max) { return value < min ? min : value > max ? max : value; }
    inline float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
    template<class T> T Max(T p1, T p2) { return p1 > p2 ? p1 : p2; }
    template<class T> T Min(T p1, T p2) { return p1 < p2 ? p1 : p2; }
    template<class T> bool IsBetween(T cur, T p1, T p2) { return Min(p1, p2) <= cur && cur <= Max(p1, p2); }

    // How far `cur` is from min to max. 0 for an empty range.
    double GetRatio_Double(double cur, double min, double max);
    inline float GetRatio(float cur, float min, float max) { return float(GetRatio_Double(cur, min, max)); }

    inline float Percent(float total, float val) { return total <= 0 ? 0 : val / total * 100; }
    inline float PercentClamp(float total, float val) { return Clamp(Percent(total, val), 0.0f, 100.0f); }
    template<class T> T MinusClamp(T p1, T p2, T min, T max) { return Clamp(p1 - p2, min, max); }

    float clerp(float start, float end, float value);     // degrees, along the shorter way
    float spring(float start, float end, float value);    // overshoots and settles
    float punch(float amplitude, float value);            // swings around 0 and dies away

    // ---- Easing: EaseInQuad(start, end, value) and so on ----
    // A curve goes from 0 to 1 and starts slowly. "Out" is its mirror image, "in-out" has both halves.

    using Curve = float (*)(float value);
    using EaseFunction = float (*)(float start, float end, float value);

    template<int power> float Power(float v)
    {
        if constexpr (power == 1)
            return v;
        else
            return v * Power<power - 1>(v);
    }
    float Sine(float v);
    float Expo(float v);
    float Circ(float v);
    float Bounce(float v);
    float Back(float v);
    float WideBack(float v);
    float Elastic(float v);

    template<Curve curve> float EaseIn(float start, float end, float v) { return start + (end - start) * curve(v); }
    template<Curve curve> float EaseOut(float start, float end, float v) { return start + (end - start) * (1 - curve(1 - v)); }
    template<Curve curve> float EaseInOut(float start, float end, float v)
    {
        return start + (end - start) * (v < 0.5f ? curve(2 * v) / 2 : 1 - curve(2 - 2 * v) / 2);
    }

    inline constexpr EaseFunction EaseInQuad = EaseIn<Power<2>>, EaseOutQuad = EaseOut<Power<2>>,
                                  EaseInOutQuad = EaseInOut<Power<2>>, EaseInCubic = EaseIn<Power<3>>,
                                  EaseOutCubic = EaseOut<Power<3>>, EaseInOutCubic = EaseInOut<Power<3>>,
                                  EaseInQuart = EaseIn<Power<4>>, EaseOutQuart = EaseOut<Power<4>>,
                                  EaseInOutQuart = EaseInOut<Power<4>>, EaseInQuint = EaseIn<Power<5>>,
                                  EaseOutQuint = EaseOut<Power<5>>, EaseInOutQuint = EaseInOut<Power<5>>,
                                  EaseInSine = EaseIn<Sine>, EaseOutSine = EaseOut<Sine>, EaseInOutSine = EaseInOut<Sine>,
                                  EaseInExpo = EaseIn<Expo>, EaseOutExpo = EaseOut<Expo>, EaseInOutExpo = EaseInOut<Expo>,
                                  EaseInCirc = EaseIn<Circ>, EaseOutCirc = EaseOut<Circ>, EaseInOutCirc = EaseInOut<Circ>,
                                  EaseInBounce = EaseIn<Bounce>, EaseOutBounce = EaseOut<Bounce>,
                                  EaseInOutBounce = EaseInOut<Bounce>, EaseInBack = EaseIn<Back>, EaseOutBack = EaseOut<Back>,
                                  EaseInOutBack = EaseInOut<WideBack>, EaseInElastic = EaseIn<Elastic>,
                                  EaseOutElastic = EaseOut<Elastic>, EaseInOutElastic = EaseInOut<Elastic>;
}
