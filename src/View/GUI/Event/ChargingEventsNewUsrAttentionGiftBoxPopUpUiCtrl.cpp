#include "View/GUI/Event/ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl.h"

#include "Framework/Time/ClockManager.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "View/GUI/Base/GuiManager.h"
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
    const AttentionInfo* board = IAttentionDataManager::Get().GetNewUsrAttentionInfo();
    if (!board || ClockManager::serverTime() > board->_evtValidTime)
        return GuiManager::Get().ShowPopupWithSfx(Tr("보상_기간이_아닙니다."), "InstantMsgPopup", 0, 0);
    Close();
    Open(UiId::NewUsrAttentionUi);
}
