// Nobody has painted gear and jewels: their pictures show models of solids, as portraits show the figures.
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Model/Portrait.h"
#include "Engine/Scene/Object.h"
#include "View/Util/ModelPicture.h"

static Picture Draw(std::string_view path)
{
    const Ref<Object> all = assets::LoadTemplate("Models/Gear");
    const Ref<Object> gear = all ? all->FindChild(path.substr(path.rfind('/') + 1)) : nullptr;
    const Quat facing = Quat::AngleAxis(-12, {1, 0, 0}) * Quat::AngleAxis(196, {0, 1, 0});    // from a little above
    return gear ? DrawModelPicture(*gear, facing, 1.05f, 160, 160) : Picture();
}

// Who wears it shows a costume best.
static Picture DrawCostume(std::string_view path) { return portraits::Draw(path.substr(path.find("Costume_") + 8)); }

AT_START([] {
    for (const char* kind : {"Helmet", "Armor", "Glove", "Shoes", "Weapon", "Necklace", "Ring"})
        textures::AddPainter("Images/Icon/Item/Item_" + std::string(kind), &Draw);
    for (const char* other : {"Jewel_", "Item_300000"})
        textures::AddPainter(std::string("Images/Icon/Item/") + other, &Draw);
    textures::AddPainter("Images/Icon/Item/Costume_", &DrawCostume);
})
