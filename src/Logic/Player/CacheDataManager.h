#pragma once
#include "Framework/Fills.h"
#include "Ports/ICacheDataManager.h"

#include <map>
#include <memory>

// One reward table that the server makes, with the file that keeps it for the account. The file is read at the first question.
class ICacheDataArchive {
public:
    virtual ~ICacheDataArchive() = default;
    virtual int GetHash() = 0;
    virtual void AssignData(const GetInfoResult& reply, int hash) = 0;
    virtual void ClearData() = 0;
};

// Keeps those tables for as long as the application runs, whoever plays. The files are the account's: another account's are
// passed over.
class CacheDataManager final : public Fills<ICacheDataManager> {
public:
    CacheDataManager();

    void SetPlayerId(const std::string& playerId) override { _playerKey = playerId; }
    int GetHash(InfoType infoType) override { return GetArchive(infoType).GetHash(); }
    void ClearData(InfoType infoType) override { GetArchive(infoType).ClearData(); }
    void UpdateData(InfoType infoType, const GetInfoResult& reply, int hash) override
    {
        GetArchive(infoType).AssignData(reply, hash);
    }

    std::vector<AttentionRewardInfo> attentionRewardDB() override;
    std::vector<AttentionAccRewardInfo> attentionAccRewardDB() override;
    std::vector<AttentionRewardBaseInfo> newAttentionRewardDB() override;
    std::vector<AttentionRewardBaseInfo> comebackAttentionRewardDB() override;
    std::vector<NewMercenaryRankingRewardInfo> newMercenaryRankingRewardDB() override;
    std::vector<EventPlayTimeRewardInfo> playTimeEventRewardDB() override;

    const std::string& GetPlayerKey() const { return _playerKey; }    // empty: nobody has logged in, and there are no files

private:
    ICacheDataArchive& GetArchive(InfoType infoType);
    template<class T> std::vector<T> GetData(InfoType infoType);

    std::string _playerKey;
    std::map<InfoType, std::unique_ptr<ICacheDataArchive>> _archiveMap;
};
