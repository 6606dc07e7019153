#include "Engine/Base/Trig.h"

#include <algorithm>
#include <cmath>

namespace {
    constexpr double halfPi = trig::pi / 2;
    // π/2 in two parts; the first has so few digits that its multiples are exact.
    constexpr double halfPiStart = 1.5707963267341256, halfPiRest = 6.077100506506192e-11;

    // 1 - x²/(n(n-1)) × (1 - x²/((n-2)(n-3)) × …) down to n = 2 or 3: the series of cosine, or of sine over x.
    double Series(double x, int n)
    {
        const double square = x * x;
        double sum = 1;
        for (; n >= 2; n -= 2)
            sum = 1 - sum * square / (n * (n - 1));
        return sum;
    }

    // The sine of the angle and `quarters` quarter turns more.
    double SinAhead(double angle, int quarters)
    {
        const double turns = std::floor(angle / halfPi + 0.5);
        const double rest = angle - turns * halfPiStart - turns * halfPiRest;
        const int quarter = (int(std::fmod(turns, 4)) + quarters) & 3;
        const double value = quarter & 1 ? Series(rest, 18) : rest * Series(rest, 19);
        return quarter & 2 ? -value : value;
    }

    double Atan(double slope)
    {
        // Each half angle brings the slope closer to 0, where the series is short.
        for (int i = 0; i < 3; i++)
            slope /= 1 + std::sqrt(1 + slope * slope);
        const double square = slope * slope;
        double sum = 0;
        for (int n = 15; n >= 1; n -= 2)
            sum = 1.0 / n - sum * square;
        return 8 * slope * sum;
    }
}

double trig::Sin(double angle) { return SinAhead(angle, 0); }
double trig::Cos(double angle) { return SinAhead(angle, 1); }
double trig::Tan(double angle) { return Sin(angle) / Cos(angle); }

double trig::Atan2(double y, double x)
{
    if (x == 0 && y == 0)
        return 0;
    if (std::abs(y) > std::abs(x))
        return (y > 0 ? halfPi : -halfPi) - Atan(x / y);
    return Atan(y / x) + (x > 0 ? 0 : y < 0 ? -pi : pi);
}

double trig::Asin(double sine)
{
    sine = std::clamp(sine, -1.0, 1.0);
    return Atan2(sine, std::sqrt((1 - sine) * (1 + sine)));
}
double trig::Acos(double cosine) { return halfPi - Asin(cosine); }
