/*
 * Fills a list with a row for each looting location or stage, and lets a row with an active stage
 * lead there.
 */
#include "View/GUI/Hero/LootingRows.h"

#include "DB/LootingLocationDB.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/LootingListEntryUi.h"

void ShowLootingRows(UIListView& list, const std::vector<int>& locationIds)
{
    // The second callback holds its own copy of the ids, as it can run after the caller's vector
    // is gone.
    list.Rows<LootingListEntryUi>(
        locationIds, [](LootingListEntryUi& row, int locationId) { row.UpdateWith(locationId); },
        [locationIds](const LootingListEntryUi& row, int index) {
            const int id = locationIds[size_t(index)];
            const LootingLocationDef* const location = LootingLocationDB::Inst().FindDef(id);    // none: it is a stage
            if (row.IsStageActive())
                IShortcutManager::Get().GotoShortcut(location ? location->shortCut : id);
        });
}
