/*
 * Answers come from memory: the getters for lists and infos return copies of what was stored last,
 * so a caller's copy goes stale with the next update but can't disturb this one. The war status
 * and the single quests are shared by pointer instead, and whoever changes one changes it here
 * too. Until the first reply the numbers are 0 and the lists empty.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/IGuildwarSeasonManager.h"

#include <array>

struct GuildwarTeamData;

// Keeps what the replies told of the guild war's season: the guilds of this round, the best ones, one guild's members, and the
// daily missions.
class GuildwarSeasonManager final : public EntityDataManager, public Fills<IGuildwarSeasonManager> {
public:
    // Starts with an empty mission list of its own, so the methods that dereference it work before
    // any player status has come.
    GuildwarSeasonManager();

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    std::vector<GuildwarTeamInfo> GetMatchingsTeamInfo() const override { return _matchings; }
    GuildwarTeamInfo GetPrevSeasonBestTeamInfo() const override { return _prevSeasonBestTeamInfo; }
    GuildwarTeamInfo GetCurrSeasonBestTeamInfo() const override { return _currSeasonBestTeamInfo; }
    // From the last status in which the player's guild took part, as a later one without it leaves
    // this info alone.
    int GetMyTeamTier() const override { return _myGuildInfo.gulidTier; }
    int GetTotalRoundCnt() const override { return _totalRoundCnt; }
    int GetCurrentRoundNo() const override { return _currentRound; }
    int GetCurrentSeasonNo() const override { return _currentSeason; }
    bool canGetReward() const override;
    // May be null.
    std::shared_ptr<GuildwarStatus> GetGuildwarStatus() const override { return _guildwarStatus; }
    void UpdateGuildwarStatus(int season, int round, int totalRoundCnt, std::shared_ptr<GuildwarStatus> status) override;
    int lastRound() const override { return _lastRound; }
    // Kept apart from the current round: a new war status doesn't change it.
    void SetLastRound(int round) override { _lastRound = round; }

    std::vector<GuildwarMyGuildMemberRankingInfo> GetMyGuildMemberRankingsInfo() const override { return _members; }
    GuildwarMyGuildMemberRankingInfo GetMyGuildBestMemberRankingInfo() const override { return _bestMember; }
    GuildwarRankingTeamInfo GetMyGuildwarRankingTeamInfo() const override { return _myGwarRankingTeamInfo; }
    int GetMyRankingInfoNation() const override { return _myNationalRankingValue; }
    int GetMyGuildTendency() const override { return _myGuildTendency; }
    int64_t GetMyGuildCreateTime() const override { return _myGuildCreateTime; }
    void UpdateMyGuildwarRankingInfo(const GetMyGwarGuildRankingResult& result) override;

    // Adding to or sorting the returned list has no effect here, but its quests are the ones the
    // manager holds.
    Quests GetGwarMissonQuests() const override { return *_gwarMissionQuest; }
    void DoProcessLeagueMission(Quests quests) override;
    // Builds the whole list to answer, so a caller who needs the quests as well does better to
    // fetch them once.
    bool HasResolvedQuest() const override { return !GetResolvedQuestList().empty(); }
    Quests GetResolvedQuestList() const override;
    std::vector<QuestChange> GetUnifiedChangedDiplomacyQuests() const override { return _unifiedChangedDiplomacyQuests; }
    // There is room for one callback: a new one replaces the former, and an empty function turns
    // the notice off.
    void SetOnUnifiedChangedDiplomacyQuests(std::function<void(const std::vector<QuestChange>&)> callback) override
    {
        _onUnifiedChangedDiplomacyQuests = std::move(callback);
    }

private:
    void BuildSpotNodes();    // of the map of the war that is on

    // Empty while there is no war status.
    std::vector<GuildwarTeamInfo> _matchings;    // the player's guild first
    GuildwarTeamInfo _myGuildInfo, _prevSeasonBestTeamInfo, _currSeasonBestTeamInfo;
    int _currentSeason = 0, _totalRoundCnt = 0, _currentRound = 0, _lastRound = 0;
    std::shared_ptr<GuildwarStatus> _guildwarStatus;
    // The nodes point at each other inside this vector, so it mustn't be resized or copied
    // elsewhere without setting the links anew.
    std::vector<GuildwarSpotNode> _spotNodes;    // by tile
    // A team whose base isn't on the map keeps its former value, at first 0, which is also the
    // index of a tile.
    std::array<int, 8> _teamBaseSpotIdxes{};     // tiles, by team

    std::vector<GuildwarMyGuildMemberRankingInfo> _members;
    GuildwarMyGuildMemberRankingInfo _bestMember;
    GuildwarRankingTeamInfo _myGwarRankingTeamInfo;
    int _myNationalRankingValue = 0, _myGuildTendency = 0;
    int64_t _myGuildCreateTime = 0;

    // Never null. Write through it and replace it only when a new player status comes.
    std::shared_ptr<Quests> _gwarMissionQuest;    // the list of the player's status itself
    // The latest batch only; the next one replaces it.
    std::vector<QuestChange> _unifiedChangedDiplomacyQuests;
    std::function<void(const std::vector<QuestChange>&)> _onUnifiedChangedDiplomacyQuests;
};
