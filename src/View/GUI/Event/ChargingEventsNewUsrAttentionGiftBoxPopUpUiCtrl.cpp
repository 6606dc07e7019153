/*
 * Shows the rewards of the gift for new players with a title and three texts, and leads on to the
 * attendance board while that still runs.
 */
#include "View/GUI/Event/ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl.h"

#include "Framework/Time/ClockManager.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/EventTitle.h"

COMPONENT(ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl)

void ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl::OnInit()
{
    missionRewards::ShowIn(_entries, ILobbyPopUpEventsManager::Get().GetNewUserAttentionGift());
    LoadEventTitle(*_title);
    _sign0->SetText(Tr("신규_유저_출석_설명"));
    _sign1->SetText(Tr("신규_유저_출석_설2"));
    _etcSentence->SetText(Tr("신규_유저_출석_주의사항"));
}

void ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl::OnClickGoAttentionBt()
{
    // Looked up at the tap, since the board may have expired while the popup was open. In that
    // case a message appears and the popup stays.
    const AttentionInfo* board = IAttentionDataManager::Get().GetNewUsrAttentionInfo();
    if (!board || ClockManager::serverTime() > board->_evtValidTime)
        return talk::ShowWithEffect(Tr("보상_기간이_아닙니다."), "InstantMsgPopup", {});
    Close();
    Open(UiId::NewUsrAttentionUi);
}
