#pragma once
#include "DB/DBBase.h"

// A member's rank in its guild, from 1 up.
struct NobilityDef {
    int id = 0, pnt = 0;
    std::string peerageNameId, peerageFrame, benefitDec;
    int buildingType = 0, rewardCount = 0;
    int pntSum = 0;    // the points of all ranks before
    FIELDS(NobilityDef, id, pnt, peerageNameId, peerageFrame, benefitDec, buildingType, rewardCount, pntSum)
};

class NobilityDB : public DictionaryDB<NobilityDB, NobilityDef> {};
