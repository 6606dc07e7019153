// Nobody has painted the loading screens: each picture shows two landscapes, one above the other, and the hero in both when
// it is named after one.
#include "Engine/Data/Assets.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Model/Portrait.h"

static constexpr int width = 1280, height = 720, heroSize = 620;

static Picture Draw(std::string_view path)
{
    static const SpriteRecipe landscape = SpriteRecipe::Parse("landscape: 1280x720 hills");
    const std::string name(path.substr(path.rfind('/') + 1));
    const Picture hero = assets::Exists("Models/Character/" + name) ? portraits::Draw(name, heroSize) : Picture();
    Picture both(width, height * 2);
    for (int half = 0; half < 2; half++) {
        const int top = half * height;
        both.Paint(landscape.Draw(1, std::hash<std::string>()(name) + size_t(half)), 0, top);
        if (hero.width)
            both.Paint(hero, width - heroSize - 40, top + height - heroSize);
    }
    return both;
}
static const bool isPainter = textures::AddPainter("Images/LoadingImages", &Draw);
