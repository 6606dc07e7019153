#include "Protocol/GuildwarCommands.h"

#include "DB/GwarMapInfo.h"
#include "DB/I18N.h"
#include "Logic/Common/GameSchedule.h"
#include "Ports/IGuildManager.h"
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
    if (_usage == UsageType::LobbyUI)
        return IGuildwarSeasonManager::Get().UpdateGuildwarStatus(
            result.curSeason, result.curRound, result.maxRound, result.guildwarStatus);
    IMainFrame::Get().SetGuildwarNotiConnected(true);
    IGuildwarManager::Get().Init(result.mapId, result.guildwarStatus, _mapForOffline);
}

// The hours of the player's guild, as his own clock shows them.
static std::string GetOpeningHours()
{
    const int slot = IGuildManager::Get().status().gwarTime;
    if (slot == 0)
        return {};
    DateUtil::TimeRange hours = DateUtil::CalcGWarLocalTimeRange(slot);
    if (hours.open < TimeSpan())
        hours = {hours.open + TimeSpan::FromDays(1), hours.close + TimeSpan::FromDays(1)};
    return Tr("개방시간_알림", hours.open.GetHours(), hours.close.GetHours());
}

NetErrorResult NetGetGuildwarStatus::OnNetError(const NetError& error)
{
    if (error.code == ErrorCode::InvalidRequest) {
        INetScreens::Get().ShowSystemMsgBox({.title = Tr("에러"), .text = Tr("정복전_참여_불가_알림")});
        return NetErrorResult::Discard;
    }
    if (error.code != ErrorCode::ERROR_GWAR_NOT_OPEN_TIME)
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox(
        {.title = Tr("안내"), .text = Tr("정복전_입장불가시간_알림") + GetOpeningHours(), .onClosed = [](bool) {
             if (ISceneLoadingManager::Get().GetCurrSceneId() != SceneId::HomeScene)
                 ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
         }});
    return NetErrorResult::Discard;
}

void NetGetGuildwarSeasonStatus::HandleResult() { IGuildwarManager::Get().SetGuildwarSeasonStatus(result.status); }
void NetGetMyGwarGuildRanking::HandleResult() { IGuildwarSeasonManager::Get().UpdateMyGuildwarRankingInfo(result); }
