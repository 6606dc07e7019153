#pragma once
#include <functional>

// What a new player sees before his realm. Where the scenes are missing, it counts as seen.
namespace GameViewUtil {
    void PlayDemoBattle(std::function<void()> onEndScenario);
    void PlayIntroCutScene(std::function<void()> onEndScenario);
}
