/*
 * Holds the state of one guild war and is the one place through which it is read and changed. The
 * state hangs on _gameStatus: Init creates it, ClearContent drops it, and while it is null the
 * getters answer null, -1 or an empty value. Map, raw status and sequence numbers outlive it.
 * Changes come in through OnRecvGuildwarChange and OnGuildwarNoti, and the offline play uses the
 * latter for what the other guilds do. Listeners may end the war during such a call, so gameStatus
 * has to be asked again afterwards.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Logic/Guildwar/GuildwarOfflineWar.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/IGuildwarManager.h"

// The names are enough here, since they appear just in references and in parameters that are
// references to vectors.
struct GuildwarPlayerDataChange;
struct GuildwarSpotDataChange;
struct GuildwarTeamDataChange;
struct GuildwarResource;

// Keeps the guild war that is on: its map, its spots and teams and what the player has in it. Replies and pushes bring the changes.
// Without a server it plays the server, too.
class GuildwarManager final : public DataManager, public Fills<IGuildwarManager> {
public:
    GuildwarManager();
    ~GuildwarManager() override;
    // What is saved is the map's number, the status and the time played so far. The rest is
    // rebuilt by Init on loading.
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;

    bool IsGuildwarOpen() const override;
    DashboardTexts GetDashboardTexts() const override;

    // A null status changes nothing. A null map is loaded by its number.
    void Init(int mapId, std::shared_ptr<GuildwarStatus> status, std::shared_ptr<GwarMapInfo> map) override;
    void ClearContent() override;
    // The manager owns what this points to. It is gone after ClearContent and is replaced by Init,
    // so don't keep it.
    const GWInternalGameStatus* gameStatus() const override { return _gameStatus.get(); }
    // Stays after ClearContent. That it isn't null doesn't mean that a war is on; gameStatus tells
    // that.
    std::shared_ptr<GuildwarStatus> GetGuildwarStatus() const override { return _guildwarStatus; }
    std::shared_ptr<GuildwarDiplomacyClock> diplomacyClock() const override { return _diplomacyClock; }

    int mapId() const override { return _mapId; }
    std::shared_ptr<GwarMapInfo> mapInfo() const override { return _mapInfo; }
    void PreloadMap(int mapId) override;
    const GwarTileAttrib* GetTileAttrib(int x, int y) const override;
    const GuildwarSpotDef* GetSpotDef(int x, int y) const override;
    IntPoint2 GetBasePositionForTeam(int teamIdx) const override;
    IntPoint2 GetPotalPositionForTeam(int teamIdx) const override;

    std::shared_ptr<GuildwarSpotData> GetSpotStatus(int tileIdx) const override;
    std::shared_ptr<GuildwarSpotData> GetSpotData(int x, int y) const override { return GetSpotStatus(FindTileIdx(x, y)); }
    const GuildwarSpotNode* GetSpotNode(int tileIdx) const override;
    const GuildwarSpotNode* GetSpotNode(int x, int y) const override { return GetSpotNode(FindTileIdx(x, y)); }
    int64_t GetSpotShieldTimeLeft(int x, int y) const override;
    std::shared_ptr<const GWPath> GetMovePath(int xFrom, int yFrom, int xTo, int yTo, bool connectivityCheck) const override;

    std::shared_ptr<GuildwarTeamData> GetTeamStatus(int teamIdx) const override;
    // Null for somebody whose team number names no team of this war.
    std::shared_ptr<GuildwarTeamData> GetMyTeamData() const override { return GetTeamStatus(GetMyTeamIdx()); }
    int GetMyTeamIdx() const override { return _gameStatus ? _gameStatus->playerData->teamIdx : -1; }
    // A copy: it doesn't follow later changes.
    std::vector<int> GetBaseConnectionCnts() const override { return _teamBaseConnectionCnt; }
    std::vector<float> CalcTeamScores() const override;
    void UpdateRanking() override;
    std::vector<GwarMiniScoreData> GetSortedRanking() override;
    // There is one callback, and setting another replaces it.
    void SetOnRankingMoveUp(std::function<void(int, int)> callback) override { _onRankingMoveUp = std::move(callback); }

    std::shared_ptr<GwarPlayerData> GetPlayerData() const override { return _gameStatus ? _gameStatus->playerData : nullptr; }
    IntPoint2 GetMyPosition() const override;
    GwarResPnt GetMyResourcePnt(GwarResType type, int64_t time) const override;
    int GetTechLv(int techId) const override;
    int GetMinimalTechPntToLean() const override { return _minimalTechPntToLean; }
    bool IsExistResolvedDiplomacyQuest() const override { return _isExistResolvedDiplomacyQuest; }

    bool CanBattleOnTile(int x, int y) const override;
    GwarWeaponForbidReason CanUseWeaponForTile(const GwarTechDef& tech, int x, int y) const override;
    bool CanHeroPlace() const override;
    bool IsAdjancentSpot(int tileIdx) const;    // to where the player stands
    bool HasAdjacentSpotOfTeam(int tileIdx, int teamIdx, bool needBaseConnected) const;

    // The change isn't const, so a caller who needs it afterwards copies it first, as
    // GuildwarOfflineWar::Tell does.
    void OnGuildwarNoti(GuildwarStatusChange& change) override;
    void OnRecvGuildwarChange(GuildwarStatusChange& change, bool isNoti) override;
    bool IsGreaterThanLastSeqNo_Player(int seqNo) override;
    bool IsGreaterThanLastSeqNo_Spot(int x, int y, int seqNo) override;
    void OnMapEvery100ms() override;
    void OnMapEverySecond() override;
    void OnEverySeconds() override;

    void SetGuildwarSeasonStatus(std::shared_ptr<GuildwarSeasonStatus> status) override;
    std::shared_ptr<GuildwarSeasonStatus> GetGuildwarSeasonStatus() const override { return _guildwarSeasonStatus; }

    // May drop the game state when the day is over, so nothing taken from it should be used after
    // the call.
    void GoOnForOffline() override;
    // Changes the spot and the team at once and returns the same as an answer. Without a spot or a
    // team of his own the answer is empty, not null.
    std::shared_ptr<GuildwarStatusChange> OnExitBattleForOffline(int x, int y, bool isWin) override;
    // Not null either: outside the map the detail is empty.
    std::shared_ptr<GuildwarSpotDetailData> GetSpotDetailStatusForOffline(int x, int y) const override;

private:
    // Contains comes before the index. Tiles are numbered row by row, so on a map 30 wide x = 30,
    // y = 0 would otherwise name the first tile of the next row.
    int FindTileIdx(int x, int y) const { return _mapInfo && _mapInfo->Contains(x, y) ? _mapInfo->GetTileIdx(x, y) : -1; }

    // ---- The beginning (GuildwarManager.cpp) ----

    std::shared_ptr<GwarPlayerData> MakePlayerData() const;
    void BuildSpots(GuildwarStatus& status, const std::vector<std::shared_ptr<GuildwarSpotData>>& known);
    void BuildNodes();
    void ResetSequenceNumbers(const GuildwarStatus& status, int oldMapId);

    // ---- What follows from the state (GuildwarDerived.cpp) ----

    void RefreshBaseConnectivity(int teamFilter = -1 /* all */);
    void CheckShieldTimeLeft();
    int64_t GetSpotShieldTimeLeft(const GuildwarSpotData& spot) const;
    void InitRanking();
    void RefreshMinimalTechPntToLearn();
    void RefreshExistResolvedDiplomacyQuest();
    void ResetDeplomaciesData(int step);

    // ---- Changes (GuildwarChanges.cpp) ----

    bool IsThrownBackToBase(const std::vector<GuildwarSpotDataChange>& changes) const;
    void MovePlayerToBase(GuildwarStatusChange& change);
    bool OnPlayerDataChange(
        const GuildwarPlayerDataChange& change, bool isNoti, int64_t newResUpdateTime);    // false: not for him
    void LearnTech(const GuildwarPlayerDataChange& change);
    void BringResourcesForward(int64_t time);
    void OnTeamDataArrayChange(const std::vector<GuildwarTeamDataChange>& changes);
    void OnSpotDataChange(std::vector<GuildwarSpotDataChange>& changes);
    // Declared here so that the two methods below can take it by reference; its content stays with
    // the code that fills it.
    struct Occupations;    // what a change did to the map's owners
    void ChangeSpot(GuildwarSpotData& spot, GuildwarSpotDataChange& change, Occupations& occupations);
    void ChangeOccupier(GuildwarSpotData& spot, GuildwarSpotDataChange& change, Occupations& occupations);
    void ChangeDeplomacies(const GuildwarStatusChange& change);

    // ---- Without a server (GuildwarOffline.cpp) ----

    void FollowKingdomForOffline();
    void CompleteBuildingsForOffline();
    // This and EmptyLairForOffline are the two ways a won spot can end. SettleForOffline chooses
    // between them and afterwards adds the state and the strengths to the change.
    void TakeSpotForOffline(GuildwarSpotData& spot, GuildwarSpotDataChange& change);
    void EmptyLairForOffline(GuildwarSpotData& lair, GuildwarSpotDataChange& change);
    void SettleForOffline(GuildwarSpotData& spot, GuildwarSpotDataChange& change);
    // Const for the manager, but it writes to the resource it is given and tells the listeners.
    void RecalcOccuEffectsForOffline(GuildwarResource& resource) const;
    // The former owner is a parameter of its own, because he is named in the log and the spot is
    // about to change hands.
    void TellDeedForOffline(const GuildwarSpotData& spot, int formerOwner) const;

    // Shares its spot and team objects with _gameStatus. A change made through one is seen through
    // the other, and saving the status saves the present war.
    std::shared_ptr<GuildwarStatus> _guildwarStatus;
    std::shared_ptr<GuildwarSeasonStatus> _guildwarSeasonStatus;
    int _mapId = 0;
    // Null until a map is loaded, and for a moment while another one is; _mapId alone doesn't
    // tell.
    std::shared_ptr<GwarMapInfo> _mapInfo;
    std::unique_ptr<GWInternalGameStatus> _gameStatus;
    std::shared_ptr<GuildwarDiplomacyClock> _diplomacyClock;

    // A base index of -1 means that the map has no base for that team. Both have room for
    // maxTeams, however many take part.
    std::vector<int> _teamBaseSpotIdxes, _teamBaseConnectionCnt;    // by team
    std::vector<GwarMiniScoreData> _scoreList, _scoreListSorted;    // by team, by rank
    std::function<void(int, int)> _onRankingMoveUp;
    // The largest number says that there is nothing to learn yet: no amount of points exceeds it.
    int _minimalTechPntToLean = std::numeric_limits<int>::max();
    bool _isExistResolvedDiplomacyQuest = false;

    // Numbers of the last changes that were taken: earlier ones come too late.
    std::vector<int> _spotSequenceNO;
    // Taken from the player's data at each Init, while the spots' numbers go on through the round.
    int _playerDataSequenceNO = 0;
    int _roundId = 0;    // that they belong to

    // Keeps how far the war has been played. ClearContent sets that to 0, LoadForOffline brings it
    // back.
    GuildwarOfflineWar _offlineWar;
};
