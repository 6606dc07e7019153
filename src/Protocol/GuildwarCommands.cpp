/*
 * Carries the online side of three guild war requests: it builds the status request, hands replies
 * to the managers and turns two error codes into message boxes. The usage given to the constructor
 * decides whether the server is told that the player enters, and later which manager receives the
 * reply.
 */
#include "Protocol/GuildwarCommands.h"

#include "DB/GwarMapInfo.h"
#include "DB/I18N.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"
#include "Ports/ISceneLoadingManager.h"

NetGetGuildwarStatus::NetGetGuildwarStatus(int mapId, UsageType usage)
    : NetProtocolGeneric(RestUri2::GetGuildwarStatus),
      _mapId(mapId),
      _usage(usage)
{
    param.enter = usage == UsageType::GuildwarPlay;
}

void NetGetGuildwarStatus::HandleResult()
{
    // The lobby only refreshes the season manager, so it neither starts nor replaces the war held
    // by IGuildwarManager.
    if (_usage == UsageType::LobbyUI)
        return IGuildwarSeasonManager::Get().UpdateGuildwarStatus(
            result.curSeason, result.curRound, result.maxRound, result.guildwarStatus);
    IMainFrame::Get().SetGuildwarNotiConnected(true);
    IGuildwarManager::Get().Init(result.mapId, result.guildwarStatus, _mapForOffline);
}

NetErrorResult NetGetGuildwarStatus::OnNetError(const NetError& error)
{
    // Both codes handled here show their own box and return Discard; any other code returns None.
    if (error.code == ErrorCode::InvalidRequest) {
        INetScreens::Get().ShowSystemMsgBox({.title = Tr("에러"), .text = Tr("정복전_참여_불가_알림")});
        return NetErrorResult::Discard;
    }
    if (error.code != ErrorCode::ERROR_GWAR_NOT_OPEN_TIME)
        return NetErrorResult::None;
    const auto goHome = [](bool) {
        // Home is not loaded again if the player already stands there.
        if (ISceneLoadingManager::Get().GetCurrSceneId() != SceneId::HomeScene)
            ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
    };
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("안내"), .text = GuildwarUtil::GetClosedText(), .onClosed = goHome});
    return NetErrorResult::Discard;
}

void NetGetGuildwarSeasonStatus::HandleResult() { IGuildwarManager::Get().SetGuildwarSeasonStatus(result.status); }
void NetGetMyGwarGuildRanking::HandleResult() { IGuildwarSeasonManager::Get().UpdateMyGuildwarRankingInfo(result); }
