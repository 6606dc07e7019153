// Nobody has painted the places where one fights, and the kingdom's towers: their pictures show small models on a round base.
// Guides that speak of a place show it, too.
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Object.h"
#include "View/Util/ModelPicture.h"

#include <algorithm>

// Picks a child of the shared template by name and draws it in a square picture, which stays empty
// if there is no such child.
static Picture DrawPlace(std::string_view name, int size)
{
    const Ref<Object> all = assets::LoadTemplate("Models/Places");
    const Ref<Object> place = all ? all->FindChild(name) : nullptr;
    const Quat facing = Quat::AngleAxis(-24, {1, 0, 0}) * Quat::AngleAxis(18, {0, 1, 0});    // from above
    return place ? DrawModelPicture(*place, facing, 1.04f, size, size) : Picture();
}

// Without a slash rfind gives npos, and npos + 1 is 0, so the whole path remains.
static std::string_view FileOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// Finds the model for a guide: Images/Icon/Guide/Guide_3 becomes Guide_3 and then LostTower. The
// result points into string literals and stays valid.
static std::string_view PlaceOf(std::string_view guide)
{
    static constexpr std::pair<std::string_view, std::string_view> places[] = {{"Guide_1", "Arena"}, {"Guide_3", "LostTower"},
        {"Guide_4", "War"}, {"GuideWar_1", "War"}, {"GuideWar_2", "Escort"}, {"GuideWar_3", "Craft"}, {"GuideWar_4", "Siege"},
        {"GuideWar_5", "Growth"}};
    const auto found = std::ranges::find(places, guide, [](const auto& entry) { return entry.first; });
    // A guide that is not in the table shows the siege.
    return found == std::end(places) ? "Siege" : found->second;
}

static Picture DrawBeforeLandscape(std::string_view path)
{
    static const SpriteRecipe landscape = SpriteRecipe::Parse("landscape: 512x288 hills");
    Picture picture = landscape.Draw();
    // The landscape must be there first, as the place is painted over it. At 270 wide it starts at
    // 121, in the middle, and 10 + 270 leaves 8 of the 288 rows.
    picture.Paint(DrawPlace(PlaceOf(FileOf(path)), 270), (512 - 270) / 2, 10);
    return picture;
}

// Places are named by their file, while guides go through the table first.
AT_START([] {
    textures::AddPainter("Images/Places", [](std::string_view path) { return DrawPlace(FileOf(path), 384); });
    textures::AddPainter("Images/Icon/Guide/Guide_", [](std::string_view path) { return DrawPlace(PlaceOf(FileOf(path)), 256); });
    textures::AddPainter("Images/CommonGuide/GuideWar_", &DrawBeforeLandscape);
})
