#pragma once
#include "Framework/Port.h"
#include "Net/Entity/RewardTables.h"

struct GetInfoResult;

// Keeps the reward tables that the server makes, per account.
class ICacheDataManager : public Port<ICacheDataManager> {
public:
    virtual ~ICacheDataManager() = default;

    virtual void SetPlayerId(const std::string& /*playerId*/) {}
    virtual int GetHash(InfoType) { return 0; }    // 0: the table is not there
    virtual void ClearData(InfoType) {}
    virtual void UpdateData(InfoType, const GetInfoResult& /*reply*/, int /*hash*/) {}
};
