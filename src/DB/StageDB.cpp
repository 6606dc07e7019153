/*
 * Answers which stages drop an item and rates a stage's power against the player's. The item index
 * is built from all stages on the first question and kept.
 */
#include "DB/StageDB.h"

#include "DB/OpenTable.h"
#include "Framework/Settings/ViewSettings.h"

TABLE(StageDB)

const std::vector<int>* StageDB::FindDropStagesForItem(int itemId)
{
    // An empty map means not built yet. If no stage drops anything, it stays empty and each call
    // scans again.
    if (_itemStageIdMap.empty())
        for (const StageDef* stage : GetAllDefs())
            for (int dropped : stage->rewItemID)
                _itemStageIdMap[dropped].push_back(stage->id);
    const auto found = _itemStageIdMap.find(itemId);
    // The pointer leads into the map, so the caller must not free it. An item that no stage drops
    // gives null, not an empty list.
    return found == _itemStageIdMap.end() ? nullptr : &found->second;
}

std::string StageHelper::GetReqPowerColor(int targetPower, int myPower)
{
    const float target = float(targetPower), mine = float(myPower);
    // With a power of 1000, a target up to 900 is DarkGreen, up to 1100 Orange, and DarkRed above
    // that.
    const std::string_view color = target <= mine * 0.9f ? "DarkGreen" : target <= mine * 1.1f ? "Orange" : "DarkRed";
    return ViewSettings::Get().systemColors.FindColorHex(color);
}

// Stricter than DarkRed: with a power of 1000 it takes more than 1300 to call for caution.
bool StageHelper::CheckCaution(const StageDef& stageDef, int myPower) { return float(stageDef.reqPower) > float(myPower) * 1.3f; }
