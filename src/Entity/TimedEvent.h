#pragma once
#include "Engine/Base/Registry.h"

// An event with a page of its own in the lobby. Several kinds travel in one list; each manager takes the one of its kind.
struct TimedEvent {
    std::vector<int> level;    // of the players that it is for
    int eventType = 0, VIPLv = 0;
    int64_t beginTime = 0, endTime = 0;
    std::string title, subTitle, desc, desc1, btLabel, icon, tout;
    int64_t validTime = 0;
    FIELDS(TimedEvent, level, eventType, VIPLv, beginTime, endTime, title, subTitle, desc, desc1, btLabel, icon, tout, validTime)
};

// One thing that a hot time boosts, and by how much.
struct HotTime {
    int hotTimeType = 0, value = 0;
    bool showIcon = false;
    FIELDS(HotTime, hotTimeType, value, showIcon)
};

struct HotTimeEvent {
    int64_t hotTimeEventUid = 0;
    std::vector<HotTime> typeToValue;
    int64_t beginTime = 0, endTime = 0;
    FIELDS(HotTimeEvent, hotTimeEventUid, typeToValue, beginTime, endTime)
};

namespace ExpeditionType {
    enum : int { EXPEDITION_TYPE_NONE, EXPEDITION_TYPE_2_HOUR, EXPEDITION_TYPE_10_HOUR };
}

// Heroes that are away for hours to fetch something.
struct Expedition {
    int sheetId = 0;
    int type = 0;    // an ExpeditionType
    int64_t beginTime = 0;
    std::vector<int64_t> characterNos;
    FIELDS(Expedition, sheetId, type, beginTime, characterNos)
};

struct ExpeditionListStatus {
    std::vector<std::shared_ptr<Expedition>> expeditions;
    FIELDS(ExpeditionListStatus, expeditions)
};
