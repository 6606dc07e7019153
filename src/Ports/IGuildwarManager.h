#pragma once
#include "Framework/Math/SmallTypes.h"
#include "Framework/Port.h"
#include "Ports/GuildwarVocabulary.h"

#include <functional>
#include <memory>
#include <string>

class GuildwarDiplomacyClock;
struct GuildwarSeasonStatus;
struct GuildwarSpotData;
struct GuildwarSpotDetailData;
struct GuildwarSpotNode;
struct GuildwarStatus;
struct GuildwarStatusChange;
struct GuildwarTeamData;
struct GWInternalGameStatus;
struct GWPath;
struct GwarMapInfo;
struct GwarPlayerData;
struct GwarTechDef;
struct GwarTileAttrib;
struct GuildwarSpotDef;

// One team's place in the war's ranking.
struct GwarMiniScoreData {
    int teamIdx = 0;
    float score = 0;
    int prevRank = -1, currRank = 0;    // from 0; -1: never ranked
};

// What a player's resource is now.
struct GwarResPnt {
    float pnt = 0;
    float incPnt = 0;    // in a minute
    float maxPnt = 0;
    int64_t timeToNext = 0, newLastTime = 0;
};

// The guild war, as the network, the rules and the screens know its keeper. A war is on while `gameStatus` is there: from the
// entry to its map until that map closes. A tile's place is x + y times the map's columns.
class IGuildwarManager : public Port<IGuildwarManager> {
public:
    virtual ~IGuildwarManager() = default;

    // ---- Home and the bar at the top ----

    virtual bool IsGuildwarOpen() const { return false; }    // the server's clock stands in the hours of the player's guild
    struct DashboardTexts {
        std::string tech, mana, supply, stability;
    };
    virtual DashboardTexts GetDashboardTexts() const { return {}; }

    // ---- The war ----

    virtual void Init(int /*mapId*/, std::shared_ptr<GuildwarStatus>, std::shared_ptr<GwarMapInfo> = nullptr) {}
    virtual void ClearContent() {}    // the war's map closes
    virtual const GWInternalGameStatus* gameStatus() const { return nullptr; }
    virtual std::shared_ptr<GuildwarStatus> GetGuildwarStatus() const { return nullptr; }    // the last one, also after the war
    virtual std::shared_ptr<GuildwarDiplomacyClock> diplomacyClock() const { return nullptr; }

    // ---- The map ----

    virtual int mapId() const { return 0; }
    virtual std::shared_ptr<GwarMapInfo> mapInfo() const { return nullptr; }
    virtual void PreloadMap(int /*mapId*/) {}
    virtual const GwarTileAttrib* GetTileAttrib(int /*x*/, int /*y*/) const { return nullptr; }    // throws outside the map
    virtual const GuildwarSpotDef* GetSpotDef(int /*x*/, int /*y*/) const { return nullptr; }
    virtual IntPoint2 GetBasePositionForTeam(int /*teamIdx*/) const { return {-1, -1}; }
    virtual IntPoint2 GetPotalPositionForTeam(int /*teamIdx*/) const { return {-1, -1}; }

    // ---- Spots: none outside the map or the war ----

    virtual std::shared_ptr<GuildwarSpotData> GetSpotStatus(int /*tileIdx*/) const { return nullptr; }
    virtual std::shared_ptr<GuildwarSpotData> GetSpotData(int /*x*/, int /*y*/) const { return nullptr; }
    virtual const GuildwarSpotNode* GetSpotNode(int /*tileIdx*/) const { return nullptr; }
    virtual const GuildwarSpotNode* GetSpotNode(int /*x*/, int /*y*/) const { return nullptr; }
    virtual int64_t GetSpotShieldTimeLeft(int /*x*/, int /*y*/) const { return 0; }    // milliseconds
    virtual std::shared_ptr<const GWPath> GetMovePath(
        int /*xFrom*/, int /*yFrom*/, int /*xTo*/, int /*yTo*/, bool /*connectivityCheck*/) const
    {
        return nullptr;
    }

    // ---- Teams ----

    virtual std::shared_ptr<GuildwarTeamData> GetTeamStatus(int /*teamIdx*/) const { return nullptr; }    // null for no team
    virtual std::shared_ptr<GuildwarTeamData> GetMyTeamData() const { return nullptr; }
    virtual int GetMyTeamIdx() const { return -1; }
    virtual std::vector<int> GetBaseConnectionCnts() const
    {
        return std::vector<int>(GwarConst::maxTeams);
    }    // linked bases by team
    virtual std::vector<float> CalcTeamScores() const { return {}; }
    virtual void UpdateRanking() {}
    virtual std::vector<GwarMiniScoreData> GetSortedRanking() { return {}; }                  // by rank
    virtual void SetOnRankingMoveUp(std::function<void(int /*teamIdx*/, int /*rank*/)>) {}    // a team has climbed

    // ---- The player ----

    virtual std::shared_ptr<GwarPlayerData> GetPlayerData() const { return nullptr; }
    virtual IntPoint2 GetMyPosition() const { return {-1, -1}; }
    virtual GwarResPnt GetMyResourcePnt(GwarResType, int64_t /*time*/ = 0 /* now */) const { return {}; }
    virtual int GetTechLv(int /*techId*/) const { return -1; }                                 // -1: not learned
    virtual int GetMinimalTechPntToLean() const { return std::numeric_limits<int>::max(); }    // for the cheapest next level
    virtual bool IsExistResolvedDiplomacyQuest() const { return false; }

    // ---- What he may do ----

    virtual bool CanBattleOnTile(int /*x*/, int /*y*/) const { return false; }
    virtual GwarWeaponForbidReason CanUseWeaponForTile(const GwarTechDef&, int /*x*/, int /*y*/) const { return {}; }
    virtual bool CanHeroPlace() const { return false; }    // one of his heroes may hold a spot

    // ---- Changes. Views read the record afterwards: what did not change has been taken out. ----

    virtual void OnGuildwarNoti(GuildwarStatusChange&) {}                           // from a push
    virtual void OnRecvGuildwarChange(GuildwarStatusChange&, bool /*isNoti*/) {}    // from a reply
    virtual bool IsGreaterThanLastSeqNo_Player(int /*seqNo*/) { return false; }     // and remembers it
    virtual bool IsGreaterThanLastSeqNo_Spot(int /*x*/, int /*y*/, int /*seqNo*/) { return false; }

    // While the map is open.
    virtual void OnMapEvery100ms() {}
    virtual void OnMapEverySecond() {}

    // ---- The season, as its last reply told it ----

    virtual void SetGuildwarSeasonStatus(std::shared_ptr<GuildwarSeasonStatus>) {}
    virtual std::shared_ptr<GuildwarSeasonStatus> GetGuildwarSeasonStatus() const { return nullptr; }

    // ---- Answers without a server ----

    virtual void GoOnForOffline() {}    // brings the war to the present; its day may be over
    virtual std::shared_ptr<GuildwarStatusChange> OnExitBattleForOffline(int /*x*/, int /*y*/, bool /*isWin*/) { return nullptr; }
    virtual std::shared_ptr<GuildwarSpotDetailData> GetSpotDetailStatusForOffline(int /*x*/, int /*y*/) const { return nullptr; }
};
