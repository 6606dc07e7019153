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
    // The system colour in which a stage's recommended power is written: how hard it will be for the player's.
    std::string_view GetReqPowerColor(int targetPower, int myPower);
    bool CheckCaution(const StageDef& stageDef, int myPower);
}
