#pragma once
#include <cstdint>

namespace GameViewUtil {
    // Fetches what players say about a hero, and opens it.
    void ShowLikeHeroBoard(int charId, int64_t charNo);
}
