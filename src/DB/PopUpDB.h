#pragma once
#include "DB/DBBase.h"

// An offer that pops up for the right player at the right time.
struct PopUpDef {
    int id = 0, shopId = 0;
    std::string prefabId, image;
    int condition = 0, cnt = 0;
    std::vector<int> charingPnt, level, finalClearStage;
    int popUpCount = 0;
    FIELDS(PopUpDef, id, shopId, prefabId, image, condition, cnt, charingPnt, level, finalClearStage, popUpCount)
};

class PopUpDB : public DictionaryDB<PopUpDB, PopUpDef, DBLoad::Whole> {};
