/*
 * Fills a list with one row for each location id and follows the shortcut of a tapped row.
 */
#include "View/GUI/Barrack/LootingRows.h"

#include "Ports/IShortcutManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/LootingListEntryUi.h"

void ShowLootingRows(UIListView& list, const std::vector<int>& locationIds)
{
    // The tap handler keeps its own copy of the ids, because it runs after this call has returned.
    list.Rows<LootingListEntryUi>(
        locationIds, [](LootingListEntryUi& row, int locationId) { row.UpdateWith(locationId); },
        [locationIds](const LootingListEntryUi& row, int index) {
            if (row.IsStageActive())
                IShortcutManager::Get().DoShortCutByLootingLocationID(locationIds[size_t(index)]);
        });
}
