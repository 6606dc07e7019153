#pragma once
#include <functional>

struct DefaultResult;

namespace GameViewUtil {
    // Covers the screen for a moment; what happens behind it happens at its middle.
    void ShowSceneChangeSfx(std::function<void()> onImpact);
    // Presents a new hero. Called back when that screen has closed.
    void ShowSummonProgressUi(int charId, std::function<void()> onComplete = {});
    // Every new hero of a reply, one after the other.
    void ShowSummonProgressUiRecursivelyIfHasNewHero(const DefaultResult& result, int idx = 0);
}
