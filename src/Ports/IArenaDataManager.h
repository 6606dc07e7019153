#pragma once
#include "Framework/Port.h"

// The player's arena: his status, his opponents and his ranking.
class IArenaDataManager : public Port<IArenaDataManager> {
public:
    virtual ~IArenaDataManager() = default;

    virtual int arenaDayNo() const { return 0; }    // 0: not known yet
};
