/*
 * Draws a model into a picture by cloning it into the world, gathering its meshes and the box
 * around them, and fitting an orthographic view to that box. Texture paths under Models/ are
 * painted in the same way, seen from the front.
 */
#include "View/Util/ModelPicture.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/World.h"

#include <algorithm>

Picture DrawModelPicture(const Object& model, Quat facing, float room, int width, int height)
{
    const Ref<Object> copy = world::Clone(model);    // models build their bodies when they come to life
    // Only the given facing and the places of the parts should count, not where the template
    // stands.
    copy->SetLocalPosition({});
    const Mat4 turned = Mat4::Place({}, facing, {1, 1, 1});
    std::vector<graphics::Model> bodies;
    std::vector<MaterialRef> materials;
    std::optional<Bounds> bounds;
    for (const Ref<MeshRenderer>& body : copy->FindAllDown<MeshRenderer>()) {
        const MeshRef& mesh = body->GetSharedMesh();
        const MaterialRef material = body->GetSharedMaterial();
        if (!mesh || !material)
            continue;
        const Mat4 place = turned * body->GetPlace();
        // The list holds bare pointers. `materials` keeps the materials alive until the drawing is
        // done, and the copy must stay until then, too.
        bodies.push_back({mesh.get(), materials.emplace_back(material).get(), place});
        const Bounds moved = mesh->GetBounds().Moved(place);
        if (!bounds)
            bounds = moved;
        bounds->Add(moved.min);
        bounds->Add(moved.max);
    }
    Picture picture;
    if (bounds) {
        const Vec3 size = bounds->GetSize(), middle = bounds->GetCenter();
        if (width == 0)
            width = int(float(height) * size.x / size.y);
        // Half the height of the view, large enough for both directions. A model 2 wide and 1 high
        // in a square picture with room 1.05 gives 1.05.
        const float ratio = float(width) / float(height), half = std::max(size.x / ratio, size.y) / 2 * room;
        // The middle of the box moves to the origin first, so the depth of -50 to 50 is measured
        // from there.
        const Mat4 toScreen = Mat4::Orthographic(half, ratio, -50, 50) * Mat4::Place(middle * -1.0f, {}, {1, 1, 1});
        picture = graphics::DrawModels(bodies, toScreen, width, height);
    }
    world::Destroy(copy);
    return picture;
}

static Picture DrawForLayout(std::string_view path)
{
    const Ref<Object> model = assets::LoadTemplate(path);
    const Quat fromTheFront = Quat::AngleAxis(-8, {1, 0, 0}) * Quat::AngleAxis(180, {0, 1, 0});
    // Width 0 lets the model decide: one that is half as wide as high becomes 320x640.
    return model ? DrawModelPicture(*model, fromTheFront, 1, 0, 640) : Picture();
}
AT_START([] { textures::AddPainter("Models/", &DrawForLayout); })
