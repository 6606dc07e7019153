#pragma once
#include "Engine/Base/Registry.h"

struct RankingData {
    int rank = 0;
    std::string name;
    int lv = 0;
    int64_t score = 0;
    std::vector<int> badgeUnits;    // of a guild
    FIELDS(RankingData, rank, name, lv, score, badgeUnits)
};

// Which page of a long list this is.
struct FindPage {
    int cur = 0, total = 0;
    FIELDS(FindPage, cur, total)
};
