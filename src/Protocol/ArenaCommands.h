/*
 * Declares the arena's commands, each a pair of a parameter record and a result record bound to
 * one address by its constructor. HandleResult passes a reply on, while DoRequestOffline fills the
 * same result without a server, so a caller reads one kind of result either way. A battle takes
 * two commands: NetEnterArenaBattle names the opponent and brings him armed, and NetEndArenaBattle
 * reports only the outcome. The opponent is therefore not named a second time.
 */
#pragma once
#include "Entity/Arena.h"
#include "Entity/CompleteQuest.h"
#include "Net/NetProtocolGeneric.h"
#include "Ports/Party.h"

// The arena: opponents, battles, records, rankings and rewards.

struct GetArenaStatusResult : DefaultResult {
    // May be null; the manager's status is then left alone.
    std::shared_ptr<ArenaStatus> status;
    FIELDS_ON(GetArenaStatusResult, DefaultResult, status)
};

// Shares its result type with the renewal below, so both replies are taken over in the same way.
struct NetGetArenaStatus : NetProtocolGeneric<GetStatusParam, GetArenaStatusResult> {
    NetGetArenaStatus() : NetProtocolGeneric(RestUri2::GetArenaStatus) {}
    void HandleResult() override;
    void DoRequestOffline() override;
};

// Asks for other opponents.
struct NetGetArenaStatusReNew : NetProtocolGeneric<DefaultParam, GetArenaStatusResult> {
    NetGetArenaStatusReNew() : NetProtocolGeneric(RestUri2::RenewArenaStatus) {}
    void HandleResult() override;
    void DoRequestOffline() override;
};

// ---- Battles ----

struct EnterArenaParam : DefaultParam {
    // Looked up offline only if enemyUid is 0; otherwise the uid decides and the name is not
    // compared.
    std::string enemy;
    int64_t enemyUid = 0;          // 0: only the name is known
    // Copied from Party::charNos in its order.
    std::vector<int64_t> party;    // by slot
    int64_t leaderNo = 0, guardianNo = 0;
    bool noCheckRank = false;    // fight him although his rank has changed
    bool noCheckRequire = false;
    FIELDS_ON(EnterArenaParam, DefaultParam, enemy, enemyUid, party, leaderNo, guardianNo, noCheckRank, noCheckRequire)
};

// A null enemy comes with no battle to start, so check it before use.
struct EnterArenaResult : DefaultResult {
    int enemyRank = 0;
    std::shared_ptr<ArenaBattlePlayer> enemy;    // none: his rank has changed, and there is no battle
    FIELDS_ON(EnterArenaResult, DefaultResult, enemyRank, enemy)
};

struct NetEnterArenaBattle : NetProtocolGeneric<EnterArenaParam, EnterArenaResult> {
    // Takes the name by value and moves it into the request; the party is copied, so the caller
    // may change his own afterwards.
    NetEnterArenaBattle(int64_t enemyUid, std::string enemy, const Party& party, bool noCheckRank, bool noCheckRequire = false);
    void DoRequestOffline() override;
};

struct ExitArenaParam : DefaultParam {
    // Tells the outcome only; offline, the opponent is the one remembered since the battle was
    // entered.
    bool win = false;
    FIELDS_ON(ExitArenaParam, DefaultParam, win)
};

struct ExitArenaResult : DefaultResult {
    // Offline, a win from rank 14 over rank 10 gives myRank {14, 10} and enemyRank {10, 11}. After
    // a defeat both values of each pair are equal.
    std::vector<int> myRank, enemyRank;    // before and after
    bool noChangeRank = false;
    FIELDS_ON(ExitArenaResult, DefaultResult, myRank, enemyRank, noChangeRank)
};

struct NetEndArenaBattle : NetProtocolGeneric<ExitArenaParam, ExitArenaResult> {
    NetEndArenaBattle(bool win, std::shared_ptr<SvCombatLog> combatLog) : NetProtocolGeneric(RestUri2::ExitArena)
    {
        param.win = win;
        // combatLog belongs to the base record DefaultParam, which is why ExitArenaParam does not
        // list it.
        param.combatLog = std::move(combatLog);
    }
    void HandleResult() override;
    void DoRequestOffline() override;
};

// ---- Records and rankings ----

struct GetArenaLogParam : DefaultParam {
    int64_t lastId = 0;    // that the client has; 0: all
    FIELDS_ON(GetArenaLogParam, DefaultParam, lastId)
};

// Without an argument it asks for all records.
struct NetGetArenaLog : NetProtocolGeneric<GetArenaLogParam, GetArenaLogResult> {
    explicit NetGetArenaLog(int64_t lastId = 0) : NetProtocolGeneric(RestUri2::GetArenaLog) { param.lastId = lastId; }
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct GetArenaRankingParam : DefaultParam {
    int before = 0;
    FIELDS_ON(GetArenaRankingParam, DefaultParam, before)
};

struct NetGetArenaRanking : NetProtocolGeneric<GetArenaRankingParam, GetArenaRankingResult> {
    explicit NetGetArenaRanking(int before = 0) : NetProtocolGeneric(RestUri2::GetArenaRanking) { param.before = before; }
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct GetPowerRankingResult : DefaultResult {
    // Offline ranks count from 0, so 0 is the strongest; -1 stands until a reply has set it.
    int myRank = -1, dayNo = 0;
    std::vector<ArenaEnemy> ranking;
    FIELDS_ON(GetPowerRankingResult, DefaultResult, myRank, dayNo, ranking)
};

// Offline, the order follows the summed power of the heroes in the party.
struct NetGetPowerRanking : NetProtocolGeneric<DefaultParam, GetPowerRankingResult> {
    NetGetPowerRanking() : NetProtocolGeneric(RestUri2::GetPowerRanking) {}
    void DoRequestOffline() override;
};

// A flat row for the list, without the party that an ArenaEnemy carries. It has no base record,
// hence FIELDS and not FIELDS_ON.
struct TotalPowerRankingData {
    int rank = 0;
    std::string name;
    int64_t uid = 0;
    int portrait = 0, badge = 0;
    std::string guildName;
    // Offline, power holds the total that the list is sorted by, not that of the party.
    int lv = 0, power = 0, nobility = 0;
    FIELDS(TotalPowerRankingData, rank, name, uid, portrait, badge, guildName, lv, power, nobility)
};

struct GetTotalPowerRankingResult : DefaultResult {
    int myRank = -1, dayNo = 0;
    std::vector<TotalPowerRankingData> rankings;
    FIELDS_ON(GetTotalPowerRankingResult, DefaultResult, myRank, dayNo, rankings)
};

// Offline, the player's own total covers all his heroes, and that of others is estimated from
// party and level.
struct NetGetTotalPowerRanking : NetProtocolGeneric<DefaultParam, GetTotalPowerRankingResult> {
    NetGetTotalPowerRanking() : NetProtocolGeneric(RestUri2::GetTotalPowerRanking) {}
    void DoRequestOffline() override;
};

// ---- Another player ----

struct GetArenaPlayerParam : DefaultParam {
    int64_t uid = 0;
    int partyType = 0;    // a CharacterPartyType
    FIELDS_ON(GetArenaPlayerParam, DefaultParam, uid, partyType)
};

struct GetArenaPlayerResult : DefaultResult {
    // A shared pointer, so a reply can leave it null.
    std::shared_ptr<ArenaBattlePlayer> player;
    FIELDS_ON(GetArenaPlayerResult, DefaultResult, player)
};

// As he would stand in battle.
struct NetGetArenaPlayer : NetProtocolGeneric<GetArenaPlayerParam, GetArenaPlayerResult> {
    // The party type chooses which of the player's parties is shown; the detail command below
    // sends the same two values.
    NetGetArenaPlayer(int64_t uid, int partyType) : NetProtocolGeneric(RestUri2::GetArenaPlayer)
    {
        param.uid = uid;
        param.partyType = partyType;
    }
    void DoRequestOffline() override;
};

struct GetArenaPlayerDetailResult : DefaultResult {
    // An ArenaEnemy, as in the lists, where NetGetArenaPlayer brings an ArenaBattlePlayer.
    std::shared_ptr<ArenaEnemy> player;
    FIELDS_ON(GetArenaPlayerDetailResult, DefaultResult, player)
};

// As lists show him.
struct NetGetArenaPlayerDetail : NetProtocolGeneric<GetArenaPlayerParam, GetArenaPlayerDetailResult> {
    NetGetArenaPlayerDetail(int64_t uid, int partyType) : NetProtocolGeneric(RestUri2::GetArenaPlayerDetail)
    {
        param.uid = uid;
        param.partyType = partyType;
    }
    void DoRequestOffline() override;
};

// ---- Rewards ----

struct NetCompleteArenaDailyQuest : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    // Takes sheet ids, several at once if wanted; the constructor adds the arena's day number.
    explicit NetCompleteArenaDailyQuest(std::vector<int> questId);
    void DoRequestOffline() override;
};

struct NetCompleteArenaAchievement : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    // Sends the same record as the daily quests, day number included, though to another address.
    explicit NetCompleteArenaAchievement(std::vector<int> missionId);
    void DoRequestOffline() override;
};
