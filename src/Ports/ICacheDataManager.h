#pragma once
#include "Entity/RewardTables.h"
#include "Framework/Port.h"

struct GetInfoResult;

// Keeps the reward tables that the server makes, per account.
class ICacheDataManager : public Port<ICacheDataManager> {
public:
    virtual ~ICacheDataManager() = default;

    virtual void SetPlayerId(const std::string& /*playerId*/) {}
    virtual int GetHash(InfoType) { return 0; }    // 0: the table is not there
    virtual void ClearData(InfoType) {}
    virtual void UpdateData(InfoType, const GetInfoResult& /*reply*/, int /*hash*/) {}

    // ---- The tables. Ask for them only after the login: they are read from the account's files. ----

    virtual std::vector<AttentionRewardInfo> attentionRewardDB() { return {}; }
    virtual std::vector<AttentionAccRewardInfo> attentionAccRewardDB() { return {}; }
    virtual std::vector<AttentionRewardBaseInfo> newAttentionRewardDB() { return {}; }
    virtual std::vector<AttentionRewardBaseInfo> comebackAttentionRewardDB() { return {}; }
    virtual std::vector<NewMercenaryRankingRewardInfo> newMercenaryRankingRewardDB() { return {}; }
    virtual std::vector<EventPlayTimeRewardInfo> playTimeEventRewardDB() { return {}; }
};
