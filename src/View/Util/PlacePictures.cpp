// Nobody has painted the places where one fights, and the kingdom's towers: their pictures show small models on a round base.
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Object.h"
#include "View/Util/ModelPicture.h"

static Picture Draw(std::string_view path)
{
    const Ref<Object> all = assets::LoadTemplate("Models/Places");
    const Ref<Object> place = all ? all->FindChild(path.substr(path.rfind('/') + 1)) : nullptr;
    const Quat facing = Quat::AngleAxis(-24, {1, 0, 0}) * Quat::AngleAxis(18, {0, 1, 0});    // from above
    return place ? DrawModelPicture(*place, facing, 1.04f, 384, 384) : Picture();
}
AT_START([] { textures::AddPainter("Images/Places", &Draw); })
