/*
 * Sets up one tab for each entry of a table and then shows the first, which stands for all.
 */
#include "View/GUI/Barrack/ClassFilter.h"

#include "DB/BattleVocabulary.h"
#include "View/GUI/Controls/TabCtrl.h"

void SetupClassFilter(TabCtrl& tabs, std::function<void(int battleType)> onChosen)
{
    static constexpr int types[] = {
        -1, int(BattleType::Defender), int(BattleType::Attacker), int(BattleType::Magician), int(BattleType::Supporter)};
    tabs.Clear();
    // The callback and the type are copied into each handler, which outlives this call.
    for (size_t i = 0; i < std::size(types); i++)
        tabs.Setup(int(i), "", TabState::Enable, [onChosen, type = types[i]](int, TabState state) {
            // Leaving a tab is not reported.
            if (state == TabState::Enable)
                onChosen(type);
        });
    tabs.Show(0);
}
