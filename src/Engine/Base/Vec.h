#pragma once
#include "Engine/Base/Registry.h"

#include <cmath>

// Small value types for places, directions and colours. World: +y up, +z forward, heading 0 is +z and grows toward +x.
// Only operations that every processor computes alike (no sin, no pow), so that battles may use them.

struct Vec2 {
    float x = 0, y = 0;
    FIELDS(Vec2, x, y)

    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2 operator*(float s) const { return {x * s, y * s}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    float SqrLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SqrLength()); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    FIELDS(Vec3, x, y, z)

    bool operator==(const Vec3&) const = default;
    Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator-() const { return {-x, -y, -z}; }
    Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    Vec3& operator*=(float s) { return *this = *this * s; }
    float SqrLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SqrLength()); }
    // The unit vector; zero stays zero.
    Vec3 Normalized() const
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vec3{};
    }
    Vec3 Flat() const { return {x, 0, z}; }
};
inline float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline Vec3 Scaled(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    FIELDS(Vec4, x, y, z, w)
    bool operator==(const Vec4&) const = default;
};

// Red, green, blue and opacity from 0 to 1. Layouts write it as "rrggbb" or "rrggbbaa".
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    FIELDS(Color, r, g, b, a)

    bool operator==(const Color&) const = default;
    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // 0xRRGGBB
    static constexpr Color Rgb(uint32_t rgb, float alpha = 1)
    {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
};
inline Color Lerp(Color a, Color b, float t)
{
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    FIELDS(Rect, x, y, width, height)
    bool operator==(const Rect&) const = default;
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    FIELDS(Quat, x, y, z, w)

    bool operator==(const Quat&) const = default;
    // Turns applied z, then x, then y, in degrees. A positive turn about x looks down.
    static Quat Euler(Vec3 degrees);
    static Quat AngleAxis(float degrees, Vec3 axis);
    static Quat LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});
    static Quat FromTo(Vec3 from, Vec3 to);
    Vec3 ToEuler() const;
    Quat operator*(const Quat& o) const;
    Vec3 operator*(Vec3 v) const;
    Quat Inverse() const { return {-x, -y, -z, w}; }
};
Quat Slerp(const Quat& a, const Quat& b, float t);

// Column-major 4 × 4 matrix, as OpenGL reads it.
struct Mat4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Mat4 Place(Vec3 position, const Quat& rotation, Vec3 scale);
    // fovY in degrees. The camera looks along +z; depth comes out as -1 to 1.
    static Mat4 Perspective(float fovY, float aspect, float nearZ, float farZ);
    static Mat4 Orthographic(float halfHeight, float aspect, float nearZ, float farZ);
    Mat4 operator*(const Mat4& o) const;
    Vec4 operator*(const Vec4& v) const;
    Vec3 Point(Vec3 p) const;      // with translation
    Vec3 Vector(Vec3 v) const;     // with rotation and scale only
    Vec3 Project(Vec3 p) const;    // with the division by w
    Mat4 Inverse() const;
};
