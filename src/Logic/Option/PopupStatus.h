#pragma once
#include "Engine/Base/TextMap.h"
#include "Logic/Option/GameOption.h"

// How often things happened and popups were opened since the last daily reset. The caller saves it.
class PopupStatus : public GameOptionBase<PopupStatus> {
public:
    int64_t timestamp = 0;                        // of the last use, in server time; 0: never
    TextMap<int> conditionDict, openCountDict;    // by number as text

    int GetConditionCount(int conditionType);
    void IncreaseConditionCount(int conditionType);
    void ResetConditionCount(int conditionType);
    int GetPopupOpenCount(int popupDbId);
    void IncreasePopupOpenCount(int popupDbId);
    void Clear();
    void CheckTimestamp();    // forgets everything once a new day has begun

private:
    FIELDS_ON(PopupStatus, GameOption, timestamp, conditionDict, openCountDict)
};
