#include "View/Util/ObsoleteUtil.h"

#include "Engine/Data/Assets.h"

#include <algorithm>

int ObsoleteUtil::Application_GetLoadedLevel()
{
    const std::vector<std::string> all = assets::List("Scenes");
    const auto loaded = std::ranges::find(all, "Scenes/" + scenes::Current());
    return loaded == all.end() ? -1 : int(loaded - all.begin());
}

void ObsoleteUtil::Application_LoadLevel(int idx)
{
    const std::string path = assets::List("Scenes").at(idx);
    scenes::Load(path.substr(path.rfind('/') + 1));
}
