/*
 * Pairs the parameters of the guild war requests with their replies and gives both to a command
 * type. Commands derived from GuildwarCommand pass on the guildwarChange of their reply in
 * HandleResult; those derived straight from NetProtocolGeneric do not get this step, even where
 * their result has such a field. DoRequestOffline fills the same result from the same param
 * without a server. A field added to a param or result has to be named in its FIELDS_ON list too,
 * as the others are.
 */
#pragma once
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/CompleteQuest.h"
#include "Entity/GuildwarChange.h"
#include "Net/NetProtocolGeneric.h"

// What the player does in the guild war. Most replies bring a change of the war; the command hands it to the war's manager.

struct GuildwarChangeResult : DefaultResult {
    // Null when the reply changes nothing in the war; TakeGuildwarChange checks for it.
    std::shared_ptr<GuildwarStatusChange> guildwarChange;
    FIELDS_ON(GuildwarChangeResult, DefaultResult, guildwarChange)
};

// Kept out of the template so that this header needs no include of the war manager's port.
void TakeGuildwarChange(GuildwarStatusChange* change);

// ResultT needs a guildwarChange held by a smart pointer, but need not derive from
// GuildwarChangeResult: GwarCompleteDeplomacyQuestResult brings a field of its own.
template<class ParamT, class ResultT = GuildwarChangeResult> struct GuildwarCommand : NetProtocolGeneric<ParamT, ResultT> {
    void HandleResult() override { TakeGuildwarChange(this->result.guildwarChange.get()); }

protected:
    using NetProtocolGeneric<ParamT, ResultT>::NetProtocolGeneric;
};

// ---- The map ----

struct GuildwarMoveParam : DefaultParam {
    int x = 0, y = 0;
    int useEnergy = 0;    // supplies
    FIELDS_ON(GuildwarMoveParam, DefaultParam, x, y, useEnergy)
};

struct NetGuildwarMove : GuildwarCommand<GuildwarMoveParam> {
    NetGuildwarMove(int finalTileX, int finalTileY, int useEnergy, bool returnToBase, bool moveToPotal);
    void HandleResult() override;
    void DoRequestOffline() override;

private:
    bool _isWalk;    // the player's figure goes there step by step
};

struct GetGWarOperationParam : DefaultParam {
    int x = 0, y = 0;
    FIELDS_ON(GetGWarOperationParam, DefaultParam, x, y)
};

// Marks the tile that the guild shall attack next.
struct NetGwarOperation : NetProtocolGeneric<GetGWarOperationParam, DefaultResult> {
    NetGwarOperation(int tileX, int tileY) : NetProtocolGeneric(RestUri2::GetGWarOperation)
    {
        param.x = tileX;
        param.y = tileY;
    }
    void HandleResult() override;
};

// The player leaves the map.
struct NetExitGuildwar : NetProtocolGeneric<DefaultParam, DefaultResult> {
    NetExitGuildwar();
    void HandleResult() override;
};

// ---- Battles for a spot ----

struct EnterGuildwarSpotBattleParam : DefaultParam {
    bool isAttackMode = false;
    int x = 0, y = 0;
    int occupationCount = 0;    // as the client knows it
    std::vector<int64_t> battleCharUIds;
    bool isDisconnectedPath = false;    // the player's own spot is cut off from his base
    std::vector<int64_t> rentCharNos;
    FIELDS_ON(EnterGuildwarSpotBattleParam, DefaultParam, isAttackMode, x, y, occupationCount, battleCharUIds, isDisconnectedPath,
        rentCharNos)
};

struct EnterGuildwarSpotBattleResult : DefaultResult {
    std::vector<std::shared_ptr<ArenaBattlePlayer>> enemies;    // one for each round
    std::vector<int> myWakeups, enemyWakeups;
    std::string randomUserName;
    int x = 0, y = 0;
    // NetEnterGuildwarSpotBattle is no GuildwarCommand, so this does not reach the manager through
    // TakeGuildwarChange. The offline answer leaves it null.
    std::shared_ptr<GuildwarStatusChange> guildwarChange;
    std::vector<int> roundStates;    // which forms of technologies were drawn
    FIELDS_ON(EnterGuildwarSpotBattleResult, DefaultResult, enemies, myWakeups, enemyWakeups, randomUserName, x, y,
        guildwarChange, roundStates)
};

struct NetEnterGuildwarSpotBattle : NetProtocolGeneric<EnterGuildwarSpotBattleParam, EnterGuildwarSpotBattleResult> {
    NetEnterGuildwarSpotBattle(
        int col, int row, bool isAttackMode, int occuCnt, bool isDisconnectedPath, std::vector<int64_t> rentCharNos);
    void DoRequestOffline() override;
};

struct PlayingGuildwarSpotBattleParam : DefaultParam {
    // Tells which occupation of the spot the damage was meant for. The offline answer drops the
    // damage when the spot's own count differs.
    int occupationCount = 0;
    int x = 0, y = 0, lastMyPosX = 0, lastMyPosY = 0;
    // Holds new damage only: the offline answer subtracts each entry, so a running total would be
    // counted again with every report.
    std::vector<int64_t> damages;
    FIELDS_ON(PlayingGuildwarSpotBattleParam, DefaultParam, occupationCount, x, y, lastMyPosX, lastMyPosY, damages)
};

struct GuildwarSpotBattleResult : GuildwarChangeResult {
    int x = 0, y = 0;
    FIELDS_ON(GuildwarSpotBattleResult, GuildwarChangeResult, x, y)
};

// Tells during the battle what damage came since the last time.
struct NetPlayingGwarSpotBattle : NetProtocolGeneric<PlayingGuildwarSpotBattleParam, GuildwarSpotBattleResult> {
    NetPlayingGwarSpotBattle(int occupationCount, int x, int y, int lastMyPosX, int lastMyPosY, std::vector<int64_t> damages);
    void DoRequestOffline() override;
};

// Built on the running report so that the exit can carry the damage dealt since the last one;
// offline, Strike takes both through the common base.
struct ExitGuildwarSpotBattleParam : PlayingGuildwarSpotBattleParam {
    bool isAttackMode = true;
    bool isWin = false;
    bool isDisconnectedPath = false;
    std::vector<int64_t> battleCharUIds;
    FIELDS_ON(
        ExitGuildwarSpotBattleParam, PlayingGuildwarSpotBattleParam, isAttackMode, isWin, isDisconnectedPath, battleCharUIds)
};

struct ExitGuildwarSpotBattleResult : GuildwarSpotBattleResult {
    int clearGrade = 0;
    std::vector<Reward> rewards;
    int rewardGWarCoin = 0;
    FIELDS_ON(ExitGuildwarSpotBattleResult, GuildwarSpotBattleResult, clearGrade, rewards, rewardGWarCoin)
};

struct NetExitGuildwarSpotBattle : GuildwarCommand<ExitGuildwarSpotBattleParam, ExitGuildwarSpotBattleResult> {
    NetExitGuildwarSpotBattle(int attackTileX, int attackTileY, int currPosX, int currPosY, int occuCnt,
        std::vector<int64_t> battleCharNos, std::vector<int64_t> battleDmgs, bool isWin, bool isDisconnectedPath,
        std::shared_ptr<SvCombatLog> combatLog);
    void HandleResult() override;
    void DoRequestOffline() override;
    NetErrorResult OnNetError(const NetError& error) override;
};

// ---- Weapons, technologies and heroes on spots ----

struct GuildwarInstallWeaponParam : DefaultParam {
    int techId = 0;
    int occupationCount = 0;
    int x = 0, y = 0;
    FIELDS_ON(GuildwarInstallWeaponParam, DefaultParam, techId, occupationCount, x, y)
};

// Uses a tech on a spot. Offline it costs mana, has to wait between uses and adds to the team's
// buff there. NetInstallGwarWeapon, despite its name, is a different request, which sets up an
// item.
struct NetGwarInstallWeapon : GuildwarCommand<GuildwarInstallWeaponParam> {
    NetGwarInstallWeapon(int tileX, int tileY, int techId, int occupationCount);
    void DoRequestOffline() override;
};

struct GuildwarInstallSiegeParam : DefaultParam {
    int occupationCount = 0;
    int x = 0, y = 0;
    int siegeSheetId = 0;
    FIELDS_ON(GuildwarInstallSiegeParam, DefaultParam, occupationCount, x, y, siegeSheetId)
};

// Sets up an item that the player holds. Offline one piece is used up, and only a higher id than
// the one already standing there is accepted.
struct NetInstallGwarWeapon : GuildwarCommand<GuildwarInstallSiegeParam> {
    NetInstallGwarWeapon(int siegeSheetId, int occupationCount, int x, int y);
    void DoRequestOffline() override;
};

struct GwarTechLearnParam : DefaultParam {
    int addTechId = 0;
    // No command here sets it, so it keeps -1 when a tech is learned.
    int delTechId = -1;
    FIELDS_ON(GwarTechLearnParam, DefaultParam, addTechId, delTechId)
};

struct NetGwarTechLearn : GuildwarCommand<GwarTechLearnParam> {
    NetGwarTechLearn(int techId, bool isForLevelUp);
    void HandleResult() override;
    void DoRequestOffline() override;

private:
    // Not sent. It decides whether a reply without a level counts as level 0, and the offline
    // answer refuses when it does not fit the level the player has.
    bool _isForLevelUp;
};

struct SetNominationGuildwarSpotParam : DefaultParam {
    int x = 0, y = 0;
    int occupationCount = 0;
    // In the offline answer each entry is one place on the spot, and 0 leaves that place empty.
    std::vector<int64_t> charUIds;
    FIELDS_ON(SetNominationGuildwarSpotParam, DefaultParam, x, y, occupationCount, charUIds)
};

// Places heroes on a spot. Whoever sends it hands the change to the war's manager.
struct NetSetNomivationGWarSpot : NetProtocolGeneric<SetNominationGuildwarSpotParam, GuildwarChangeResult> {
    NetSetNomivationGWarSpot(int x, int y, int occupationCount, std::vector<int64_t> charUIds);
    void DoRequestOffline() override;
};

// ---- Diplomacy ----

struct GwarIncFriendlyPnt {
    int64_t guildUId = 0;
    // May be negative. The offline cost goes by the size of the step: +5 for one team and -3 for
    // another cost 8 together.
    int pnt = 0;
    FIELDS(GwarIncFriendlyPnt, guildUId, pnt)
};

struct GwarIncFriendlyPntParam : DefaultParam {
    int otherNationIdx = 0;
    // The offline answer matches entries to teams by position, the first to team 0, and does not
    // read guildUId.
    std::vector<GwarIncFriendlyPnt> incFriendlyPnts;
    FIELDS_ON(GwarIncFriendlyPntParam, DefaultParam, otherNationIdx, incFriendlyPnts)
};

struct NetGwarIncFriendlinessPnt : GuildwarCommand<GwarIncFriendlyPntParam> {
    NetGwarIncFriendlinessPnt(int indexOfInterethic, std::vector<GwarIncFriendlyPnt> incFriendlinessPoints);
    void DoRequestOffline() override;
};

// Has no parameters of its own; offline it adds 30 to the player's friendly points.
struct NetGwarIncMyFriendlyPoint : GuildwarCommand<DefaultParam> {
    NetGwarIncMyFriendlyPoint() : GuildwarCommand(RestUri2::GwarIncMyFriendlyPnt) {}
    void DoRequestOffline() override;
};

struct GwarCompleteDeplomacyQuestParam : CompleteQuestParam {
    std::vector<int> otherNationIdx;    // of each quest
    FIELDS_ON(GwarCompleteDeplomacyQuestParam, CompleteQuestParam, otherNationIdx)
};

// Derives from the quest reply, so it declares again the field that GuildwarCommand looks for by
// name.
struct GwarCompleteDeplomacyQuestResult : CompleteQuestResult {
    std::shared_ptr<GuildwarStatusChange> guildwarChange;
    FIELDS_ON(GwarCompleteDeplomacyQuestResult, CompleteQuestResult, guildwarChange)
};

struct NetGwarCompleteDiplomacyQuest : GuildwarCommand<GwarCompleteDeplomacyQuestParam, GwarCompleteDeplomacyQuestResult> {
    NetGwarCompleteDiplomacyQuest(std::vector<int> indexOfInterethic, std::vector<int> questIds, bool getAll);
    void DoRequestOffline() override;
};

// ---- Rewards ----

struct GetGWarRewardResult : DefaultResult {
    // Stays empty in the offline answer, which leaves the reward to OfflineSeason::SendReward.
    std::vector<Reward> rankingRewards;
    FIELDS_ON(GetGWarRewardResult, DefaultResult, rankingRewards)
};

struct NetGuildwarSeasonReward : NetProtocolGeneric<DefaultParam, GetGWarRewardResult> {
    NetGuildwarSeasonReward() : NetProtocolGeneric(RestUri2::GetGuildwarReward) {}
    void DoRequestOffline() override;
    NetErrorResult OnNetError(const NetError& error) override;
};

// The general quest reply has no field for a change of the war, hence no GuildwarCommand.
struct NetCompleteGWarDailyQuest : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    explicit NetCompleteGWarDailyQuest(std::vector<int> questId);
    void DoRequestOffline() override;
};
