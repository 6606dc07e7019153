#pragma once
#include <vector>

class UIListView;

// Lists where something can be got; a touch leads there if it is open. The rows are LootingListEntryUi.
void ShowLootingRows(UIListView& list, const std::vector<int>& locationIds);
