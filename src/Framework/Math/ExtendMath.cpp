#include "Framework/Math/ExtendMath.h"

#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"

static constexpr float pi = 3.1415927f, elasticPeriod = 0.3f;

double ExtendMath::GetRatio_Double(double cur, double min, double max)
{
    if (max <= 0)
        return 0;
    if (max > min)
        return (cur - min) / (max - min);
    if (QvApplication::IsDevMode())
        QvDebug::Error(Format("invalid curValue={0}, maxValue={1}", min, max));
    return 0;
}

float ExtendMath::clerp(float start, float end, float value)
{
    const float diff = end - start;
    if (diff < -180)
        return start + (360 + diff) * value;
    if (diff > 180)
        return start - (360 - diff) * value;
    return start + diff * value;
}

float ExtendMath::spring(float start, float end, float value)
{
    const float v = Clamp01(value);
    const float swing = std::sin(v * pi * (0.2f + 2.5f * v * v * v)) * std::pow(1 - v, 2.2f);
    return start + (end - start) * (swing + v) * (1 + 1.2f * (1 - v));
}

float ExtendMath::punch(float amplitude, float value)
{
    if (value == 0 || value == 1)
        return 0;
    return amplitude * std::exp2(-10 * value) * std::sin(value * 2 * pi / elasticPeriod);
}

float ExtendMath::Sine(float v) { return 1 - std::cos(v * pi / 2); }
float ExtendMath::Expo(float v) { return std::exp2(10 * (v - 1)); }
float ExtendMath::Circ(float v) { return 1 - std::sqrt(1 - v * v); }
float ExtendMath::Back(float v) { return v * v * (2.70158f * v - 1.70158f); }
float ExtendMath::WideBack(float v) { return v * v * (3.5949094f * v - 2.5949094f); }

float ExtendMath::Bounce(float v)
{
    struct Hop {
        float end, middle, floor;
    };
    static constexpr Hop hops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {99, 2.625f, 0.984375f}};
    const float fallen = 1 - v;
    for (const Hop& hop : hops)
        if (fallen < hop.end / 2.75f) {
            const float x = fallen - hop.middle / 2.75f;
            return 1 - (7.5625f * x * x + hop.floor);
        }
    return 0;
}

float ExtendMath::Elastic(float v)
{
    if (v == 0 || v == 1)
        return v;
    return -std::exp2(10 * (v - 1)) * std::sin((v - 1 - elasticPeriod / 4) * 2 * pi / elasticPeriod);
}
