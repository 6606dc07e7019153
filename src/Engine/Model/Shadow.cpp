#include "Engine/Model/Shadow.h"

#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/World.h"

void AddShadow(Object& owner, float radius)
{
    const Ref<Object> shadow = world::Create("Shadow", &owner);
    shadow->SetLocalPosition({0, 0.01f, 0});
    const auto mesh = std::make_shared<Mesh>();
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
        mesh->vertices.push_back({Vec3{corner.x * 2 - 1, 0, corner.y * 2 - 1} * radius, corner, ~0u, {0, 1, 0}});
    MeshRenderer& renderer = shadow->Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetMaterial(materials::Plain("QV Model/Shadow", "Effects/shadow"));
}
