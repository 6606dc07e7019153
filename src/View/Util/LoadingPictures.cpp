// Nobody has painted the loading screens: each picture shows two landscapes, one above the other, with the hero after whom it
// is named, or with a company on its way.
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Model/Portrait.h"

static constexpr int width = 1280, height = 720;
static constexpr const char* companies[2][4] = {{"Ansa", "Bram", "Corin", "Ysolde"}, {"Hale", "Garrick", "Tamsin", "Maelis"}};

// Their shoulders stand on the lower edge.
static void PaintHero(Picture& picture, std::string_view name, int middle, int bottom, int size)
{
    constexpr float room = 1.5f;    // for hats and horns
    picture.Paint(portraits::Draw(name, size, room), middle - size / 2, bottom - size);
}

static Picture Draw(std::string_view path)
{
    static const SpriteRecipe landscape = SpriteRecipe::Parse("landscape: 1280x720 hills");
    const std::string name(path.substr(path.rfind('/') + 1));
    const bool isHero = assets::Exists("Models/Character/" + name);
    Picture both(width, height * 2);
    for (int half = 0; half < 2; half++) {
        const int bottom = (half + 1) * height;
        both.Paint(landscape.Draw(1, std::hash<std::string>()(name) + size_t(half)), 0, bottom - height);
        if (isHero)
            PaintHero(both, name, 880, bottom, 800);
        for (int i = 0; i < 4 && !isHero; i++)
            PaintHero(both, companies[half][i], 470 + i * 225, bottom, 560);
    }
    return both;
}
AT_START([] { textures::AddPainter("Images/LoadingImages", &Draw); })
