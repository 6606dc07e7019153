#pragma once
#include "DB/DBBase.h"
#include "DB/StageDef.h"

class StageDB : public DictionaryDB<StageDB, StageDef, DBLoad::Whole> {
public:
    // The stages that can drop the item, or none.
    const std::vector<int>* FindDropStagesForItem(int itemId);

private:
    std::unordered_map<int, std::vector<int>> _itemStageIdMap;
};

namespace StageHelper {
    // The colour of a stage's recommended power, as hex digits: how hard it will be for the player's.
    std::string GetReqPowerColor(int targetPower, int myPower);
    bool CheckCaution(const StageDef& stageDef, int myPower);
}
