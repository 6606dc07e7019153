/*
 * Answers the questions of IGuildManager from one set of fields: the guild's status, its settings,
 * the player's own record, training, towers and shop bonuses. The On... handlers bring in what a
 * server tells. Without one, LoadForOffline fills the same fields from the saved game and
 * SaveForOffline hands them back. TakeOfflinePlayer then copies the player into _self and works
 * out the guild's day, so it needs _self to be set already. Both _status and _self are read
 * without a check for null and must point to an object before the first question is asked.
 */
#pragma once
#include "Entity/Guild.h"
#include "Entity/GuildChange.h"
#include "Entity/GuildDaily.h"
#include "Entity/GuildTraining.h"
#include "Entity/Quest.h"
#include "Framework/Fills.h"
#include "Framework/Time/PastTime.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IRedmarkable.h"

// Keeps the player's guild and his place in it, and lights the red marks of what waits for him there.
class GuildManager final : public EntityDataManager, public Fills<IGuildManager> {
public:
    GuildManager();

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void OnGuildStatus(const GetGuildStatusResult& result) override;
    void OnGuildNotice(const GuildNoti& noti) override;
    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;
    void OnEverySeconds() override;

    bool isJoined() const override { return _status->id != 0; }
    bool hasFullGuildStatus() const override { return _hasFullGuildStatus; }
    // The reference belongs to the object that _status holds now. TakeAnswerOfGuild puts another
    // object there, so ask again after a change of guild instead of keeping the reference.
    const GuildStatus& status() const override { return *_status; }
    const GuildSettingStatus& setting() const override { return _setting; }
    const PlayerGuild& own() const override { return _own; }
    std::shared_ptr<GuildMember> self() const override { return _self; }
    std::shared_ptr<GuildMember> leader() const override { return _leader; }
    std::string guildName() const override;
    // The list is a copy and may be sorted freely, for instance by GuildUtil::GuildMemberSort. The
    // members in it are shared, so a change to one of them is seen here too.
    std::vector<std::shared_ptr<GuildMember>> members() const override { return _status->members; }
    int dayNo() const override { return _own.dayNo; }
    int attentionDayNo() const override { return _attentionDayNo; }
    int64_t joinTime() const override { return ToPast(_own.joinTime); }
    int GetMyNobility() const override { return _self->nobility; }
    void RemoveMemberManually(const std::shared_ptr<GuildMember>& member) override;

    bool IsAttentionPossible() const override { return isJoined() && !HasAttendedToday(); }
    bool HasAttendedToday() const override;
    bool IsAttentionRewardPossible() const override;
    bool IsJoinToday() override;
    void SetJoinTodayUpdate(bool hasJoined) override { _isJoinTodayUpdate = hasJoined; }
    TimeSpan GetRemainingAttentionResetTime() const override;

    const std::map<int, NobleShopBonusInfo>& GetNobleShopBonusInfos() const override { return _nobleShopBonusInfos; }
    void OnNobleShopBonusTaken(int productId) override;
    bool IsExistNobleShopBonus() const override;

    const TrainingCenterInfo& GetTrainingCenterInfo() const override { return _trainingCenterInfo; }
    void OnTrainingCenterInfo(const TrainingCenterInfo& info) override;
    void OnTrainingHelpCounts(int sent, int received) override;
    bool IsExistEmptyLendSlot() const override;
    bool IsTrainingEmptySlot() const override;

    bool IsTowerDonationNever() const override;
    int64_t GetCurrentDonationQuantity(int itemId) const override;
    int64_t GetTotalDonationQuantity(int itemId) const override;
    int64_t totalTowerPnt() const override { return _totalTowerPnt; }
    std::vector<std::shared_ptr<Quest>> GetGuildTowerAchievementInfo() const override { return _towerAchievements; }

    bool IsRedMarkVisibleAttention() override;
    bool HasRedMark() const override;
    // Only the address is kept, so the listener must outlive its entry and has to be taken out
    // with RemoveRedmarkListener before it is destroyed. One object may listen to several indexes.
    void AddRedmarkListener(RedMarkIndex index, IRedmarkable& listener) override { _listeners[index].push_back(&listener); }
    void RemoveRedmarkListener(RedMarkIndex index, IRedmarkable& listener) override;

private:
    void OnGuildChange(const GuildChange& change);
    void LeaveGuild();
    void TakeStatusOfPlayer(const PlayerGuild& guild);
    void TakeTowers(const std::vector<GuildTowerChange>& towers);
    void TakeTraining(const TrainingCenterRegCharacterResult* slot);
    void TakeNobleShopBonus(const GuildNobilityBonusChange& bonus);
    void TakeNobility(int nobility);
    void BeginDay(int dayNo);
    void UpdateAttentionReset();
    void UpdateRedmark(RedMarkIndex index, bool hasRedmark);
    void FindSelfAndLeader(const PlayerStatus& player);
    void InitOffline();
    void BeginOfflineDay();
    void TakeInvitedPlayers();
    void TakeAnswerOfGuild();
    void GrowOffline(int64_t points);
    void TakeOfflinePlayer(const PlayerStatus& player);

    std::shared_ptr<GuildStatus> _status;    // never none; id 0: in no guild
    GuildSettingStatus _setting;
    // A dayNo of 0 means that no guild day has been counted yet.
    PlayerGuild _own;
    std::shared_ptr<GuildMember> _self, _leader;    // the player is one of the members once they are known
    // The key repeats the productID inside the value, which is why saving can write a plain list
    // and loading can build the map again.
    std::map<int, NobleShopBonusInfo> _nobleShopBonusInfos;
    Quests _towerAchievements;
    int64_t _totalTowerPnt = 0;
    TrainingCenterInfo _trainingCenterInfo;    // always with all its slots
    // Neither is saved offline. TakeOfflinePlayer sets the hour first, because the number of the
    // day depends on it.
    int _attentionDayNo = 0, _attentionResetHour = 0;
    bool _hasFullGuildStatus = false, _isJoinTodayUpdate = true;
    // With 64 bits, a RedMarkIndex has to stay below 64.
    uint64_t _redmarkFlags = 0;    // bits by RedMarkIndex
    std::map<RedMarkIndex, std::vector<IRedmarkable*>> _listeners;
};
