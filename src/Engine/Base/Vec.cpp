/*
 * Implements rotations as quaternions and the 4 × 4 matrices for placing and projecting. Angles
 * come in as degrees, are turned to radians and go through trig rather than the C library, so
 * results stay alike between machines. Rotation code expects unit quaternions, which is why FromTo
 * and Slerp end in Unit. In products of quaternions or matrices the right factor acts first.
 */
#include "Engine/Base/Vec.h"

#include "Engine/Base/Trig.h"

#include <algorithm>

using trig::degrees;

// A quaternion holds half the angle: 90 degrees about y gives (0, 0.707, 0, 0.707).
Quat Quat::AngleAxis(float angle, Vec3 axis)
{
    const double half = angle * degrees / 2;
    const Vec3 turned = axis.Normalized() * float(trig::Sin(half));
    return {turned.x, turned.y, turned.z, float(trig::Cos(half))};
}

Quat Quat::Euler(Vec3 angles)
{
    return AngleAxis(angles.y, {0, 1, 0}) * AngleAxis(angles.x, {1, 0, 0}) * AngleAxis(angles.z, {0, 0, 1});
}

Vec3 Quat::ToEuler() const
{
    const Vec3 forward = *this * Vec3{0, 0, 1};
    // Undoes Euler: a turn x about the x axis moves +z to a height of -sin x. The heading does not
    // change heights, so x can be read before y is known.
    const double x = trig::Asin(-forward.y);
    double y, z = 0;
    if (std::abs(forward.y) < 0.99999f) {
        y = trig::Atan2(forward.x, forward.z);
        // The heights of the turned x and y axes are cos x · sin z and cos x · cos z. The common
        // factor is positive here, so Atan2 gives z directly.
        z = trig::Atan2((*this * Vec3{1, 0, 0}).y, (*this * Vec3{0, 1, 0}).y);
    } else {    // looks straight up or down: the whole turn is taken as heading
        const Vec3 right = *this * Vec3{1, 0, 0};
        y = trig::Atan2(-right.z, right.x);
    }
    // Negative angles move up by a full turn, so -30 is returned as 330.
    const auto positive = [](double angle) { return float(angle < 0 ? angle / degrees + 360 : angle / degrees); };
    return {positive(x), positive(y), positive(z)};
}

Quat Quat::LookRotation(Vec3 forward, Vec3 up)
{
    const Vec3 f = forward.Normalized();
    if (f == Vec3{})
        return {};
    Vec3 r = Cross(up, f).Normalized();
    // Looking along `up` leaves no sideways direction to build from, so the shortest turn from +z
    // is used instead.
    if (r == Vec3{})
        return FromTo({0, 0, 1}, f);
    const Vec3 u = Cross(f, r);

    // From the matrix with the columns r, u, f; the largest of the four parts is found first, so that nothing is lost.
    const float trace = r.x + u.y + f.z;
    // Here s is four times w. Without a turn the trace is 3, s is 4 and w is 1. The other branches
    // do the same with x, y or z, so that the divisor stays well away from 0.
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    }
    if (r.x > u.y && r.x > f.z) {
        const float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        return {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    }
    if (u.y > f.z) {
        const float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        return {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    }
    const float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
    return {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
}

// The length must not be 0, as it is divided by.
static Quat Unit(const Quat& q)
{
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Quat Quat::FromTo(Vec3 from, Vec3 to)
{
    const Vec3 a = from.Normalized(), b = to.Normalized();
    if (a == Vec3{} || b == Vec3{})
        return {};
    const float cosine = Dot(a, b);
    // For opposite directions the sum below would be close to zero and could not be brought to
    // unit length. The helper axis is y unless `a` lies near it, so the cross product does not
    // vanish.
    if (cosine < -0.99999f) {    // opposite: half a turn about any axis across
        const Vec3 across = Cross(a, std::abs(a.y) < 0.9f ? Vec3{0, 1, 0} : Vec3{1, 0, 0}).Normalized();
        return {across.x, across.y, across.z, 0};
    }
    const Vec3 axis = Cross(a, b);
    // The cross product has length sin and 1 + cosine is the matching w, so scaling to unit length
    // halves the angle without trigonometry. From +x to +y this is (0, 0, 1, 1), which becomes (0,
    // 0, 0.707, 0.707).
    return Unit({axis.x, axis.y, axis.z, 1 + cosine});
}

Quat Quat::operator*(const Quat& o) const
{
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x, w * o.z + x * o.y - y * o.x + z * o.w,
        w * o.w - x * o.x - y * o.y - z * o.z};
}

// The product q · v · q⁻¹ multiplied out, which holds for unit quaternions only.
Vec3 Quat::operator*(Vec3 v) const
{
    const Vec3 axis{x, y, z};
    const Vec3 twice = Cross(axis, v) * 2;
    return v + twice * w + Cross(axis, twice);
}

Quat Slerp(const Quat& a, const Quat& b, float t)
{
    t = std::clamp(t, 0.0f, 1.0f);
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    // q and -q are the same rotation, so a negative cosine is cured by flipping one end.
    const float sign = cosine < 0 ? -1.0f : 1.0f;    // the shorter way round
    cosine *= sign;
    float fromPart = 1 - t, toPart = t;
    // For nearly equal rotations the sine gets close to 0 and dividing by it loses precision. The
    // plain linear parts are good enough there, and Unit corrects the length.
    if (cosine < 0.9995f) {
        const double angle = trig::Acos(cosine), sine = trig::Sin(angle);
        fromPart = float(trig::Sin((1 - t) * angle) / sine);
        toPart = float(trig::Sin(t * angle) / sine);
    }
    toPart *= sign;
    return Unit({a.x * fromPart + b.x * toPart, a.y * fromPart + b.y * toPart, a.z * fromPart + b.z * toPart,
        a.w * fromPart + b.w * toPart});
}

Mat4 Mat4::Place(Vec3 position, const Quat& rotation, Vec3 scale)
{
    // The columns are the turned and scaled axes, so a point is scaled first, then rotated, then
    // moved.
    const Vec3 x = rotation * Vec3{scale.x, 0, 0}, y = rotation * Vec3{0, scale.y, 0}, z = rotation * Vec3{0, 0, scale.z};
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Mat4 Mat4::Perspective(float fovY, float aspect, float nearZ, float farZ)
{
    const float zoom = float(1 / trig::Tan(fovY * degrees / 2));
    // The 1 in the third column copies z into w for the later division. With near 1 and far 3 the
    // depth terms are 2 and -3: z = 1 gives -1 / 1 = -1 and z = 3 gives 3 / 3 = 1.
    return {{zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (farZ + nearZ) / (farZ - nearZ), 1, 0, 0,
        -2 * farZ * nearZ / (farZ - nearZ), 0}};
}

Mat4 Mat4::Orthographic(float halfHeight, float aspect, float nearZ, float farZ)
{
    // w stays 1, so size does not depend on depth. With near 1 and far 3, depth is z - 2, again
    // from -1 to 1.
    return {{1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 2 / (farZ - nearZ), 0, 0, 0,
        -(farZ + nearZ) / (farZ - nearZ), 1}};
}

Mat4 Mat4::operator*(const Mat4& o) const
{
    Mat4 result;
    for (int column = 0; column < 4; column++)
        for (int row = 0; row < 4; row++) {
            float sum = 0;
            for (int i = 0; i < 4; i++)
                sum += m[i * 4 + row] * o.m[column * 4 + i];
            result.m[column * 4 + row] = sum;
        }
    return result;
}

Vec4 Mat4::operator*(const Vec4& v) const
{
    const auto row = [&](int i) { return m[i] * v.x + m[i + 4] * v.y + m[i + 8] * v.z + m[i + 12] * v.w; };
    return {row(0), row(1), row(2), row(3)};
}

Vec3 Mat4::Vector(Vec3 v) const
{
    const auto row = [&](int i) { return m[i] * v.x + m[i + 4] * v.y + m[i + 8] * v.z; };
    return {row(0), row(1), row(2)};
}

Vec3 Mat4::Point(Vec3 p) const { return Vector(p) + Vec3{m[12], m[13], m[14]}; }

Vec3 Mat4::Project(Vec3 p) const
{
    const Vec4 v = *this * Vec4{p.x, p.y, p.z, 1};
    // A point with w of 0 has no finite projection; it is returned undivided rather than as
    // infinities.
    return Vec3{v.x, v.y, v.z} / (v.w == 0 ? 1 : v.w);
}

Mat4 Mat4::Inverse() const
{
    // By the products of pairs of rows of the upper and the lower half.
    const auto at = [&](int row, int column) { return double(m[column * 4 + row]); };
    // The 2 × 2 determinant of columns a and b in `row` and the row below. `s` collects them for
    // rows 0 and 1, `c` for rows 2 and 3.
    const auto pair = [&](int row, int a, int b) { return at(row, a) * at(row + 1, b) - at(row, b) * at(row + 1, a); };
    const double s[] = {pair(0, 0, 1), pair(0, 0, 2), pair(0, 0, 3), pair(0, 1, 2), pair(0, 1, 3), pair(0, 2, 3)};
    const double c[] = {pair(2, 0, 1), pair(2, 0, 2), pair(2, 0, 3), pair(2, 1, 2), pair(2, 1, 3), pair(2, 2, 3)};
    const double determinant = s[0] * c[5] - s[1] * c[4] + s[2] * c[3] + s[3] * c[2] - s[4] * c[1] + s[5] * c[0];
    // A matrix without an inverse gives the identity, the default of Mat4.
    if (determinant == 0)
        return {};
    const double f = 1 / determinant;
    // One cofactor over the determinant: three entries of a row, each times a pair from the other
    // half. Doubles carry the sums and only the result is cut to float.
    const auto three = [&](int row, int a, int b, int d, double x, double y, double z) {
        return float((at(row, a) * x - at(row, b) * y + at(row, d) * z) * f);
    };
    return {{three(1, 1, 2, 3, c[5], c[4], c[3]), -three(1, 0, 2, 3, c[5], c[2], c[1]), three(1, 0, 1, 3, c[4], c[2], c[0]),
        -three(1, 0, 1, 2, c[3], c[1], c[0]), -three(0, 1, 2, 3, c[5], c[4], c[3]), three(0, 0, 2, 3, c[5], c[2], c[1]),
        -three(0, 0, 1, 3, c[4], c[2], c[0]), three(0, 0, 1, 2, c[3], c[1], c[0]), three(3, 1, 2, 3, s[5], s[4], s[3]),
        -three(3, 0, 2, 3, s[5], s[2], s[1]), three(3, 0, 1, 3, s[4], s[2], s[0]), -three(3, 0, 1, 2, s[3], s[1], s[0]),
        -three(2, 1, 2, 3, s[5], s[4], s[3]), three(2, 0, 2, 3, s[5], s[2], s[1]), -three(2, 0, 1, 3, s[4], s[2], s[0]),
        three(2, 0, 1, 2, s[3], s[1], s[0])}};
}
