#pragma once
#include "Entity/DefaultResult.h"

// Where guild members put heroes to train. Others may help with them once in a while.

struct TrainingSlotInfo {
    int slotNum = 0;
    int64_t characterId = 0;    // its charNo, 0: empty
    int sheetId = 0;            // its charId
    int64_t time = 0;
    FIELDS(TrainingSlotInfo, slotNum, characterId, sheetId, time)
};

// The player's own room.
struct TrainingCenterInfo : DefaultResult {
    std::vector<std::optional<TrainingSlotInfo>> slotInfo;
    int helpSendCount = 0, helpReceiveCount = 0;    // today
    FIELDS_ON(TrainingCenterInfo, DefaultResult, slotInfo, helpSendCount, helpReceiveCount)
};

// A member who helped.
struct TrainingCenterHelpList {
    int64_t helperId = 0;
    int lv = 0, portrait = 0, badge = 0, nobility = 0;
    std::string name;
    int64_t time = 0;
    FIELDS(TrainingCenterHelpList, helperId, lv, portrait, badge, nobility, name, time)
};

// A member whose room can be visited.
struct TrainingMember {
    int64_t id = 0;
    int lv = 0, portrait = 0, badge = 0, nobility = 0;
    std::string name;
    int characCount = 0, recvHelpCount = 0, sendHelpCount = 0;
    FIELDS(TrainingMember, id, lv, portrait, badge, nobility, name, characCount, recvHelpCount, sendHelpCount)
};

// A hero in such a room.
struct TrainingCenterMemberCharacterInfo {
    int slotNum = 0;
    int64_t characterId = 0;
    int sheetId = 0, cur_level = 0;
    int64_t cur_experience = 0;
    FIELDS(TrainingCenterMemberCharacterInfo, slotNum, characterId, sheetId, cur_level, cur_experience)
};
