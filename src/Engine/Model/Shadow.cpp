/*
 * Gives an object a child that lies just above its floor level and shows the shadow picture on a
 * mesh of three by three fields.
 */
#include "Engine/Model/Shadow.h"

#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/World.h"

// The picture is a round spot. Its middle is stretched, its edge is not.
static MeshRef MakeShadow(float edge, const Bounds& covered)
{
    struct Line {
        float x, z, picture;
    };
    const Vec3 low = covered.min, high = covered.max;
    // Both inner lines show the middle of the picture, 0.5; if min equals max they fall together
    // and the round spot is left whole.
    const Line lines[] = {
        {low.x - edge, low.z - edge, 0}, {low.x, low.z, 0.5f}, {high.x, high.z, 0.5f}, {high.x + edge, high.z + edge, 1}};
    const auto mesh = std::make_shared<Mesh>();
    for (int x = 0; x < 3; x++)
        for (int z = 0; z < 3; z++)
            for (const auto& [right, far] : {std::pair{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
                const Line &across = lines[x + right], &along = lines[z + far];
                mesh->vertices.push_back({{across.x, 0, along.z}, {across.picture, along.picture}, ~0u, {0, 1, 0}});
            }
    return mesh;
}

void AddShadow(Object& owner, float edge, const Bounds& covered)
{
    const Ref<Object> shadow = world::Create("Shadow", &owner);
    // Raised a little, or it would flicker in the plane of the floor.
    shadow->SetLocalPosition({0, 0.01f, 0});
    MeshRenderer& renderer = shadow->Add<MeshRenderer>();
    renderer.SetMesh(MakeShadow(edge, covered));
    renderer.SetMaterial(materials::Plain("QV Model/Shadow", "Effects/shadow"));
}
