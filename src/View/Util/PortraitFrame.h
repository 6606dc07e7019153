#pragma once
#include <string>

namespace GameViewUtil {
    // Around a player's portrait: of his badge, else of his rank in the guild.
    std::string GetPortraitFrameSpriteName(int badge, int nobility);
}
