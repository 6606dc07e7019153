/*
 * Passes the server's arena replies on to the arena data manager and fills in the requests that
 * need more than a line. Both status commands share TakeStatus, and both reward claims share
 * FillQuestClaim. The end of a battle stores nothing here: it reports a win and announces that the
 * ranking is outdated.
 */
#include "Protocol/ArenaCommands.h"

#include "Logic/LogicEvents.h"
#include "Logic/Platform/Achievements.h"
#include "Ports/IArenaDataManager.h"

// ---- What the server says ----

static void TakeStatus(const GetArenaStatusResult& result)
{
    // A reply may carry no status; what the manager holds then stays.
    if (result.status)
        IArenaDataManager::Get().UpdateArenaStatus(*result.status);
}
void NetGetArenaStatus::HandleResult() { TakeStatus(result); }
void NetGetArenaStatusReNew::HandleResult() { TakeStatus(result); }
void NetGetArenaLog::HandleResult() { IArenaDataManager::Get().UpdateArenaRecord(result); }
void NetGetArenaRanking::HandleResult() { IArenaDataManager::Get().UpdateArenaRanking(result); }

void NetEndArenaBattle::HandleResult()
{
    // Whether he won is known from the request, since the reply has only ranks.
    if (param.win)
        ReportDeed(Deed::WonArena);
    // Raised after a defeat, too.
    LogicEvents::onArenaRankingOutdated();
}

static void FillQuestClaim(CompleteQuestParam& param, std::vector<int> ids)
{
    param.sheetId = std::move(ids);
    // The day is read when the claim is built, not when it is sent.
    param.dayNo = IArenaDataManager::Get().GetArenaDayNo();
}
NetCompleteArenaDailyQuest::NetCompleteArenaDailyQuest(std::vector<int> questId)
    : NetProtocolGeneric(RestUri2::CompleteArenaDailyQuest)
{
    FillQuestClaim(param, std::move(questId));
}
NetCompleteArenaAchievement::NetCompleteArenaAchievement(std::vector<int> missionId)
    : NetProtocolGeneric(RestUri2::CompleteArenaAchievement)
{
    FillQuestClaim(param, std::move(missionId));
}

NetEnterArenaBattle::NetEnterArenaBattle(
    int64_t enemyUid, std::string enemy, const Party& party, bool noCheckRank, bool noCheckRequire)
    : NetProtocolGeneric(RestUri2::EnterArena)
{
    param.enemy = std::move(enemy);
    param.enemyUid = enemyUid;
    param.party.assign(party.charNos.begin(), party.charNos.end());
    param.leaderNo = party.leaderNo;
    param.guardianNo = party.guardianNo;
    param.noCheckRank = noCheckRank;
    param.noCheckRequire = noCheckRequire;
}
