/*
 * Draws a character's picture from the resting parts of its figure. Draw asks FindFigure for a
 * model of that name and otherwise lets DressByName clothe a bare Figure, then places each part's
 * mesh for one flat view of head and shoulders. At start it is registered as the painter for two
 * picture paths, whose last part is the name.
 */
#include "Engine/Model/Portrait.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Model/Figure.h"
#include "Engine/Scene/Object.h"

static constexpr const char* modelFolders[] = {"Models/Character/", "Models/DialogNPC/"};
static constexpr float belowHead = 0.38f, halfHeight = 0.41f, turn = 194;    // shoulders to hair, looking at the viewer

static Ref<Figure> FindFigure(std::string_view name)
{
    // The first folder with a model of that name decides, even when that model turns out to hold
    // no figure.
    for (const char* folder : modelFolders)
        if (const Ref<Object> model = assets::LoadTemplate(folder + std::string(name)))
            return model->FindDown<Figure>(true);
    return {};
}

// Everybody looks different, and the same every time.
static void DressByName(Figure& figure, std::string_view name)
{
    static constexpr uint32_t cloths[] = {0x5aa2f0, 0xe2605a, 0xa979e8, 0x56c28a, 0xf08a4b, 0xe8a8c8, 0x6d7fa3, 0x3fb5b0};
    static constexpr uint32_t hairs[] = {0x3c2415, 0xd09a3c, 0xe8ecf4, 0x7a3b1a, 0x22202a, 0xb5482e};
    static constexpr const char* weapons[] = {"sword", "staff", "bow", "axe"};
    size_t hash = 7;
    for (const char letter : name)
        hash = hash * 131 + uint8_t(letter);
    // Each division takes another piece of the hash, so cloth, hair and weapon do not change in
    // step: "A" gives 7 * 131 + 65 = 982, thus cloth 6, hair 122 % 6 = 2 and weapon 15 % 4 = 3.
    figure.cloth = Color::Rgb(cloths[hash % std::size(cloths)]);
    figure.hair = Color::Rgb(hairs[hash / 8 % std::size(hairs)]);
    figure.parts = {"bob", weapons[hash / 64 % std::size(weapons)]};
    figure.wear = "belt";
}

Picture portraits::Draw(std::string_view name, int size, float room)
{
    Figure unknown;
    const Ref<Figure> known = FindFigure(name);
    if (!known)
        DressByName(unknown, name);
    const std::vector<Figure::Part>& parts = (known ? *known : unknown).GetParts();

    const auto head = std::ranges::find(parts, "Head", &Figure::Part::bone);
    const float lowest = (head == parts.end() ? 0 : head->at.y) - belowHead;
    const MaterialRef material = materials::Plain(Figure::shader);
    std::vector<graphics::Model> models;
    const Quat facing = Quat::AngleAxis(turn, {0, 1, 0});
    for (const Figure::Part& part : parts)
        models.push_back({part.mesh.get(), material.get(), Mat4::Place(facing * part.at, facing, {1, 1, 1})});
    const float half = halfHeight * room;
    // The lower edge stays put and more room opens above: with the head at 1.5 the view runs from
    // 1.12 to 1.94, or to 2.35 when room is 1.5.
    const Mat4 toScreen = Mat4::Orthographic(half, 1, -5, 5) * Mat4::Place({0, -lowest - half, 0}, {}, {1, 1, 1});
    return graphics::DrawModels(models, toScreen, size, size);
}

static std::string_view NameIn(std::string_view path) { return path.substr(path.rfind('/') + 1); }

AT_START([] {
    textures::AddPainter("Images/Illust/Character", [](std::string_view path) { return portraits::Draw(NameIn(path)); });
    textures::AddPainter("Images/Illust/Bust", [](std::string_view path) { return portraits::Draw(NameIn(path), 384, 1.5f); });
})
