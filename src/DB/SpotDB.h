#pragma once
#include "DB/DBBase.h"

// A place on the world map. Its id is the area times 100 plus its number there.
struct SpotDef {
    int id = 0;
    std::string name, icon, desc;
    uint8_t area = 0, idx = 0;
    std::vector<int> skillIds, itemIds;
    FIELDS(SpotDef, id, name, icon, desc, area, idx, skillIds, itemIds)
};

class SpotDB : public DictionaryDB<SpotDB, SpotDef> {
public:
    using DictionaryDB::GetDef;
    const SpotDef& GetDef(int areaId, int spotIdx) { return GetDef(areaId * 100 + spotIdx); }
};
