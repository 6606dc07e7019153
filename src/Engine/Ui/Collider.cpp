/*
 * Finds what a ray hits among the enabled colliders. They enter a shared list when enabled and
 * leave it when disabled, which must happen before they are destroyed, as the list holds plain
 * pointers. Hit moves the ray into the object's own space and asks the test for the shape; PickAll
 * runs it over the list and sorts by distance, and Pick takes the first.
 */
#include "Engine/Ui/Collider.h"

#include <algorithm>

COMPONENT(Collider)

static std::vector<Collider*> colliders;

void Collider::OnEnabled() { colliders.push_back(this); }
void Collider::OnDisabled() { std::erase(colliders, this); }
const std::vector<Collider*>& Collider::All() { return colliders; }

static std::optional<float> HitFlatBox(Vec3 origin, Vec3 way, Vec3 half)
{
    if (way.z == 0)
        return std::nullopt;
    const float distance = -origin.z / way.z;
    const Vec3 point = origin + way * distance;
    const bool isInside = std::abs(point.x) <= half.x && std::abs(point.y) <= half.y;    // never when its place is no number
    return isInside ? std::optional(distance) : std::nullopt;
}

static std::optional<float> HitBox(Vec3 origin, Vec3 way, Vec3 half)
{
    // Beginning at 0 makes a ray that starts inside hit at once, and drops a box behind it, whose
    // `leave` is negative.
    float enter = 0, leave = 1e30f;
    for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        if (way.*axis == 0 && std::abs(origin.*axis) > half.*axis)
            return std::nullopt;
        if (way.*axis == 0)
            continue;
        // Where the ray crosses the two faces of this axis: from -3 with a way of 1 and a half of
        // 1 that is 2 and 4. The box is hit if the three spans overlap.
        const float a = (-half.*axis - origin.*axis) / way.*axis, b = (half.*axis - origin.*axis) / way.*axis;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

// The nearer solution of a t² + 2 b t + c = 0 that lies ahead.
static std::optional<float> FirstRoot(float a, float b, float c)
{
    const float inside = b * b - a * c;
    // An `a` of 0 is a ray straight up or down against the capsule's side; its caps then decide.
    if (inside < 0 || a == 0)
        return std::nullopt;
    const float root = (-b - std::sqrt(inside)) / a;
    return root >= 0 ? std::optional(root) : std::nullopt;
}

static std::optional<float> HitCapsule(Vec3 origin, Vec3 way, float height, float radius)
{
    // Height includes the caps: 2 with a radius of 0.5 puts their centres at -0.5 and 0.5. A
    // height below twice the radius leaves a sphere.
    const float half = std::max(height / 2 - radius, 0.f);
    const Vec3 flatOrigin = origin.Flat(), flatWay = way.Flat();
    const auto side = FirstRoot(flatWay.SqrLength(), Dot(flatOrigin, flatWay), flatOrigin.SqrLength() - radius * radius);
    // The capsule lies within the endless cylinder, so no cap can be hit earlier than this.
    if (side && std::abs(origin.y + way.y * *side) <= half)
        return side;
    std::optional<float> nearest;
    for (const float y : {-half, half}) {
        const Vec3 from = origin - Vec3{0, y, 0};
        const auto cap = FirstRoot(way.SqrLength(), Dot(from, way), from.SqrLength() - radius * radius);
        if (cap && (!nearest || *cap < *nearest))
            nearest = cap;
    }
    return nearest;
}

std::optional<float> Collider::Hit(const Camera::Ray& ray) const
{
    const Mat4 toLocal = GetObject().GetLocalToWorld().Inverse();
    // The way must not be normalised here: it keeps its scale so that the distance also holds for
    // the ray in the world, where PickAll uses it.
    const Vec3 origin = toLocal.Point(ray.origin) - center, way = toLocal.Vector(ray.direction);
    if (is2D)
        return HitFlatBox(origin, way, size * 0.5f);
    return shape == Shape::Box ? HitBox(origin, way, size * 0.5f) : HitCapsule(origin, way, height, radius);
}

std::vector<Collider::Found> Collider::PickAll(const Camera::Ray& ray, uint32_t layerMask, float farthest)
{
    std::vector<Found> found;
    for (Collider* collider : colliders) {
        if (collider->is2D || !(layerMask >> collider->GetObject().layer & 1))
            continue;
        if (const auto distance = collider->Hit(ray); distance && *distance <= farthest)
            found.push_back({collider, ray.origin + ray.direction * *distance, *distance});
    }
    // Colliders at equal distance keep the order in which they were enabled.
    std::ranges::stable_sort(found, {}, &Found::distance);
    return found;
}

Collider::Found Collider::Pick(const Camera::Ray& ray, uint32_t layerMask, float farthest)
{
    const std::vector<Found> found = PickAll(ray, layerMask, farthest);
    return found.empty() ? Found{} : found.front();
}
