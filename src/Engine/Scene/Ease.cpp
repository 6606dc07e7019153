/*
 * Computes eased progress from a table of slow-starting curves. Eased picks the family and derives
 * the other two directions by mirroring, so the table must keep the order of Ease, with three
 * values for each family.
 */
#include "Engine/Base/Trig.h"
#include "Engine/Scene/Tween.h"

#include <cmath>

// Each family is one curve that starts slowly. "Out" is the same seen from the end, "InOut" half of each.
namespace {
    float Sine(float t) { return float(1 - trig::Cos(t * trig::pi / 2)); }
    float Quad(float t) { return t * t; }
    float Cubic(float t) { return t * t * t; }
    float Quart(float t) { return t * t * t * t; }
    float Quint(float t) { return t * t * t * t * t; }
    float Expo(float t) { return std::exp2(10 * (t - 1)); }
    float Circ(float t) { return 1 - std::sqrt(1 - t * t); }
    float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }
    // InOut halves the height, so it needs a deeper dip: at 0.4 this gives about -0.185, halved
    // -0.093, close to the -0.099 of Back.
    float WideBack(float t) { return t * t * (3.5949094f * t - 2.5949094f); }
    float Elastic(float t)
    {
        // Keeps the ends exact; at 0 the formula would give about -0.0005.
        if (t == 0 || t == 1)
            return t;
        return float(-std::exp2(10 * (t - 1)) * trig::Sin((t - 1.075) * 2 * trig::pi / 0.3));
    }
    float Bounce(float t)
    {
        static constexpr struct {
            float until, middle, height;
        } hops[] = {{1 / 2.75f, 0, 0}, {2 / 2.75f, 1.5f / 2.75f, 0.75f}, {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f}};
        // The hops are described from the end backwards. For t = 0.5, left is 0.5 and falls into
        // the second hop, which gives about 0.234.
        const float left = 1 - t;
        for (const auto& [until, middle, height] : hops)
            if (left < until)
                return 1 - (7.5625f * (left - middle) * (left - middle) + height);
        const float last = left - 2.625f / 2.75f;
        return 1 - (7.5625f * last * last + 0.984375f);
    }

    struct Family {
        float (*in)(float);
        float (*inOut)(float);
    };
    constexpr Family families[] = {{Sine, Sine}, {Quad, Quad}, {Cubic, Cubic}, {Quart, Quart}, {Quint, Quint}, {Expo, Expo},
        {Circ, Circ}, {Back, WideBack}, {Elastic, Elastic}, {Bounce, Bounce}};
}

float Eased(Ease ease, float t)
{
    if (ease == Ease::Linear)
        return t;
    // An Ease of 5 gives curve 4: family 1, Quad, and remainder 1, the mirrored form. At t = 0.5
    // that is 0.75.
    const int curve = int(ease) - 1;    // Linear stands before the families
    const Family& family = families[curve / 3];
    switch (curve % 3) {
    case 0: return family.in(t);
    case 1: return 1 - family.in(1 - t);
    default: return t < 0.5f ? family.inOut(2 * t) / 2 : 1 - family.inOut(2 - 2 * t) / 2;
    }
}
