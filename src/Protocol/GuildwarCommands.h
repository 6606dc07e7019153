/*
 * Declares the read requests of the guild war as pairs of a parameter struct and a result struct,
 * joined by a command that names the REST address. A command's constructor fills param, and
 * DoRequestOffline fills result when no server answers. Three commands also override HandleResult
 * to pass the reply to a manager. Fields meant for the exchange stand in the FIELDS_ON list of
 * their struct, so a new field has to be added there too.
 */
#pragma once
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/Guildwar.h"
#include "Entity/GuildwarLog.h"
#include "Entity/GuildwarSeason.h"
#include "Net/NetProtocolGeneric.h"

// Reading the guild war: its map, its spots, its rankings and what has happened. What the player does there stands in
// GuildwarActionCommands.h.

struct GwarMapInfo;

struct GetGuildwarStatusParam : DefaultParam {
    bool enter = false;    // the player enters the war; the server tells him of its changes from now on
    FIELDS_ON(GetGuildwarStatusParam, DefaultParam, enter)
};

struct GetGuildwarStatusResult : DefaultResult {
    int mapId = 1;
    int curSeason = 0, curRound = 0, maxRound = 0;
    // Offline this stays null when the player returns to a war that is already on; the lobby
    // always gets a filled one.
    std::shared_ptr<GuildwarStatus> guildwarStatus;
    FIELDS_ON(GetGuildwarStatusResult, DefaultResult, mapId, curSeason, curRound, maxRound, guildwarStatus)
};

class NetGetGuildwarStatus : public NetProtocolGeneric<GetGuildwarStatusParam, GetGuildwarStatusResult> {
public:
    // LobbyUI leaves param.enter false and updates the season pages; GuildwarPlay sets it and
    // initialises the war itself.
    enum class UsageType { LobbyUI, GuildwarPlay };

    NetGetGuildwarStatus(int mapId /* without a server; -1: its usual one */, UsageType usage);
    void HandleResult() override;
    void DoRequestOffline() override;
    NetErrorResult OnNetError(const NetError& error) override;

private:
    // Not copied into param, so a server never sees it; the offline reply reads it only when it
    // has to begin a new war.
    int _mapId;
    UsageType _usage;
    // Set by DoRequestOffline when it begins a war, otherwise null. HandleResult passes it on to
    // Init.
    std::shared_ptr<GwarMapInfo> _mapForOffline;
};

// ---- A spot ----

struct GuildwarSpotParam : DefaultParam {
    int x = 0, y = 0;
    FIELDS_ON(GuildwarSpotParam, DefaultParam, x, y)
};

struct GetGuildwarSpotStatusResult : DefaultResult {
    std::shared_ptr<GuildwarSpotDetailData> detailData;
    FIELDS_ON(GetGuildwarSpotStatusResult, DefaultResult, detailData)
};

struct NetGetGuildwarSpotStatus : NetProtocolGeneric<GuildwarSpotParam, GetGuildwarSpotStatusResult> {
    NetGetGuildwarSpotStatus(int tileX, int tileY) : NetProtocolGeneric(RestUri2::GetGuildwarSpotStatus)
    {
        param.x = tileX;
        param.y = tileY;
    }
    void DoRequestOffline() override;
};

struct GetGuildwarEnemyParam : DefaultParam {
    int64_t uid = 0;
    FIELDS_ON(GetGuildwarEnemyParam, DefaultParam, uid)
};

struct GetGuildwarEnemyResult : DefaultResult {
    std::shared_ptr<ArenaEnemy> player;
    FIELDS_ON(GetGuildwarEnemyResult, DefaultResult, player)
};

// Somebody who stands at a spot.
struct NetGetSpotEnemyInfo : NetProtocolGeneric<GetGuildwarEnemyParam, GetGuildwarEnemyResult> {
    explicit NetGetSpotEnemyInfo(int64_t uid) : NetProtocolGeneric(RestUri2::GetGuildwarEnemy) { param.uid = uid; }
    void DoRequestOffline() override;
};

// ---- Seasons and rankings ----

struct GetGuildwarSeasonStatusParam : DefaultParam {
    // The offline reply does not read these three; it describes the season and round that are on.
    int season = 0, round = 0;
    int64_t guildUId = 0;
    FIELDS_ON(GetGuildwarSeasonStatusParam, DefaultParam, season, round, guildUId)
};

struct GetGuildwarSeasonStatusResult : DefaultResult {
    int season = 0, round = 0;
    std::shared_ptr<GuildwarSeasonStatus> status;
    FIELDS_ON(GetGuildwarSeasonStatusResult, DefaultResult, season, round, status)
};

struct NetGetGuildwarSeasonStatus : NetProtocolGeneric<GetGuildwarSeasonStatusParam, GetGuildwarSeasonStatusResult> {
    NetGetGuildwarSeasonStatus(int season, int round, int64_t guildUId) : NetProtocolGeneric(RestUri2::GetGuildwarSeasonStatus)
    {
        param.season = season;
        param.round = round;
        param.guildUId = guildUId;
    }
    void HandleResult() override;
    void DoRequestOffline() override;
};

// Sent as a plain int, so the order of the names is part of the exchange: a new kind belongs at
// the end.
enum class GWarRankType { GLOBAL_GUILD, GLOBAL_NATION, GUILD_IN_NATION };

struct GetGwarGuildRankingParam : DefaultParam {
    int type = 0;    // a GWarRankType
    // Places count from 0, and offline the end is left out: 0 and 20 ask for the first twenty
    // rows.
    int beginRanking = 0, endRanking = 0;
    FIELDS_ON(GetGwarGuildRankingParam, DefaultParam, type, beginRanking, endRanking)
};

struct GetGwarGuildRankingResult : DefaultResult {
    std::vector<GWarGuildRankingData> guildRankings;
    // The player's own row in the kind of ranking asked for. Offline it is filled even when it
    // lies outside the requested places, and null if the ranking has no such row.
    std::shared_ptr<GWarGuildRankingData> myRanking;
    FIELDS_ON(GetGwarGuildRankingResult, DefaultResult, guildRankings, myRanking)
};

struct NetGetGwarGuildRanking : NetProtocolGeneric<GetGwarGuildRankingParam, GetGwarGuildRankingResult> {
    NetGetGwarGuildRanking(GWarRankType rankType, int beginRanking, int endRanking)
        : NetProtocolGeneric(RestUri2::GetGWarGuildRanking)
    {
        param.type = int(rankType);
        param.beginRanking = beginRanking;
        param.endRanking = endRanking;
    }
    void DoRequestOffline() override;
};

struct GetMyGwarGuildRankingParam : DefaultParam {
    // Offline, a guild that is not in the ranking is answered with the player's own.
    int64_t findGuildUId = 0;
    FIELDS_ON(GetMyGwarGuildRankingParam, DefaultParam, findGuildUId)
};

struct GetMyGwarGuildRankingResult : DefaultResult {
    std::shared_ptr<GWarGuildRankingData> myRanking;
    // Counted from 0: offline it is the number of guilds of the same nation that stand higher.
    int guildRankingInNation = 0;
    int tendency = 0;    // a GuildTendencyType
    int64_t createTime = 0;
    // Offline a copy of the leader's row, which also stays in guildMembers; null if no member
    // bears the leader's name.
    std::shared_ptr<GWarMemberRankingData> guildLeader;
    std::vector<GWarMemberRankingData> guildMembers;
    FIELDS_ON(GetMyGwarGuildRankingResult, DefaultResult, myRanking, guildRankingInNation, tendency, createTime, guildLeader,
        guildMembers)
};

// One guild with its members.
struct NetGetMyGwarGuildRanking : NetProtocolGeneric<GetMyGwarGuildRankingParam, GetMyGwarGuildRankingResult> {
    explicit NetGetMyGwarGuildRanking(int64_t guildUid) : NetProtocolGeneric(RestUri2::GetMyGWarGuildRanking)
    {
        param.findGuildUId = guildUid;
    }
    void HandleResult() override;
    void DoRequestOffline() override;
};

// ---- What has happened ----

struct GetGuildwarTimeLineParam : DefaultParam {
    // A GWarLogType; offline, None asks for logs of every type.
    int logType = 0;
    int64_t lastId = 0;    // the oldest that the client has; 0: none
    FIELDS_ON(GetGuildwarTimeLineParam, DefaultParam, logType, lastId)
};

struct GetGuildwarTimeLineResult : DefaultResult {
    // Offline at most twenty, the oldest first, so an older page can be put in front of what the
    // client has.
    std::vector<GuildwarLog> logs;
    FIELDS_ON(GetGuildwarTimeLineResult, DefaultResult, logs)
};

// Pages backwards through the history: begin with id 0, then pass the uid of the oldest log
// received to get those before it.
struct NetGwarLog : NetProtocolGeneric<GetGuildwarTimeLineParam, GetGuildwarTimeLineResult> {
    NetGwarLog(int type, int64_t id) : NetProtocolGeneric(RestUri2::GetGuildwarTimeLine)
    {
        param.logType = type;
        param.lastId = id;
    }
    void DoRequestOffline() override;
    // Any uid or time already in the given log is overwritten, so callers should go on with the
    // returned copy.
    static GuildwarLog AddForOffline(GuildwarLog log, int64_t time);    // answers it with its number and time
};
