/*
 * Declares the store behind the arena's data. The Update methods and the two event overrides write
 * the fields, and getters such as GetRankingUserData hand them out. The private helpers keep
 * derived values in step: the point value and the top ranking follow from the quest lists, and the
 * player's row from the party, the player and the guild.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IArenaDataManager.h"

struct UnifiedChanged_Quest;

// Keeps what the arena's replies brought, the player's own row in its ranking, and the arena's quests.
class ArenaDataManager final : public EntityDataManager, public Fills<IArenaDataManager> {
public:
    ArenaDataManager();

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    // Copies, so a caller may keep them through the next reply.
    std::vector<ArenaUserData> GetMatchingUserData() const override { return _matchings; }
    std::vector<ArenaRankingUserData> GetRankingUserData() const override { return _rankings; }
    std::vector<ArenaUserRecordData> GetRecordData() const override { return _records; }
    // The live row itself: a later refresh changes what the holder of this reference sees.
    const ArenaRankingUserData& GetMyRankData() const override { return _myRankingUserData; }
    int GetArenaDayNo() const override { return _arenaDayNo; }
    int GetArenaReNewCount() const override { return _arenaReNewCnt; }
    std::vector<const ArenaRankingRewardDef*> GetArenaRankingRewardDefList() const override;

    Quests GetJoinRewards() const override;
    Quests GetRankingMissionRewards() const override;
    int GetJoinPointValue() const override { return _arenaJoinPointValue; }
    int GetTopRankingValue1B() const override { return _arenaTopRankingValue1B; }
    bool IsArenaJoinRewardable() const override;
    bool IsArenaMissionRewardable() const override;

    int GetEnterActiveCount() const override;
    int GetEnterActiveMaxCount() const override;

    void UpdateArenaStatus(const ArenaStatus& status) override;
    void UpdateArenaRanking(const GetArenaRankingResult& result) override;
    void UpdateArenaRecord(const GetArenaLogResult& result) override;
    void RefreshMyParty() override;

private:
    void FillOfflineQuests();
    // This and the next one have to run after any change to their list, or its order and value no
    // longer fit.
    void OnJoinRewardsChanged();
    void OnRankingMissionsChanged();
    void SetDayNo(int dayNo);
    void RefreshMyRow(int rank);

    std::vector<ArenaUserData> _matchings;
    std::vector<ArenaRankingUserData> _rankings;
    std::vector<ArenaUserRecordData> _records;
    ArenaRankingUserData _myRankingUserData;
    Quests _arenaJoinRewards, _arenaRankingMissionRewards;    // in the order of their tables
    // The largest progress among the join quests and the smallest among the ranking missions; 0
    // for an empty list.
    int _arenaJoinPointValue = 0, _arenaTopRankingValue1B = 0;
    int _arenaReNewCnt = 0, _arenaDayNo = 0;
};
