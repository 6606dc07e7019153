/*
 * Builds the requests of the guild war, passes the changes they bring to the war manager, and
 * makes up such changes when there is no server. Constructors copy their arguments into param,
 * DoRequestOffline reads the manager's present state and writes a change into result, and
 * GuildwarCommand::HandleResult gives that change to OnRecvGuildwarChange. An override that
 * adjusts the result must do so before it calls that base method, or the manager gets the change
 * without the adjustment. Costs are taken off the amounts that MakePlayerChange has read.
 */
#include "Net/Protocol/GuildwarActionCommands.h"

#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Protocol/GuildwarCommands.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// An answer without a change leaves the war as it is. The this-> is required because result comes
// from a base that depends on the template parameters.
template<class ParamT, class ResultT> void GuildwarCommand<ParamT, ResultT>::HandleResult()
{
    if (this->result.guildwarChange)
        War().OnRecvGuildwarChange(*this->result.guildwarChange, false);
}

// What the player has by now, so that a new time of his team's resources takes nothing from him.
static std::shared_ptr<GuildwarPlayerDataChange> MakePlayerChange()
{
    // All three amounts are set in every case, and callers rely on that when they subtract a cost
    // from one of them. The sequence number is copied without counting it up.
    const auto change = std::make_shared<GuildwarPlayerDataChange>();
    change->teamIdx = War().GetMyTeamIdx();
    change->lastSupply = FloatChange{War().GetMyResourcePnt(GwarResType::Supply).pnt};
    change->lastMana = FloatChange{War().GetMyResourcePnt(GwarResType::Mana).pnt};
    change->lastTechPnt = FloatChange{War().GetMyResourcePnt(GwarResType::TechPnt).pnt};
    if (const auto player = War().GetPlayerData())
        change->seqNo = player->seqNo;
    return change;
}

static std::vector<GuildwarTeamDataChange> MakeTeamChange()
{
    const auto team = War().GetMyTeamData();
    if (!team || !team->resource)
        return {};
    // Writes the new time into the very resource object that the change then carries. Callers
    // therefore run MakePlayerChange first, so that the player's amounts are read before the time
    // moves. Without a team or its resources the list is empty and no time changes.
    team->resource->lastUpdateTime_Resource = ClockManager::serverTime();
    return {{.teamIdx = War().GetMyTeamIdx(), .resource = team->resource}};
}

// ---- The map ----

NetGuildwarMove::NetGuildwarMove(int finalTileX, int finalTileY, int useEnergy, bool returnToBase, bool moveToPotal)
    : GuildwarCommand(RestUri2::GuildwarMove),
      _isWalk(!returnToBase && !moveToPotal)
{
    // returnToBase and moveToPotal are not sent. They only settle _isWalk, which HandleResult
    // needs once the answer is there.
    param.x = finalTileX;
    param.y = finalTileY;
    param.useEnergy = useEnergy;
}

void NetGuildwarMove::HandleResult()
{
    // Has to be marked before the base method hands the change to the manager. An answer may also
    // come without player data, and then there is nothing to mark.
    if (result.guildwarChange && result.guildwarChange->playerData)
        result.guildwarChange->playerData->changePosByMove = _isWalk;
    GuildwarCommand::HandleResult();
}

void NetGuildwarMove::DoRequestOffline()
{
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    // The local pointer and the result share one object, so what is written through player below
    // ends up in the result.
    const auto player = result.guildwarChange->playerData = MakePlayerChange();
    // Supply stops at 0: 12.5 less 3 leaves 9.5, while 12.5 less 20 leaves 0.
    player->lastSupply->now = std::max(0.f, player->lastSupply->now - float(param.useEnergy));
    player->x = IntChange{param.x};
    player->y = IntChange{param.y};
    result.guildwarChange->teamDataArray = MakeTeamChange();
}

void NetGwarOperation::HandleResult()
{
    // Only the offline test goes on from here. It turns the tile of the request into an operation
    // and gives it to the manager directly, in a change of its own.
    if (!FrontInfo::_offlineTest())
        return;
    GuildwarStatusChange change;
    change.operation = std::make_shared<GuildwarOperationStatus>(GuildwarOperationStatus{param.x, param.y});
    War().OnRecvGuildwarChange(change, false);
}

NetExitGuildwar::NetExitGuildwar() : NetProtocolGeneric(RestUri2::ExitGuildWar)
{
    QvDebug::Log("<color=green>Send NetExitGuildwar.</color>");
}

void NetExitGuildwar::HandleResult() { IMainFrame::Get().SetGuildwarNotiConnected(false); }

// ---- Battles for a spot ----

NetEnterGuildwarSpotBattle::NetEnterGuildwarSpotBattle(
    int col, int row, bool isAttackMode, int occuCnt, bool isDisconnectedPath, std::vector<int64_t> rentCharNos)
    : NetProtocolGeneric(RestUri2::EnterGuildwarSpotBattle)
{
    param.x = col;
    param.y = row;
    param.isAttackMode = isAttackMode;
    param.occupationCount = occuCnt;
    param.isDisconnectedPath = isDisconnectedPath;
    param.rentCharNos = std::move(rentCharNos);
}

void NetEnterGuildwarSpotBattle::DoRequestOffline()
{
    const auto enemy = std::make_shared<ArenaBattlePlayer>();
    for (int i = 0; i < 4; i++) {
        const auto hero = std::make_shared<Character>();
        hero->charNo = -1;
        hero->charId = 110011;
        hero->skillLvs.assign(6, 0);
        enemy->AddCharacter(hero);
    }
    result.enemies = {enemy};
}

NetPlayingGwarSpotBattle::NetPlayingGwarSpotBattle(
    int occupationCount, int x, int y, int lastMyPosX, int lastMyPosY, std::vector<int64_t> damages)
    : NetProtocolGeneric(RestUri2::PlayingGuildwarBattle)
{
    param.occupationCount = occupationCount;
    param.x = x;
    param.y = y;
    param.lastMyPosX = lastMyPosX;
    param.lastMyPosY = lastMyPosY;
    param.damages = std::move(damages);
    // Asks for no waiting cursor; the other constructors here leave that setting alone.
    _showWaitingCursor = false;
}

NetExitGuildwarSpotBattle::NetExitGuildwarSpotBattle(int attackTileX, int attackTileY, int currPosX, int currPosY, int occuCnt,
    std::vector<int64_t> battleCharNos, std::vector<int64_t> battleDmgs, bool isWin, bool isDisconnectedPath,
    std::shared_ptr<SvCombatLog> combatLog)
    : GuildwarCommand(RestUri2::ExitGuildwarSpotBattle)
{
    param.x = attackTileX;
    param.y = attackTileY;
    param.lastMyPosX = currPosX;
    param.lastMyPosY = currPosY;
    param.occupationCount = occuCnt;
    param.battleCharUIds = std::move(battleCharNos);
    param.damages = std::move(battleDmgs);
    param.isWin = isWin;
    param.isDisconnectedPath = isDisconnectedPath;
    param.combatLog = std::move(combatLog);
}

void NetExitGuildwarSpotBattle::HandleResult()
{
    // The tile is copied from the request, so whoever reads the result later knows which spot the
    // fight was for. The base method itself looks only at guildwarChange.
    result.x = param.x;
    result.y = param.y;
    GuildwarCommand::HandleResult();
}

void NetExitGuildwarSpotBattle::DoRequestOffline()
{
    // The manager works out the change itself from the tile and the outcome. Should it return
    // none, HandleResult passes nothing on.
    result.guildwarChange = War().OnExitBattleForOffline(param.x, param.y, param.isWin);
}

// Somebody else decided the fight for the spot. Its scene tells the player and leads him to the map.
NetErrorResult NetExitGuildwarSpotBattle::OnNetError(const NetError& error)
{
    // Just this one code is dealt with here; None leaves all others to the caller.
    if (error.code != ErrorCode::ERROR_GWAR_SYNC_PROBLEM)
        return NetErrorResult::None;
    INetScreens::Get().OnGuildwarSyncProblem();
    return NetErrorResult::Discard;
}

// ---- Weapons, technologies and heroes on spots ----

NetGwarInstallWeapon::NetGwarInstallWeapon(int tileX, int tileY, int techId, int occupationCount)
    : GuildwarCommand(RestUri2::GwarInstallWeapon)
{
    param.x = tileX;
    param.y = tileY;
    param.techId = techId;
    param.occupationCount = occupationCount;
}

void NetGwarInstallWeapon::DoRequestOffline()
{
    // Created before the checks below, so without a spot or player data the result holds an empty
    // change rather than none.
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    const auto spot = War().GetSpotData(param.x, param.y);
    const auto player = War().GetPlayerData();
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(param.techId);
    // A level below 0 is raised to 0, because the level selects both the mana needed and the
    // strength of the effect.
    const int level = std::max(0, War().GetTechLv(param.techId)), team = War().GetMyTeamIdx();
    if (!spot || !player)
        return;

    const auto change = result.guildwarChange->playerData = MakePlayerChange();
    // A negative need counts as 0, and mana does not fall below 0: 50 less 30 leaves 20, 20 less
    // 30 leaves 0.
    change->lastMana->now = std::max(0.f, change->lastMana->now - float(std::max(0, tech.GetManaReq(level))));
    // The whole list of times goes along, so the other weapons keep theirs; only the entry of this
    // technology is set to now. An index beyond the list is passed over.
    change->lastWeaponTime = player->lastWeaponTime;
    if (tech.idx() < int(change->lastWeaponTime->size()))
        (*change->lastWeaponTime)[tech.idx()] = ClockManager::serverTime();
    result.guildwarChange->teamDataArray = MakeTeamChange();

    // A weapon adds to what the team has there; the others' stay.
    std::vector<GuildwarSpotBuff> buffs = spot->buffs;
    auto mine = std::ranges::find_if(
        buffs, [&](const GuildwarSpotBuff& buff) { return buff.teamIdx == team && buff.techId == param.techId; });
    // Inserting may move the vector's contents and makes the old iterator invalid, so the one that
    // insert returns takes its place.
    if (mine == buffs.end())
        mine = buffs.insert(mine, {.teamIdx = team, .techId = param.techId});
    // Installing again adds up: a buff of 10 becomes 20 with another 10. The complete list is then
    // sent, including the entries of other teams and technologies.
    mine->buffVal += tech.GetBuffVal(level);
    mine->lastTime = ClockManager::serverTime();
    result.guildwarChange->spotDataArray = {
        {.x = param.x, .y = param.y, .occupationCount = spot->occupationCount, .buffs = buffs, .seqNo = spot->seqNo}};
}

NetInstallGwarWeapon::NetInstallGwarWeapon(int siegeSheetId, int occupationCount, int x, int y)
    : GuildwarCommand(RestUri2::GwarInstallSiege)
{
    param.siegeSheetId = siegeSheetId;
    param.occupationCount = occupationCount;
    param.x = x;
    param.y = y;
}

void NetInstallGwarWeapon::DoRequestOffline()
{
    constexpr int firstWall = 802000;
    const auto spot = War().GetSpotData(param.x, param.y);
    const auto held = IItemManager::Get().FindStackItem(param.siegeSheetId);
    // Without the spot or the item nothing is used up, and guildwarChange stays unset, so the
    // manager hears nothing.
    if (!spot || !held)
        return;
    // One piece leaves the stack as the price of the installation.
    UnifiedChangedUtil::RemoveItem(*result.changed, held->itemNo, 1);
    GuildwarSpotDataChange change{.x = param.x, .y = param.y, .occupationCount = spot->occupationCount, .seqNo = spot->seqNo};
    // The sheet id decides the side: 802001 goes to the defence, 802000 and anything lower to the
    // attack.
    if (param.siegeSheetId > firstWall)
        change.defenseSiegeId = IntChange{param.siegeSheetId};
    else {
        // The list has one place for each team, and only the own one is filled. With three teams
        // and the own index 1, the first and last places stay at their default. An index outside
        // the list, a negative one included, fills none.
        change.attackSiegeIds.emplace(spot->attackSiegeIds.size());
        if (const auto team = size_t(War().GetMyTeamIdx()); team < change.attackSiegeIds->size())
            (*change.attackSiegeIds)[team] = IntChange{param.siegeSheetId};
    }
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    result.guildwarChange->spotDataArray = {change};
}

NetGwarTechLearn::NetGwarTechLearn(int techId, bool isForLevelUp)
    : GuildwarCommand(RestUri2::GwarTechLearn),
      _isForLevelUp(isForLevelUp)
{
    param.addTechId = techId;
}

void NetGwarTechLearn::HandleResult()
{
    // A newly learned technology may come back without a level. It then gets level 0, before the
    // manager receives the change. A level that the answer does bring is kept, and a level-up is
    // not touched.
    const auto player = result.guildwarChange ? result.guildwarChange->playerData : nullptr;
    if (player && !_isForLevelUp && !player->techLevel)
        player->techLevel = GwarTechLevelChange{param.addTechId, 0};
    GuildwarCommand::HandleResult();
}

void NetGwarTechLearn::DoRequestOffline()
{
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(param.addTechId);
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    const auto player = result.guildwarChange->playerData = MakePlayerChange();
    // Levels count from 0, so the highest is maxTechLv1B - 1. With a maximum of 5, level 2 goes to
    // 3, and level 4 stays at 4. Learning anew gives level 0.
    const int level = _isForLevelUp ? std::min(tech.maxTechLv1B - 1, War().GetTechLv(tech.id) + 1) : 0;
    // Only a new technology is added to the player's; a level-up changes just the level.
    if (!_isForLevelUp)
        player->addTechId = IntChange{tech.id};
    player->techLevel = GwarTechLevelChange{tech.id, level};
    // The price is that of the level reached: going from 1 to 2 costs reqTechPnts[2]. A level
    // beyond the price list costs nothing, and the points stop at 0.
    if (level < int(tech.reqTechPnts.size()))
        player->lastTechPnt->now = std::max(0.f, player->lastTechPnt->now - float(tech.reqTechPnts[level]));
    result.guildwarChange->teamDataArray = MakeTeamChange();
}

NetSetNomivationGWarSpot::NetSetNomivationGWarSpot(int x, int y, int occupationCount, std::vector<int64_t> charUIds)
    : NetProtocolGeneric(RestUri2::SetNominationGuildwarSpot)
{
    param.x = x;
    param.y = y;
    param.occupationCount = occupationCount;
    param.charUIds = std::move(charUIds);
}

void NetSetNomivationGWarSpot::DoRequestOffline()
{
    const auto spot = War().GetSpotData(param.x, param.y);
    if (!spot)
        return;
    GuildwarSpotDataChange change{.x = param.x, .y = param.y, .occupationCount = spot->occupationCount, .seqNo = spot->seqNo};
    auto& heroes = change.nominatedChars.emplace();
    for (int64_t charNo : param.charUIds) {
        // A hero number of 0 or one that is not found still takes up a place, as an empty entry.
        // The order of the request is thus kept: for 5, 0, 7 the list has three entries, with the
        // middle one empty.
        const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
        heroes.push_back(
            hero ? GuildwarSpotPlayerCharacter{charNo, hero->charId, hero->lv, hero->grade} : GuildwarSpotPlayerCharacter{});
    }
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    result.guildwarChange->spotDataArray = {change};
}

// ---- Diplomacy ----

// A change of one nation. What the others think stays.
static std::shared_ptr<GuildwarStatusChange> MakeDiplomacyChange()
{
    const auto change = std::make_shared<GuildwarStatusChange>();
    const auto status = War().GetGuildwarStatus();
    change->playerData = MakePlayerChange();
    // One default entry for each nation, so that a caller can fill just the one it means by index.
    // Without a war status the list is empty, which is why callers compare the index with its size
    // before they write.
    change->deplomacies.emplace(status ? status->deplomacies.size() : 0);
    return change;
}

// Expects playerData to be set, as MakeDiplomacyChange does. Without known player data the points
// start from 0. A negative cost is a gain.
static void PayFriendlyPnt(GuildwarStatusChange& change, int cost)
{
    const auto player = War().GetPlayerData();
    change.playerData->friendlyPnt = IntChange{(player ? player->friendlyPnt : 0) - cost};
}

NetGwarIncFriendlinessPnt::NetGwarIncFriendlinessPnt(int indexOfInterethic, std::vector<GwarIncFriendlyPnt> incFriendlinessPoints)
    : GuildwarCommand(RestUri2::GwarIncFriendlyPnt)
{
    param.otherNationIdx = indexOfInterethic;
    param.incFriendlyPnts = std::move(incFriendlinessPoints);
}

void NetGwarIncFriendlinessPnt::DoRequestOffline()
{
    result.guildwarChange = MakeDiplomacyChange();
    // A negative index turns into a huge number here and fails the check below.
    const size_t nation = size_t(param.otherNationIdx);
    if (nation >= result.guildwarChange->deplomacies->size())
        return;
    // The status must exist at this point: the check above passes only if the list has entries,
    // and its size came from that status.
    std::vector<int> points = War().GetGuildwarStatus()->deplomacies[nation].friendlyPnts;
    int cost = 0;
    // Raising and lowering both cost. Points of 10, 20, 30 with changes of 5 and -3 become 15, 17,
    // 30 for a price of 5 + 3 = 8. Teams beyond the shorter list keep their points.
    for (size_t team = 0; team < std::min(points.size(), param.incFriendlyPnts.size()); team++) {
        points[team] += param.incFriendlyPnts[team].pnt;
        cost += std::abs(param.incFriendlyPnts[team].pnt);
    }
    (*result.guildwarChange->deplomacies)[nation].friendlyPnts = points;
    PayFriendlyPnt(*result.guildwarChange, cost);
}

void NetGwarIncMyFriendlyPoint::DoRequestOffline()
{
    constexpr int gift = 30;
    result.guildwarChange = MakeDiplomacyChange();
    // The minus makes the payment a gift: 100 points become 100 - (-30) = 130.
    PayFriendlyPnt(*result.guildwarChange, -gift);
}

NetGwarCompleteDiplomacyQuest::NetGwarCompleteDiplomacyQuest(
    std::vector<int> indexOfInterethic, std::vector<int> questIds, bool getAll)
    : GuildwarCommand(RestUri2::GwarCompleteDeplomacyQuest)
{
    param.otherNationIdx = std::move(indexOfInterethic);
    param.sheetId = std::move(questIds);
    param.getAll = getAll;
}

void NetGwarCompleteDiplomacyQuest::DoRequestOffline()
{
    result.guildwarChange = MakeDiplomacyChange();
    auto& nations = *result.guildwarChange->deplomacies;
    // Quest and nation belong together by position, so the shorter list sets the end. A pair with
    // an unknown nation brings neither a finished quest nor a reward.
    for (size_t i = 0; i < std::min(param.sheetId.size(), param.otherNationIdx.size()); i++)
        if (const size_t nation = size_t(param.otherNationIdx[i]); nation < nations.size()) {
            nations[nation].quests.push_back({.sheetId = param.sheetId[i], .state = IntChange{QuestState::DONE}});
            // The rewards are created against result.changed, and those of all quests are gathered
            // in basicRewards.
            for (const Reward& reward : UnifiedChangedUtil::CreateRewards(
                     *result.changed, GwarDiplomacyQuestDB::Get().GetDef(param.sheetId[i]).rewards()))
                result.basicRewards.push_back(reward);
        }
}

// ---- Rewards ----

NetErrorResult NetGuildwarSeasonReward::OnNetError(const NetError& error)
{
    // Pairs an error code with the key of its text. A code listed here shows its message and is
    // discarded; one that is not listed returns None. A further case needs only another row.
    static constexpr std::pair<int, std::string_view> reasons[] = {
        {ErrorCode::ERROR_GWAR_LESS_THAN_MIN_BATTLE_CNT, "레이드_참여횟수_부족"},
        {ErrorCode::ERROR_GWAR_ALREADY_GET_REWARD, "이미_보상_받음"}};
    for (const auto& [code, text] : reasons)
        if (code == error.code) {
            INetScreens::Get().ShowSystemMsgBox({.title = Tr("서버_에러"), .text = Tr(text)});
            return NetErrorResult::Discard;
        }
    return NetErrorResult::None;
}

NetCompleteGWarDailyQuest::NetCompleteGWarDailyQuest(std::vector<int> questId)
    : NetProtocolGeneric(RestUri2::CompleteGWarDailyQuest)
{
    param.sheetId = std::move(questId);
    // The day is read from the player's data when the request is built, so the claim keeps that
    // day even if it is sent later.
    param.dayNo = IPlayerManager::Get().GetPlayerData().gwarDailyQuestDayNo;
}
