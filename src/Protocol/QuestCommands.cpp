/*
 * Builds the daily mission request and decides which errors of two quest requests get a message of
 * their own. An error handled here returns Discard, any other returns None.
 */
#include "Protocol/QuestCommands.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IOpenEventsManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/LostTowerCommands.h"

NetMissionReward::NetMissionReward(std::vector<int> missionIds, bool sendDailyQuestDayNo, bool getAll)
    : NetProtocolGeneric(RestUri2::CompleteDailyQuest)
{
    param.sheetId = std::move(missionIds);
    param.getAll = getAll;
    // The day number is read when the request is built, not when it is sent. 0 stands in for it
    // when the caller does not ask for it.
    param.dayNo = sendDailyQuestDayNo ? IPlayerManager::Get().GetPlayerData().dailyQuestDayNo : 0;
}

NetErrorResult NetMissionReward::OnNetError(const NetError& error)
{
    if (error.code != ErrorCode::MismatchedQuestTime)
        return NetErrorResult::None;
    INetScreens::Get().ShowInstantError(Tr("다시_시도해_주세요."), 1);
    return NetErrorResult::Discard;
}

NetErrorResult NetCompleteOpenEvent::OnNetError(const NetError& error)
{
    if (error.code != ErrorCode::ERROR_TRADE_REWARD_GETTED_REWARD_ALREADY)
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("오류"), .text = Tr("오픈이벤트_보상완료")});
    return NetErrorResult::Discard;
}
