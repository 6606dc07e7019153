#pragma once
#include "View/GUI/Guildwar/GuildwarParams.h"

enum class GwarSpotCategory : int;

// A war to look at the screens with, without a map.
namespace gwarSamples {
    void BeginWar();
    GuildwarSpotDetailUiParam MakeDetail(GwarSpotCategory category);    // of the first spot of that kind
}
