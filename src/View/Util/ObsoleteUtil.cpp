/*
 * Finds and loads scenes by their index in the asset list, and makes materials from shader text.
 */
#include "View/Util/ObsoleteUtil.h"

#include "Engine/Base/Json.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Shader.h"

#include <algorithm>
#include <deque>

int ObsoleteUtil::Application_GetLoadedLevel()
{
    const std::vector<std::string> all = assets::List("Scenes");
    const auto loaded = std::ranges::find(all, "Scenes/" + scenes::Current());
    return loaded == all.end() ? -1 : int(loaded - all.begin());
}

void ObsoleteUtil::Application_LoadLevel(int idx)
{
    // The same list as above, so the indices match. An index outside it, such as -1, makes at()
    // throw.
    const std::string path = assets::List("Scenes").at(idx);
    scenes::Load(path.substr(path.rfind('/') + 1));
}

MaterialRef ObsoleteUtil::CreateMaterialByShaderText(std::string_view text)
{
    // A deque does not move its elements when it grows at the end, so earlier pointers stay good.
    // The shaders stay until the program ends.
    static std::deque<Shader> made;    // their materials point to them
    return std::make_shared<Material>(&made.emplace_back(FromJson<Shader>(text)));
}
