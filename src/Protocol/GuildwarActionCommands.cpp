/*
 * Fills the parameters of the guild war requests in the constructors and deals with the replies
 * and errors that need more than the default handling. Vectors are moved into param, so a command
 * owns what it sends. The replies of GuildwarCommand types end in TakeGuildwarChange, which passes
 * the change to the war's manager. Overrides that add to a reply do so before they call
 * GuildwarCommand::HandleResult, since afterwards the manager has already received it. The error
 * handlers answer Discard for the codes they have dealt with and None for the rest.
 */
#include "Protocol/GuildwarActionCommands.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/GuildwarCommands.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// Null stands for a reply without a change and is passed over. The pointer is only borrowed; the
// result that holds the change stays its owner.
void TakeGuildwarChange(GuildwarStatusChange* change)
{
    if (change)
        War().OnRecvGuildwarChange(*change, false);
}

// ---- The map ----

NetGuildwarMove::NetGuildwarMove(int finalTileX, int finalTileY, int useEnergy, bool returnToBase, bool moveToPotal)
    : GuildwarCommand(RestUri2::GuildwarMove),
      _isWalk(!returnToBase && !moveToPotal)
{
    // The two flags are not sent. They live on only in _isWalk, which a return to base or a move
    // with moveToPotal makes false.
    param.x = finalTileX;
    param.y = finalTileY;
    param.useEnergy = useEnergy;
}

void NetGuildwarMove::HandleResult()
{
    // The mark has to be on the change before the base class hands it over. A reply without a
    // change or without player data has nothing to mark.
    if (result.guildwarChange && result.guildwarChange->playerData)
        result.guildwarChange->playerData->changePosByMove = _isWalk;
    GuildwarCommand::HandleResult();
}

void NetGwarOperation::HandleResult()
{
    // DefaultResult brings no change of the war, so in the offline test the mark is built here
    // from the tile that was asked for. Otherwise the reply does nothing.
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
    // These reports go out while the fight is running, so they ask for no waiting cursor.
    _showWaitingCursor = false;
}

NetExitGuildwarSpotBattle::NetExitGuildwarSpotBattle(int attackTileX, int attackTileY, int currPosX, int currPosY, int occuCnt,
    std::vector<int64_t> battleCharNos, std::vector<int64_t> battleDmgs, bool isWin, bool isDisconnectedPath,
    std::shared_ptr<SvCombatLog> combatLog)
    : GuildwarCommand(RestUri2::ExitGuildwarSpotBattle)
{
    // isAttackMode is not among the arguments and keeps its default, true.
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
    // Whoever reads the result finds the tile that was attacked, whatever x and y the reply held.
    result.x = param.x;
    result.y = param.y;
    GuildwarCommand::HandleResult();
}

// Somebody else decided the fight for the spot. Its scene tells the player and leads him to the map.
NetErrorResult NetExitGuildwarSpotBattle::OnNetError(const NetError& error)
{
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

NetInstallGwarWeapon::NetInstallGwarWeapon(int siegeSheetId, int occupationCount, int x, int y)
    : GuildwarCommand(RestUri2::GwarInstallSiege)
{
    param.siegeSheetId = siegeSheetId;
    param.occupationCount = occupationCount;
    param.x = x;
    param.y = y;
}

NetGwarTechLearn::NetGwarTechLearn(int techId, bool isForLevelUp)
    : GuildwarCommand(RestUri2::GwarTechLearn),
      _isForLevelUp(isForLevelUp)
{
    param.addTechId = techId;
}

void NetGwarTechLearn::HandleResult()
{
    const auto player = result.guildwarChange ? result.guildwarChange->playerData : nullptr;
    // A newly learned tech whose reply names no level starts at level 0: for addTechId 12 the
    // manager gets {12, 0}. A level from the reply is kept, and a level-up without one is left as
    // it came, since 0 would throw the tech back.
    if (player && !_isForLevelUp && !player->techLevel)
        player->techLevel = GwarTechLevelChange{param.addTechId, 0};
    GuildwarCommand::HandleResult();
}

NetSetNomivationGWarSpot::NetSetNomivationGWarSpot(int x, int y, int occupationCount, std::vector<int64_t> charUIds)
    : NetProtocolGeneric(RestUri2::SetNominationGuildwarSpot)
{
    param.x = x;
    param.y = y;
    param.occupationCount = occupationCount;
    param.charUIds = std::move(charUIds);
}

// ---- Diplomacy ----

NetGwarIncFriendlinessPnt::NetGwarIncFriendlinessPnt(int indexOfInterethic, std::vector<GwarIncFriendlyPnt> incFriendlinessPoints)
    : GuildwarCommand(RestUri2::GwarIncFriendlyPnt)
{
    param.otherNationIdx = indexOfInterethic;
    param.incFriendlyPnts = std::move(incFriendlinessPoints);
}

NetGwarCompleteDiplomacyQuest::NetGwarCompleteDiplomacyQuest(
    std::vector<int> indexOfInterethic, std::vector<int> questIds, bool getAll)
    : GuildwarCommand(RestUri2::GwarCompleteDeplomacyQuest)
{
    // Both lists run side by side: quest i belongs to the nation named by entry i.
    param.otherNationIdx = std::move(indexOfInterethic);
    param.sheetId = std::move(questIds);
    param.getAll = getAll;
}

// ---- Rewards ----

NetErrorResult NetGuildwarSeasonReward::OnNetError(const NetError& error)
{
    static constexpr std::pair<int, std::string_view> reasons[] = {
        {ErrorCode::ERROR_GWAR_LESS_THAN_MIN_BATTLE_CNT, "레이드_참여횟수_부족"},
        {ErrorCode::ERROR_GWAR_ALREADY_GET_REWARD, "이미_보상_받음"}};
    // Only these two refusals are explained to the player here; other codes run through the loop
    // and end in None.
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
    // The day is read when the command is built, not when the reply comes.
    param.dayNo = IPlayerManager::Get().GetPlayerData().gwarDailyQuestDayNo;
}
