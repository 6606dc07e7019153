#pragma once
#include "DB/DbId.h"
#include "Engine/Scene/Clocks.h"

// A table that is read from JSON.
class JsonDB {
public:
    virtual ~JsonDB() = default;
    virtual void Verify() {}

protected:
    DbId _dbId = DbId::InvalidId;
    float _initStartTime = 0;    // seconds since the start of the process
};
