#pragma once
#include <string>

// How much of a content is left today, for the goals that the game recommends. A shortcut says which content; nothing for those
// that don't count.
namespace contentGuide {
    std::string GetCountText(int shortcutIndex);
}
