// Nobody has painted the buildings: a picture shows the home's model, before a landscape.
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Object.h"
#include "View/GUI/Home/HomeBuildings.h"
#include "View/Util/ModelPicture.h"

static constexpr int width = 512, height = 220;

// "Castle4" is the castle of level 4.
static std::string GetName(std::string_view file) { return std::string(file.substr(0, file.find_last_not_of("0123456789") + 1)); }

static Picture DrawBuilding(std::string_view file, int pictureWidth, int pictureHeight)
{
    const std::string name = GetName(file);
    // "Castle4" splits into "Castle" and 4, and FindModel gets 3 because its levels count from 0.
    // A name without digits counts as level 1.
    const int level = int(ParseInt(file.substr(name.size())).value_or(1));
    const Ref<Object> building = assets::LoadTemplate(home::FindModel(name, level - 1));
    const Quat facing = Quat::AngleAxis(-14, {1, 0, 0}) * Quat::AngleAxis(20, {0, 1, 0});
    return building ? DrawModelPicture(*building, facing, 1.05f, pictureWidth, pictureHeight) : Picture();
}

static std::string_view GetFile(std::string_view path) { return path.substr(path.rfind('/') + 1); }

static Picture Draw(std::string_view path)
{
    static const SpriteRecipe landscape = SpriteRecipe::Parse("landscape: 512x220 hills");
    // The hash leaves out the level, so "Castle1" and "Castle4" stand before the same landscape.
    Picture picture = landscape.Draw(1, std::hash<std::string>()(GetName(GetFile(path))));
    // A width of 0 means that no model was loaded; the bare landscape is returned then.
    if (const Picture building = DrawBuilding(GetFile(path), width, height); building.width)
        picture.Paint(building, 0, 0);
    return picture;
}
static Picture DrawIcon(std::string_view path) { return DrawBuilding(GetFile(path), 192, 192); }

// Ties each painter to a picture folder. The painters use just the part of the path after the last
// slash, so file names must keep the form of model name plus level. Icons are 192 square and have
// no landscape.
AT_START([] {
    textures::AddPainter("Images/Illust/LobbyPopup", &Draw);
    textures::AddPainter("Images/Icon/Building", &DrawIcon);
})
