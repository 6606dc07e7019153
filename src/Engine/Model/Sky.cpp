/*
 * Makes a mesh anew for each camera that asks: the four corners of the view, carried back into the
 * world, with the picture cut to fit.
 */
#include "Engine/Model/Sky.h"

#include "Engine/Draw/Camera.h"

COMPONENT(Sky)

void Sky::OnCreated() { SetMaterial(materials::Plain("QV Misc/Sky", texture)); }

const Mesh* Sky::GetMesh(const Camera& camera)
{
    const TextureRef& picture = GetSharedMaterial()->mainTexture;
    const float wider = camera.GetAspect() * picture->GetHeight() / picture->GetWidth();    // than the picture
    // Half the extent of the picture that is seen: a view twice as wide for its height as the
    // picture takes 0.5 across and 0.25 up.
    const Vec2 shown{std::min(wider, 1.f) / 2, std::min(1 / wider, 1.f) / 2};
    const Mat4 toWorld = (camera.GetProjection() * camera.GetWorldToCamera()).Inverse();
    // The one mesh is refilled, so a result holds only until the next call.
    _mesh.Clear();
    for (const Vec2 corner : {Vec2{-1, -1}, Vec2{-1, 1}, Vec2{1, 1}, Vec2{1, -1}})
        _mesh.vertices.push_back(
            {toWorld.Project({corner.x, corner.y, 0.9f}), {0.5f + corner.x * shown.x, 0.5f + corner.y * shown.y}, ~0u, {}});
    return &_mesh;
}
