#pragma once

// Angles that come out alike on every machine: only sums, products and square roots. The C library's differ between
// processors, and battles must not. In radians, good to the last digits of a double.
namespace trig {
    constexpr double pi = 3.14159265358979323846;
    constexpr double degrees = pi / 180;    // times degrees gives radians

    double Sin(double angle);
    double Cos(double angle);
    double Tan(double angle);
    double Atan2(double y, double x);
    double Asin(double sine);    // beyond -1 and 1 as at them
    double Acos(double cosine);
}
