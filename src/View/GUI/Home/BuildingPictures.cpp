// Nobody has painted the buildings: a picture shows the home's model, in its first look, before a landscape.
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/World.h"

static constexpr int width = 512, height = 220;

static Picture DrawBuilding(const std::string& name)
{
    const Ref<Object> layout = assets::LoadTemplate("GUI/Home/" + name + "1");
    if (!layout)
        return {};
    const Ref<Object> building = world::Clone(*layout);
    const Ref<MeshRenderer> body = building->FindDown<MeshRenderer>(true);
    const MeshRef mesh = body ? body->GetSharedMesh() : nullptr;
    world::Destroy(building);
    if (!mesh)
        return {};
    const Bounds bounds = mesh->GetBounds();
    const Quat facing = Quat::AngleAxis(-14, {1, 0, 0}) * Quat::AngleAxis(20, {0, 1, 0});
    const Mat4 toScreen = Mat4::Orthographic(bounds.GetSize().y * 0.68f, float(width) / height, -50, 50);
    const MaterialRef material = materials::Plain("QV Model/BG_Uber_Mat");
    const Mat4 place = Mat4::Place(facing * (bounds.GetCenter() * -1.0f), facing, {1, 1, 1});
    return graphics::DrawModels({{mesh.get(), material.get(), place}}, toScreen, width, height);
}

static Picture Draw(std::string_view path)
{
    static const SpriteRecipe landscape = SpriteRecipe::Parse("landscape: 512x220 hills");
    const std::string_view file = path.substr(path.rfind('/') + 1);
    const std::string name(file.substr(0, file.find_last_not_of("0123456789") + 1));    // without the level
    Picture picture = landscape.Draw(1, std::hash<std::string>()(name));
    if (const Picture building = DrawBuilding(name); building.width)
        picture.Paint(building, 0, 0);
    return picture;
}
static const bool isPainter = textures::AddPainter("Images/Illust/LobbyPopup", &Draw);
