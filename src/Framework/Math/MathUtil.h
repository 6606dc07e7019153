#pragma once
#include "Engine/Base/Vec.h"

#include <array>

// Headings and tests on the ground plane (x and z) and in space. Headings count from +z toward +x. Battles call these:
// nothing here uses the C library's sine and its kin, so that every machine gets the same result.
namespace MathUtil {
    constexpr float HALF_PI = 1.5707964f, PI = 3.1415927f, TWO_PI = 6.2831855f;
    constexpr float DegreePerRadian = 57.29578f, RadianPerDegree = 0.017453292f;

    // ---- Headings and angles ----

    float GetHeadingFromXZ(float dx, float dz);    // a quick approximation, radians from -π to π
    inline float GetHeadingFromVector(Vec3 v) { return GetHeadingFromXZ(v.x, v.z); }
    inline float GetHeading360FromXZ(float dx, float dz) { return GetHeadingFromXZ(dx, dz) * DegreePerRadian; }
    inline float GetHeading360FromVector(Vec3 v) { return GetHeading360FromXZ(v.x, v.z); }
    float GetAngleDiffInRadian(float from, float to);    // the shorter way
    float GetAngleDiffInDegree(float degreeFrom, float degreeTo);
    float NormalizeHeadingInRadian(float rad);       // 0 to 2π
    float NormalizeHeadingInDegree(float degree);    // 0 to 360
    inline float ModulateDegree360(float degree) { return NormalizeHeadingInDegree(degree); }

    extern const std::array<Vec3, 1025> headingToVectorTable;
    const Vec3& GetHeadingVector(float rad);
    Vec3 RotateVectorXZ(Vec3 v, float radian);    // a positive angle lowers the heading
    float GetSignedAngle(Vec3 a, Vec3 b);         // degrees; the sign is that of the turn about the vertical
    float GetSignedAngle(Vec2 a, Vec2 b);
    inline float GetCrossProductScalar(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

    // ---- Positions ----

    inline bool IsEqualXZ(Vec3 a, Vec3 b) { return a.x == b.x && a.z == b.z; }
    bool IsEqualPosition(Vec3 a, Vec3 b, float epsilon);
    inline Vec2 ToVec2(Vec3 v) { return {v.x, v.z}; }
    inline Vec2 GetDiffXZ(Vec3 to, Vec3 from) { return {to.x - from.x, to.z - from.z}; }
    template<class T> bool InRange(T val, T from, T to) { return from <= val && val <= to; }
    inline int64_t Clamp(int64_t val, int64_t min, int64_t max) { return val < min ? min : val > max ? max : val; }

    struct Ray {
        Vec3 origin, direction;
    };    // the direction has length 1
    // `dist` is where the ray enters; negative from inside. A ray that only touches misses.
    bool IntersectRayWithSphere(const Ray& ray, Vec3 center, float radius, float& dist);
    bool IntersectLineCircle(Vec2 center, float radius, Vec2 lineFrom, Vec2 lineTo);
    inline bool IntersectLineCircleXZ(Vec3 center, float radius, Vec3 lineFrom, Vec3 lineTo)
    {
        return IntersectLineCircle(ToVec2(center), radius, ToVec2(lineFrom), ToVec2(lineTo));
    }

    Vec3 ExtractTranslationFromMatrix(const Mat4& matrix);
    Quat ExtractRotationFromMatrix(const Mat4& matrix);
    Vec3 ExtractScaleFromMatrix(const Mat4& matrix);

    // What a camera sees of the ground plane.
    class Frustum2D {
    public:
        Frustum2D(Vec3 pos, Vec3 lookN, float near, float far, float fovDegree);
        bool HitTest(Vec3 p, float horzRadius, float vertRadius) const;

    private:
        Vec3 _pos, _look, _right;
        float _near, _far, _rightFactor;
    };

    // What a camera sees in space.
    class Frustum3D {
    public:
        Frustum3D(Vec3 pos, Vec3 look, Vec3 right, Vec3 up, float near, float far, float fovDegree, float camAspect);
        // In enclose mode the sphere must lie inside, with a margin of twice its radius.
        bool HitTest(Vec3 p, float radius, bool includeNearFarTest, bool encloseMode) const;
        // How far the camera must move back to take the sphere in; negative when it has room.
        float CalcZoomOutAmountForPullshot(Vec3 p, float radius) const;

    private:
        Vec3 _pos, _look, _right, _up;
        float _near, _far, _rightFactor, _upFactor;
    };
}
