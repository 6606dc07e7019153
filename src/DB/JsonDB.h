#pragma once
#include "DB/DbId.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"

// A table that is read from JSON, between PreInit and PostInit: the log tells how long that took.
class JsonDB {
public:
    explicit JsonDB(DbId dbId) : _dbId(dbId) {}
    virtual ~JsonDB() = default;
    virtual void Verify() {}

    void PreInit() { _initStartTime = float(clocks.RealSinceStart()); }
    void PostInit() const
    {
        QvDebug::Log(LogCat::DBLoadTime,
            Format("DB Sheets Loading Time:{0}, DbId:{1}", float(clocks.RealSinceStart()) - _initStartTime, _dbId));
    }

protected:
    DbId _dbId;
    float _initStartTime = 0;    // seconds since the start of the process
};
