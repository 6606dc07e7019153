/*
 * Ratios and curves that need more than one expression; they compute from their arguments alone.
 */
#include "Framework/Math/ExtendMath.h"

#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"

static constexpr float pi = 3.1415927f, elasticPeriod = 0.3f;

double ExtendMath::GetRatio_Double(double cur, double min, double max)
{
    // A range that ends at or below zero, such as -10 to -5, also gives 0.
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
    // From 350 to 10 the difference of -340 becomes +20, so value 1 returns 370, not wrapped.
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
    // The power is 0 at v = 1, so the curve ends exactly on `end`.
    const float swing = std::sin(v * pi * (0.2f + 2.5f * v * v * v)) * std::pow(1 - v, 2.2f);
    return start + (end - start) * (swing + v) * (1 + 1.2f * (1 - v));
}

float ExtendMath::punch(float amplitude, float value)
{
    // At 1 the formula would still leave almost a thousandth of the amplitude.
    if (value == 0 || value == 1)
        return 0;
    return amplitude * std::exp2(-10 * value) * std::sin(value * 2 * pi / elasticPeriod);
}
