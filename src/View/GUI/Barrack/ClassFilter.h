#pragma once
#include <functional>

class TabCtrl;

// Tabs above a list of heroes: all of them, then each class. Tells the BattleType that was chosen, or -1 for all.
void SetupClassFilter(TabCtrl& tabs, std::function<void(int battleType)> onChosen);
