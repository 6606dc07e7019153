#pragma once
#include <functional>

class UiCtrl;

// Asks, then calls a hero with its soul stones. Tells who came, while the screen is still open.
void SummonHero(UiCtrl& screen, int charId, std::function<void(int charId)> onSummoned);
