/*
 * Angles are brought into range by two helpers, one for differences and one for headings, which
 * take the full turn as a number so that radians and degrees share the code. The normalized
 * heading also supplies the index into the table of direction vectors. The frustum tests split the
 * vector from the camera into a depth along the look direction and offsets to the sides, then
 * compare these offsets with the half-width of the view at that depth.
 */
#include "Framework/Math/MathUtil.h"

#include "Engine/Base/Trig.h"

#include <algorithm>
#include <limits>

namespace {
    float Difference(float from, float to, float fullTurn)
    {
        // The remainder lies within one turn either way, so one shift is enough: from 350 to 10
        // degrees, -340 becomes 20. Exactly half a turn keeps its sign.
        float a = std::fmod(to - from, fullTurn);
        if (a < -fullTurn / 2)
            a += fullTurn;
        return a > fullTurn / 2 ? a - fullTurn : a;
    }

    float WithinOneTurn(float angle, float fullTurn)
    {
        // The remainder keeps the sign of the angle, so -30 degrees becomes 330. A tiny negative
        // angle can round up to the full turn itself.
        const float rest = std::fmod(angle, fullTurn);
        return rest < 0 ? rest + fullTurn : rest;
    }

    // Half the width of the view per unit of depth; 90 degrees gives 1.
    float GetHalfViewFactor(float fovDegree) { return float(trig::Tan(fovDegree * MathUtil::RadianPerDegree * 0.5f)); }
    bool IsWithin(float value, float half) { return -half <= value && value <= half; }

    float GetAngle(float dot, float lengths)    // degrees, from 0 to 180
    {
        return lengths == 0 ? 0 : float(trig::Acos(dot / lengths)) * MathUtil::DegreePerRadian;
    }

    Vec3 Column(const Mat4& matrix, int column)
    {
        const float* c = matrix.m + column * 4;
        return {c[0], c[1], c[2]};
    }
}

// Entry 1024 repeats the direction of entry 0. It is needed because a normalized heading can round
// to exactly one full turn, which gives that index.
const std::array<Vec3, 1025> MathUtil::headingToVectorTable = [] {
    std::array<Vec3, 1025> table;
    for (int i = 0; i <= 1024; i++) {
        const float angle = float(i) * TWO_PI / 1024;
        table[i] = Vec3{float(trig::Sin(angle)), 0, float(trig::Cos(angle))}.Normalized();
    }
    return table;
}();

float MathUtil::GetHeadingFromXZ(float dx, float dz)
{
    // Avoids the division by zero. A dx of zero, too, ends up at -HALF_PI here.
    if (dz == 0)
        return dx > 0 ? HALF_PI : -HALF_PI;
    const float a = dx / dz;
    // Approximates the arctangent of a. Beyond 1 in size it takes the quarter turn minus the
    // arctangent of 1/a, since the short formula only holds near zero. For a = 1 it gives 0.781
    // instead of 0.785.
    const float heading = a > 1 ? HALF_PI - a / (a * a + 0.28f)
        : a < -1                ? -HALF_PI - a / (a * a + 0.28f)
                                : a / (1 + 0.28f * a * a);
    if (dz > 0)
        return heading;
    // The quotient is the same for opposite directions, so half a turn is added for those with
    // negative dz: dx 1 and dz -1 give -0.781 + PI, about 2.36.
    return dx > 0 ? heading + PI : heading - PI;
}

float MathUtil::GetAngleDiffInRadian(float from, float to) { return Difference(from, to, TWO_PI); }
float MathUtil::GetAngleDiffInDegree(float degreeFrom, float degreeTo) { return Difference(degreeFrom, degreeTo, 360); }
float MathUtil::NormalizeHeadingInRadian(float rad) { return WithinOneTurn(rad, TWO_PI); }
float MathUtil::NormalizeHeadingInDegree(float degree) { return WithinOneTurn(degree, 360); }

const Vec3& MathUtil::GetHeadingVector(float rad)
{
    // The index is cut, not rounded, so the vector may lag the heading by up to about 0.35
    // degrees.
    return headingToVectorTable[size_t(NormalizeHeadingInRadian(rad) / TWO_PI * 1024)];
}

Vec3 MathUtil::RotateVectorXZ(Vec3 v, float radian)
{
    const float sin = float(trig::Sin(radian)), cos = float(trig::Cos(radian));
    return {v.x * cos - v.z * sin, v.y, v.x * sin + v.z * cos};
}

float MathUtil::GetSignedAngle(Vec3 a, Vec3 b)
{
    // The dot product only gives the size of the angle; the cross product decides the side.
    const float angle = GetAngle(Dot(a, b), a.Length() * b.Length());
    return Cross(a, b).y < 0 ? -angle : angle;
}

float MathUtil::GetSignedAngle(Vec2 a, Vec2 b)
{
    // From (1, 0) to (0, 1) counts as 90, the other way round as -90.
    const float angle = GetAngle(a.x * b.x + a.y * b.y, a.Length() * b.Length());
    return GetCrossProductScalar(a, b) < 0 ? -angle : angle;
}

bool MathUtil::IsEqualPosition(Vec3 a, Vec3 b, float epsilon)
{
    const Vec3 d = a - b;
    return std::abs(d.x) < epsilon && std::abs(d.y) < epsilon && std::abs(d.z) < epsilon;
}

bool MathUtil::IntersectRayWithSphere(const Ray& ray, Vec3 center, float radius, float& dist)
{
    const Vec3 l = ray.origin - center;
    const float b = Dot(l, ray.direction);
    // The quadratic for the hit distance, which has this short form only because the direction has
    // length 1. From 10 units before the center with radius 2, b is -10 and disc 4, so dist is 8.
    const float disc = b * b - (Dot(l, l) - radius * radius);
    dist = disc <= 0 ? std::numeric_limits<float>::max() : -b - std::sqrt(disc);
    return disc > 0;
}

bool MathUtil::IntersectLineCircle(Vec2 center, float radius, Vec2 lineFrom, Vec2 lineTo)
{
    const Vec2 d = lineTo - lineFrom, toCenter = center - lineFrom;
    // A line without length misses even inside the circle; the division below needs this check.
    if (d.SqrLength() == 0)
        return false;
    // Clamping picks the nearest point between the two ends, so the line does not go on beyond
    // them. Touching the circle counts as a hit.
    const float t = std::clamp((toCenter.x * d.x + toCenter.y * d.y) / d.SqrLength(), 0.0f, 1.0f);
    return (lineFrom + d * t - center).SqrLength() <= radius * radius;
}

Vec3 MathUtil::ExtractTranslationFromMatrix(const Mat4& matrix) { return Column(matrix, 3); }
Quat MathUtil::ExtractRotationFromMatrix(const Mat4& matrix) { return Quat::LookRotation(Column(matrix, 2), Column(matrix, 1)); }
Vec3 MathUtil::ExtractScaleFromMatrix(const Mat4& matrix)
{
    // A length has no sign, so a mirrored axis comes out with a positive scale.
    const auto length = [&](int column) {
        const float* c = matrix.m + column * 4;
        return std::sqrt(c[0] * c[0] + c[1] * c[1] + c[2] * c[2] + c[3] * c[3]);
    };
    return {length(0), length(1), length(2)};
}

// _right is built from _look, so _look must stay declared before it in the class.
MathUtil::Frustum2D::Frustum2D(Vec3 pos, Vec3 lookN, float near, float far, float fovDegree)
    : _pos(pos),
      _look(lookN.Flat().Normalized()),
      _right{-_look.z, 0, _look.x},
      _near(near),
      _far(far),
      _rightFactor(GetHalfViewFactor(fovDegree))
{
}

bool MathUtil::Frustum2D::HitTest(Vec3 p, float horzRadius, float vertRadius) const
{
    const Vec3 v = p - _pos;
    const float depth = Dot(v, _look);
    // vertRadius widens the depth range, horzRadius the sides.
    if (depth < _near - vertRadius || depth > _far + vertRadius)
        return false;
    return IsWithin(Dot(v, _right), depth * _rightFactor + horzRadius);
}

MathUtil::Frustum3D::Frustum3D(Vec3 pos, Vec3 look, Vec3 right, Vec3 up, float near, float far, float fovDegree, float camAspect)
    : _pos(pos),
      _look(look),
      _right(right),
      _up(up),
      _near(near),
      _far(far),
      _rightFactor(GetHalfViewFactor(fovDegree) * camAspect),
      _upFactor(GetHalfViewFactor(fovDegree))
{
}

bool MathUtil::Frustum3D::HitTest(Vec3 p, float radius, bool includeNearFarTest, bool encloseMode) const
{
    // A negative r pulls the limits inward: radius 1 with the near plane at 1 asks for a depth of
    // at least 3. Where the view is too narrow, the half-width turns negative and nothing passes.
    const float r = encloseMode ? radius * -2 : radius;
    const Vec3 v = p - _pos;
    const float depth = Dot(v, _look);
    if (includeNearFarTest && (depth < _near - r || depth > _far + r))
        return false;
    return IsWithin(Dot(v, _right), r + depth * _rightFactor) && IsWithin(Dot(v, _up), r + depth * _upFactor);
}

float MathUtil::Frustum3D::CalcZoomOutAmountForPullshot(Vec3 p, float radius) const
{
    const Vec3 v = p - _pos;
    const float depth = Dot(v, _look), r = radius * 2.5641f;
    // Moving back by d widens the half-view by d * factor, so the gap is divided by factor. Offset
    // 10 at depth 10 with factor 0.5 needs 10, plus r.
    const auto missing = [&](float offset, float factor) { return r + (std::abs(offset) - depth * factor) / factor; };
    return std::max(missing(Dot(v, _right), _rightFactor), missing(Dot(v, _up), _upFactor));
}
