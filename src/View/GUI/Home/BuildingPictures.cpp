// Nobody has painted the buildings: a picture shows the home's model, in its first look, before a landscape.
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Object.h"
#include "View/Util/ModelPicture.h"

static constexpr int width = 512, height = 220;

static Picture DrawBuilding(const std::string& name, int pictureWidth, int pictureHeight)
{
    const Ref<Object> building = assets::LoadTemplate("GUI/Home/" + name + "1");
    const Quat facing = Quat::AngleAxis(-14, {1, 0, 0}) * Quat::AngleAxis(20, {0, 1, 0});
    return building ? DrawModelPicture(*building, facing, 1.05f, pictureWidth, pictureHeight) : Picture();
}

static Picture Draw(std::string_view path)
{
    static const SpriteRecipe landscape = SpriteRecipe::Parse("landscape: 512x220 hills");
    const std::string_view file = path.substr(path.rfind('/') + 1);
    const std::string name(file.substr(0, file.find_last_not_of("0123456789") + 1));    // without the level
    Picture picture = landscape.Draw(1, std::hash<std::string>()(name));
    if (const Picture building = DrawBuilding(name, width, height); building.width)
        picture.Paint(building, 0, 0);
    return picture;
}
static Picture DrawIcon(std::string_view path)
{
    const std::string name(path.substr(path.rfind('/') + 1));
    return DrawBuilding(name == "Academy" ? "GuildHall" : name, 192, 192);
}
AT_START([] {
    textures::AddPainter("Images/Illust/LobbyPopup", &Draw);
    textures::AddPainter("Images/Icon/Building", &DrawIcon);
})
