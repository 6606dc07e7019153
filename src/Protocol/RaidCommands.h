/*
 * Pairs the data structs of what is asked and what is answered with the command that sends them. A
 * command's constructor takes the values of the request, and the reply is read from its result,
 * which DoRequestOffline fills where no server is asked. The status comes first, since it brings
 * the worldRaidUId that the battle and reward requests name. A fight then runs from start through
 * any number of damage reports to the exit. The battle params grow by inheritance, from the uid
 * over the boss's count to damages and survivors, and each struct lists just its own members
 * beside its base.
 */
#pragma once
#include "DB/BattleVocabulary.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/Ranking.h"
#include "Entity/WorldRaid.h"
#include "Net/NetProtocolGeneric.h"

// The world raid: a boss whose HP everybody shares who fights it. A raid has an id, and the server's name for each time that
// it is held.

// The base of all but one: a setting lets the client play the server for them.
template<class ParamT, class ResultT> struct RaidCommand : NetProtocolGeneric<ParamT, ResultT> {
protected:
    // Being protected, it serves derived commands alone, which hand their path through it.
    // NetMyGuildRanking derives from NetProtocolGeneric directly, so a change made here does not
    // reach it.
    explicit RaidCommand(std::string_view path);
};

// Asks by number and not by uid, because the uid is first learned from this reply. Offline, 0 and
// 1 are held and other numbers get an empty reply.
struct GetWorldRaidStatusParam : DefaultParam {
    int raidId = 0;
    FIELDS_ON(GetWorldRaidStatusParam, DefaultParam, raidId)
};

struct WorldRaidStatusResult : DefaultResult {
    // Stays null offline when there is no such raid, so test it before use.
    std::shared_ptr<WorldRaidStatus> worldRaidStatus;
    FIELDS_ON(WorldRaidStatusResult, DefaultResult, worldRaidStatus)
};

struct NetGetWorldRaidStatus : RaidCommand<GetWorldRaidStatusParam, WorldRaidStatusResult> {
    explicit NetGetWorldRaidStatus(int raidId = 0);
    void HandleResult() override;
    void DoRequestOffline() override;
};

// ---- Battles ----

struct WorldRaidParam : DefaultParam {
    // Offline this is the raid's number as text, "0" or "1", and it is parsed back from there.
    std::string worldRaidUId;
    FIELDS_ON(WorldRaidParam, DefaultParam, worldRaidUId)
};

struct WorldRaidBossParam : WorldRaidParam {
    int bossRegenCount = 0;    // which of the bosses that came back
    FIELDS_ON(WorldRaidBossParam, WorldRaidParam, bossRegenCount)
};

struct StartWorldRaidParam : WorldRaidBossParam {
    // The command's constructor has no argument for this one.
    bool noCheckRequire = false;
    int partyType = 0;    // a CharacterPartyType
    FIELDS_ON(StartWorldRaidParam, WorldRaidBossParam, noCheckRequire, partyType)
};

struct PlayingWorldRaidResult : DefaultResult {
    // What is left after the damage of this request; offline it stops at 0.
    int64_t bossCurHP = 0;
    // Offline they come sorted by falling score, with ranks that count from 0.
    std::vector<RankingData> workers;    // who fights it now
    FIELDS_ON(PlayingWorldRaidResult, DefaultResult, bossCurHP, workers)
};

struct NetStartWorldRaid : RaidCommand<StartWorldRaidParam, PlayingWorldRaidResult> {
    NetStartWorldRaid(std::string raidUid, int regenCnt, int partyType);
    void DoRequestOffline() override;
};

struct WorldRaidDamageParam : WorldRaidBossParam {
    // Offline the first entry alone counts, and an empty list means no damage.
    std::vector<int64_t> damages;
    FIELDS_ON(WorldRaidDamageParam, WorldRaidBossParam, damages)
};

// Tells during the battle what damage came since the last time.
struct NetPlayingWorldRaid : RaidCommand<WorldRaidDamageParam, PlayingWorldRaidResult> {
    // Pass the difference, not the running total: offline each report is added to the score, so
    // telling 100 and then 150 gives 250.
    NetPlayingWorldRaid(std::string raidUid, int regenCnt, int64_t damage);
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct EndWorldRaidParam : WorldRaidDamageParam {
    std::vector<int64_t> surviveCharUid;
    FIELDS_ON(EndWorldRaidParam, WorldRaidDamageParam, surviveCharUid)
};

// Carries the whole status besides the HP, so no second request is needed to learn the new place
// and count of battles.
struct EndWorldRaidResult : WorldRaidStatusResult {
    int64_t bossCurHP = 0;
    FIELDS_ON(EndWorldRaidResult, WorldRaidStatusResult, bossCurHP)
};

struct NetExitWorldRaid : RaidCommand<EndWorldRaidParam, EndWorldRaidResult> {
    // myDamage comes on top of what was reported during the battle, so pass just the part not told
    // yet. Offline this call also counts the battle and uses up an entry, so make it once for each
    // fight.
    NetExitWorldRaid(std::string raidUid, int regenCnt, int64_t myDamage, std::vector<int64_t> survivors,
        std::shared_ptr<SvCombatLog> combatLog);
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct DonateItemForRegenParam : WorldRaidBossParam {
    int itemQuantity = 0;
    FIELDS_ON(DonateItemForRegenParam, WorldRaidBossParam, itemQuantity)
};

// Brings a boss back that has fallen.
struct NetWorldRaidRegen : RaidCommand<DonateItemForRegenParam, WorldRaidStatusResult> {
    // Offline it is refused while the boss still has HP.
    NetWorldRaidRegen(std::string raidUid, int regenCnt, int itemCnt);
    void DoRequestOffline() override;
};

// ---- Rankings ----

struct RaidRankingPlayer : ArenaEnemy {
    int64_t score = 0;
    FIELDS_ON(RaidRankingPlayer, ArenaEnemy, score)
};

struct GetRaidRankingResult : DefaultResult {
    std::vector<RaidRankingPlayer> rankings;
    int64_t myScore = 0;
    // Counts from 0, so 0 is the first place and -1 means none. Offline it stays -1 until the
    // player has ended a battle.
    int myRanking = -1;
    FIELDS_ON(GetRaidRankingResult, DefaultResult, rankings, myScore, myRanking)
};

struct NetGetWorldRaidRanking : RaidCommand<WorldRaidParam, GetRaidRankingResult> {
    explicit NetGetWorldRaidRanking(std::string raidUid);
    void DoRequestOffline() override;
};

// Offline the range is not looked at: all fighters are returned.
struct GetLocalRankingParam : WorldRaidParam {
    int beginRanking = 0, endRanking = 30;
    FIELDS_ON(GetLocalRankingParam, WorldRaidParam, beginRanking, endRanking)
};

struct GetLocalRankingResult : DefaultResult {
    std::vector<RankingData> localRankings;
    int64_t myScore = 0;
    int myLocalRanking = -1;
    FIELDS_ON(GetLocalRankingResult, DefaultResult, localRankings, myScore, myLocalRanking)
};

struct NetGetWorldRaidLocalRanking : RaidCommand<GetLocalRankingParam, GetLocalRankingResult> {
    explicit NetGetWorldRaidLocalRanking(std::string raidUid);
    void DoRequestOffline() override;
};

struct GetGuildRankingParam : DefaultParam {
    int raidId = 0;
    int64_t targetTime = 0;    // of the raid's status
    // Places from 0, with the end left out: 0 and 30 ask for the first thirty. The defaults ask
    // for an empty range.
    int beginRanking = 0, endRanking = 0;
    FIELDS_ON(GetGuildRankingParam, DefaultParam, raidId, targetTime, beginRanking, endRanking)
};

struct GetGuildRankingResult : DefaultResult {
    std::vector<RankingData> guildRankings;
    // Offline the own guild's score and place are told even when it stands outside the range asked
    // for; without a guild they keep these defaults.
    int64_t myGuildScore = 0;
    int myGuildRanking = -1;
    FIELDS_ON(GetGuildRankingResult, DefaultResult, guildRankings, myGuildScore, myGuildRanking)
};

struct NetGetWorldRaidGuildRanking : RaidCommand<GetGuildRankingParam, GetGuildRankingResult> {
    NetGetWorldRaidGuildRanking(int raidId, int64_t targetTime, int beginRanking, int endRanking);
    void DoRequestOffline() override;
};

struct GetMyGuildRankingParam : DefaultParam {
    int raidId = 0;
    int64_t targetTime = 0, guildUId = 0;
    int size = 0;    // how many guilds around it
    // Offline neither guildUId nor size narrows the list.
    FIELDS_ON(GetMyGuildRankingParam, DefaultParam, raidId, targetTime, guildUId, size)
};

struct GetMyGuildRankingResult : DefaultResult {
    std::vector<RankingData> guildRankings;
    FIELDS_ON(GetMyGuildRankingResult, DefaultResult, guildRankings)
};

struct NetMyGuildRanking : NetProtocolGeneric<GetMyGuildRankingParam, GetMyGuildRankingResult> {
    NetMyGuildRanking(int raidId, int64_t targetTime, int64_t guildUid, int size);
    void DoRequestOffline() override;
};

// One raid in the list of the guilds' ranking board.
struct WorldRaidLightStatus {
    int raidId = 0, bossLv = 0;
    int64_t targetTime = 0;
};

// ---- Rewards ----

struct GetWorldRaidRewardResult : DefaultResult {
    // An empty list means that this ranking earned nothing; the two are independent of each other.
    std::vector<Reward> guildRankingReward, localRankingReward;
    FIELDS_ON(GetWorldRaidRewardResult, DefaultResult, guildRankingReward, localRankingReward)
};

struct NetGetWorldRaidReward : RaidCommand<WorldRaidParam, GetWorldRaidRewardResult> {
    explicit NetGetWorldRaidReward(std::string raidUid);
    // The offline reply refuses for three different reasons: no battles, already taken, too few
    // battles.
    NetErrorResult OnNetError(const NetError& error) override;
    void DoRequestOffline() override;
};

struct GetWorldRaidRewardInfoParam : DefaultParam {
    int worldRaidId = 0;
    WorldRaidRewardType rewardType{};    // 0: of all types
    FIELDS_ON(GetWorldRaidRewardInfoParam, DefaultParam, worldRaidId, rewardType)
};

struct GetWorldRaidRewardInfoResult : DefaultResult {
    int worldRaidId = 0;
    // Places in these infos count from 1, unlike the ranks in the ranking results: {1} is the
    // first alone, {2, 10} the second to the tenth.
    std::vector<WorldRaidRewardInfo> worldRaidRewardInfos;
    FIELDS_ON(GetWorldRaidRewardInfoResult, DefaultResult, worldRaidId, worldRaidRewardInfos)
};

// What the places of the rankings earn.
struct NetGetWorldRaidRewardInfo : RaidCommand<GetWorldRaidRewardInfoParam, GetWorldRaidRewardInfoResult> {
    explicit NetGetWorldRaidRewardInfo(int raidId);
    void HandleResult() override;
    void DoRequestOffline() override;
};
