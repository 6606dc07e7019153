/*
 * Shows the rewards of the treasure box selected in the events manager and claims that box on OK.
 * The popup keeps no copy of the selection: OnInit and OnOk both read it from the manager, so it
 * must be set before the popup opens.
 */
#include "View/GUI/OpenEvent/OERewardPopupCtrl.h"

#include "DB/I18N.h"
#include "Ports/IOpenEventsManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"

#include <algorithm>

COMPONENT(OERewardPopupCtrl)

static IOpenEventsManager& OpenEvent() { return IOpenEventsManager::Get(); }

void OERewardPopupCtrl::OnTest()
{
    if (const auto& boxes = OpenEvent().GetTreasureBoxes(); !boxes.empty())
        OpenEvent().SetSelectTreasureBoxRewards(boxes[0].sheetId, boxes[0].rewards);
}

void OERewardPopupCtrl::OnInit() { missionRewards::ShowIn(Rewards, OpenEvent().GetSelectTreasureBoxRewards()); }

void OERewardPopupCtrl::OnOk()
{
    const auto& boxes = OpenEvent().GetTreasureBoxes();
    const auto box = std::ranges::find(boxes, OpenEvent().GetSelectTreasureBoxSheetId(), &OETreasureBox::sheetId);
    // A box that isn't found or isn't RESOLVED can't be claimed, so OK merely closes. The test for
    // end() comes first because box may not be dereferenced there.
    if (box == boxes.end() || box->state != QuestState::RESOLVED)
        return Close();
    if (!IsWaiting())
        talk::Send(*this, NetCompleteOpenEvent({box->sheetId}),
            [this](const DefaultResult&) {
                OpenEvent().SetNeedUpdateTreasureBox(true);
                talk::ShowWithEffect(Tr("보상을_받았습니다."), "InstantMsgPopup", {});
                Close();
            },
            {{ErrorCode::TimeLimit, Tr("이벤트_종료됨")}});
}
