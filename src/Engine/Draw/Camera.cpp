/*
 * Keeps the list of enabled cameras and converts between world and screen points. The conversions
 * build on GetPixelRect, the part of the target or screen that the camera covers, and on the two
 * matrices; screen points count in pixels from the bottom-left.
 */
#include "Engine/Draw/Camera.h"

#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Object.h"

#include <algorithm>

COMPONENT(Camera)

static std::vector<Ref<Camera>> cameras;

void Camera::OnEnabled() { cameras.push_back(this); }
void Camera::OnDisabled() { std::erase(cameras, Ref<Camera>(this)); }

const std::vector<Ref<Camera>>& Camera::All()
{
    // Sorted at each call because depth may change at any time; equal depths keep their order.
    // Callers get the list itself, so no camera may be enabled or disabled while they walk through
    // it.
    std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->depth; });
    return cameras;
}

Ref<Camera> Camera::Main()
{
    for (const Ref<Camera>& camera : cameras)
        if (camera->GetObject().tag == "MainCamera")
            return camera;
    return {};
}

Mat4 Camera::GetWorldToCamera() const
{
    // The object's scale is left out, so it cannot stretch the view.
    return Mat4::Place(GetObject().GetPosition(), GetObject().GetRotation(), {1, 1, 1}).Inverse();
}

Mat4 Camera::GetProjection() const
{
    return isOrthographic ? Mat4::Orthographic(orthographicSize, GetAspect(), nearPlane, farPlane)
                          : Mat4::Perspective(fieldOfView, GetAspect(), nearPlane, farPlane);
}

Rect Camera::GetPixelRect() const
{
    const float width = float(target ? target->GetWidth() : screen::Width());
    const float height = float(target ? target->GetHeight() : screen::Height());
    // Edges are rounded, not sizes, so neighbours meet without a gap: halves of 101 pixels become
    // 0 to 51 and 51 to 101.
    const auto cut = [](float edge, float size) { return std::round(std::clamp(edge, 0.f, 1.f) * size); };
    const float left = cut(viewport.x, width), bottom = cut(viewport.y, height);
    return {left, bottom, cut(viewport.x + viewport.width, width) - left, cut(viewport.y + viewport.height, height) - bottom};
}

float Camera::GetAspect() const
{
    const Rect part = GetPixelRect();
    // An empty part counts as square, which avoids dividing by zero.
    return part.height > 0 && part.width > 0 ? part.width / part.height : 1;
}

Vec3 Camera::WorldToScreen(Vec3 world) const
{
    const Rect part = GetPixelRect();
    const Vec3 seen = GetWorldToCamera().Point(world), unit = GetProjection().Project(seen);
    // The projection gives -1 to 1: at 0.5, a part 800 wide from 0 gives x = 600. The depth comes
    // from camera space, not from the projection.
    return {part.x + (unit.x + 1) / 2 * part.width, part.y + (unit.y + 1) / 2 * part.height, seen.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const
{
    const Ray ray = ScreenToRay({point.x, point.y});
    const float ahead = Dot(ray.direction, GetObject().GetForward());
    // The depth is measured straight ahead, the ray runs at a slant: with ahead at 0.5, a depth of
    // 10 lies 20 along the ray. Orthographic rays start on the near plane, so that distance is
    // taken off first.
    return ray.origin + ray.direction * ((point.z - (isOrthographic ? nearPlane : 0)) / ahead);
}

Camera::Ray Camera::ScreenToRay(Vec2 point) const
{
    const Rect part = GetPixelRect();
    const Vec2 unit{(point.x - part.x) / part.width * 2 - 1, (point.y - part.y) / part.height * 2 - 1};
    const Mat4 toWorld = (GetProjection() * GetWorldToCamera()).Inverse();
    // The same pixel on the near and the far plane, at -1 and 1, gives two points that the ray
    // passes through.
    const Vec3 near = toWorld.Project({unit.x, unit.y, -1}), far = toWorld.Project({unit.x, unit.y, 1});
    return {isOrthographic ? near : GetObject().GetPosition(), (far - near).Normalized()};
}
