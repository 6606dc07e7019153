/*
 * Answers questions about the attendance books from state held in memory. OnPlayerStatus and
 * OnUnifiedChanged write that state, OnEverySeconds moves it on without a server, and the getters
 * only read it. The daily book lives in a status shared with the player, while the two boards keep
 * copies of theirs.
 */
#pragma once
#include "Entity/Attention.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IAttentionDataManager.h"

#include <map>

// Keeps the attendance books. Their rewards come from the server's tables; the first status of a session reads them.
class AttentionDataManager final : public EntityDataManager, public Fills<IAttentionDataManager> {
public:
    AttentionDataManager() : EntityDataManager(DataKeeper::AttentionDataManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void OnEverySeconds() override;

    const std::vector<AttentionRewardInfo>& GetDailyAttentionRewardList() const override;
    const std::vector<AttentionAccRewardInfo>& GetAccmulateAttentionRewardList() const override;
    // The getters of the daily book need no check for null: _daily starts with a status of its own
    // and is replaced only by one that exists.
    int GetAttentionCount() const override { return _daily->cnt; }
    int GetAccAttentionCount() const override { return _daily->accCnt; }
    int GetAccAttentionDoneId() const override { return _daily->doneAcc; }
    int64_t GetLastCheckTime() const override { return _daily->lastCheckTime; }
    bool IsNextDay() const override;
    bool IsDailyPoint() const override;
    bool IsAccActive() const override;

    // Points into this manager, so it is valid only as long as the manager lives. A board that was
    // never loaded gives an info without progress, not null.
    const AttentionInfo* GetNewUsrAttentionInfo() const override { return &_newUser.info; }
    const AttentionInfo* GetComebackUsrAttentionInfo() const override { return &_comeback.info; }
    const std::vector<AttentionRewardBaseInfo>& GetNewUsrAttentionRewardList() const override { return _newUser.rewards; }
    const std::vector<AttentionRewardBaseInfo>& GetComebackUsrAttentionRewardList() const override { return _comeback.rewards; }
    void InitiateNewUsrAttentionStatus(const NewUserAttention& status) override;
    void UpdateNewUsrAttentionList() override { _newUser.UpdatePassable(); }
    void UpdateComebackUsrAttentionList() override { _comeback.UpdatePassable(); }

private:
    // Progress and rewards of one board. They may arrive in either order, because SetRewards and
    // Load write different fields of the info.
    struct Board {
        AttentionInfo info;
        std::vector<AttentionRewardBaseInfo> rewards;

        void SetRewards(std::vector<AttentionRewardBaseInfo> rows);
        void Load(const NewUserAttention& status);
        void Change(const NewUserAttentionChange& change);
        void UpdatePassable();
    };
    // Rows by the number of their book, each book by its days.
    template<class Row> using Books = std::map<int, std::vector<Row>>;

    void LoadRewards();
    void OpenDailyBook() const;

    // The group -1 stands for no book, so the reward lists are empty until the first status
    // arrives.
    std::shared_ptr<AttentionStatus> _daily =
        std::make_shared<AttentionStatus>(AttentionStatus{.groupNo = -1});    // the player's
    Books<AttentionRewardInfo> _dailyRewards;
    Books<AttentionAccRewardInfo> _accRewards;
    Board _newUser, _comeback;
    // Set by the first status, before the tables are read.
    bool _hasRewards = false;
};
