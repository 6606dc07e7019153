/*
 * Runs the treasure floor: each refresh reads the shared LostTowerStatus and repaints the boxes,
 * the guide texts and the milestone rewards from it. Clicks go the other way: a box or a milestone
 * sends a request, and the answer opens a reward popup and refreshes the screen. LeaveFloor is the
 * only path that sends the exit request, and it closes the screen when the answer comes. The floor
 * number taken in OnInit ties the screen to the floor it was opened for.
 */
#include "View/GUI/LostTower/LostTowerTreasureSelectionUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(LostTowerTreasureSelEntryUi)
COMPONENT(LostTowerRewardButtonUiCtrl)
COMPONENT(LostTowerTreasureSelectionUi)

static std::shared_ptr<LostTowerStatus> GetStatus() { return ILostTowerManager::Get().GetLostTowerStatus(); }

static int CountClosedBoxes(const LostTowerStatus& status, size_t boxes)
{
    // A bool adds as 0 or 1: with four boxes and one of them open, closed ends at 3.
    int closed = 0;
    for (int box = 0; box < int(boxes); box++)
        closed += !LostTowerUtil::IsBoxOpen(status, box);
    return closed;
}

// ---- Boxes ----

void LostTowerTreasureSelEntryUi::Setup(const Look& look, std::function<void()> onClick)
{
    _onClick = std::move(onClick);
    _closeBoxSp->SetSpriteName(look.isTenthFloor ? "Reward_Box_Gold_Close" : "Reward_Box_Silver_Close");
    _openBoxSp->SetSpriteName(look.isTenthFloor ? "Reward_Box_Gold_Open" : "Reward_Box_Silver_Open");
    _closedBoxGo->SetActive(!look.purchased);
    _openedBoxGo->SetActive(look.purchased);
    _buyBt->SetButtonEnabled(!look.purchased);
    // Exactly one of the two roots is on: price 0 turns on the free one, any other price the paid
    // one.
    _freeRootGo->SetActive(look.gemCnt == 0);
    _paidRootGo->SetActive(look.gemCnt != 0);
    _gemCnt->SetText(std::to_string(look.gemCnt));
}

void LostTowerRewardButtonUiCtrl::UpdateWith(int state, int point, std::function<void()> clickComplete)
{
    _clickComplete = std::move(clickComplete);
    // RESOLVED is a reward that is earned but not yet taken, and only then is the back lit. It
    // still has the closed box, as GOING has; only DONE swaps it for the open one.
    _back->SetActive(state == QuestState::RESOLVED);
    _openedBox->SetActive(state == QuestState::DONE);
    _closedBox->SetActive(state != QuestState::DONE);
    _point->SetText(std::to_string(point));
}

// ---- The floor ----

void LostTowerTreasureSelectionUi::OnTest()
{
    // The sample goes into the manager itself, because the screen reads its status there and not
    // from its parameter.
    const auto sample = std::make_shared<LostTowerStatus>();
    sample->curFloor = 9;
    sample->prevBattleLv = 1;
    sample->goldKey = 2;
    sample->boxFloor = {1, 0, 0, 0};
    sample->accTreasureBox = 4;
    sample->treasureBoxAccRewards = {1, -1, -1};
    ILostTowerManager::Get().SetLostTowerStatus(sample);
}

void LostTowerTreasureSelectionUi::OnInit()
{
    // Must be set before Refresh, since OnRefresh picks the gold or silver look by it.
    _currFloor = GetStatus()->curFloor;
    Refresh();
    Listen(LogicEvents::onLostTowerStatusModified, [this] {
        // Once the status has moved on to another floor, its boxes must not be drawn here, so the
        // screen keeps what it shows until it closes.
        if (GetStatus()->curFloor == _currFloor)
            Refresh();
    });
}

void LostTowerTreasureSelectionUi::OnRefresh(int)
{
    const auto status = GetStatus();
    // ShowRewards reads this list with [] and no bounds check, so its length is settled before
    // anything is drawn.
    Require(status->treasureBoxAccRewards.size() == 3, "treasureBoxAccRewards length is Invalid");
    // The close button appears once at least one box is open. With four entries, 4 closed gives 4
    // < 4 and hides it; 3 closed shows it.
    _closeBt->SetActive(CountClosedBoxes(*status, _entryUis.size()) < int(_entryUis.size()));
    for (int box = 0; box < int(_entryUis.size()); box++)
        _entryUis[size_t(box)]->Setup({.gemCnt = LostTowerUtil::GetBoxPrice(*status, box),
                                          .isTenthFloor = LostTowerUtil::IsTenthFloor(_currFloor),
                                          .purchased = LostTowerUtil::IsBoxOpen(*status, box)},
            [this, box] { OpenBox(box); });
    ShowTexts(*status);
    ShowRewards(*status);
}

void LostTowerTreasureSelectionUi::ShowTexts(const LostTowerStatus& status)
{
    _upperGuideText->SetText(
        Tr("무한던전_보물상자선택창_상단설명", StageDificultyTypeName::GetTypeString(status.prevBattleLv), status.goldKey));
    // The index of the milestone that the lower text speaks of. It is used with at() on both
    // tables, so one outside them throws instead of reading past the end.
    const size_t next = size_t(LostTowerUtil::GetNextReward(status));
    _accumCntGuideText->SetText(Tr("무한던전_보물상자선택창_하단설명", MiscDB::Get().LostTowerTreasureOpenCntMax().at(next),
        GameViewUtil::GetRewardName(MiscDB::Get().LostTowerTreasureOpenFinalRewards().at(next).at(0))));
}

void LostTowerTreasureSelectionUi::ShowRewards(const LostTowerStatus& status)
{
    const std::vector<int>& counts = MiscDB::Get().LostTowerTreasureOpenCntMax();
    const auto& rewards = MiscDB::Get().LostTowerTreasureOpenFinalRewards();
    _accBoxCount->SetText(std::to_string(status.accTreasureBox));
    _achieveSlider->SetValue(UiUtil::CalAchieveSliderVal(counts, status.accTreasureBox));
    for (size_t i = 0; i < _clearPointRewardBt.size(); i++) {
        // Too few boxes gives GOING; enough boxes with an entry of -1 gives RESOLVED; enough with
        // another entry gives DONE. If the first count were 3, the sample of OnTest with its 4
        // boxes and an entry of 1 would give DONE.
        const int state = status.accTreasureBox < counts.at(i) ? QuestState::GOING
            : status.treasureBoxAccRewards[i] == -1            ? QuestState::RESOLVED
                                                               : QuestState::DONE;
        _clearPointRewardBt[i]->UpdateWith(state, counts[i], [this, i] { TakeReward(int(i)); });
        _finalRewardUis.at(i)->Setup(rewards.at(i).at(0), {.show1Count = true});
        _finalRewardUis[i]->EnableTouch(false);
    }
}

void LostTowerTreasureSelectionUi::OpenBox(int box)
{
    // The price is asked for again at the click, so it follows the current status and not the
    // drawn label. Cash equal to the price is enough: 100 for a price of 100 goes on, 99 leads to
    // the shop.
    if (LostTowerUtil::GetBoxPrice(*GetStatus(), box) > IPlayerManager::Get().GetPlayerData().cash())
        return IScreens::Get().GotoRubyShop();
    talk::Send(*this, NetLostTowerBuyTreasure(box), [this](BuyTreasureBoxProductResult& result) {
        // Basic and bonus rewards are merged so that a single popup shows both.
        Open(RewardPopupUiParam{
            .rewardArray = RewardUtil::MergeRewards(false, false, {result.basicRewards, result.bonusRewards})});
        Refresh();
    });
}

void LostTowerTreasureSelectionUi::TakeReward(int index)
{
    const auto status = GetStatus();
    const std::vector<Reward>& rewards = MiscDB::Get().LostTowerTreasureOpenFinalRewards().at(size_t(index));
    // An entry of 1 is a reward already taken, so the click does nothing.
    if (status->treasureBoxAccRewards.at(size_t(index)) == 1)
        return;
    // Short of the count nothing is sent; the popup only lets the player look at what waits there.
    if (status->accTreasureBox < MiscDB::Get().LostTowerTreasureOpenCntMax().at(size_t(index))) {
        Open(CommonRewardPopupUiParam{.rewardArray = rewards});
        return;
    }
    // The capture copies the vector, and the popup shows these rewards from the table, not
    // anything from the answer.
    talk::Send(*this, NetLostTowerGetTreasureBoxAccReward(index), [this, rewards](const auto&) {
        Open(RewardPopupUiParam{.rewardArray = rewards});
        Refresh();
    });
}

// ---- On to the next floor ----

void LostTowerTreasureSelectionUi::OnClickCloseBt()
{
    const auto status = GetStatus();
    // Tested before the boxes: a reward that still waits stops this button even when each box is
    // open.
    if (LostTowerUtil::HasRewardToTake(*status))
        return talk::Tell(Tr("무한던전_보물상자선택창_누적보상_확인"));
    if (CountClosedBoxes(*status, _entryUis.size()) == 0)
        return LeaveFloor();
    const Ref<MsgBoxUi> question = talk::ShowBox("", Tr("무한던전_보물상자선택창_닫기_확인"), MsgBoxType::YesNo);
    // The question may be answered after this screen is gone, hence the Ref that is tested before
    // use.
    question->SetResultCb([self = Ref<LostTowerTreasureSelectionUi>(this)](const UiResult& result) {
        if (self && result.btId == ButtonId::Ok)
            self->LeaveFloor();
    });
}

// With boxes left he may come back.
EscapeKey LostTowerTreasureSelectionUi::OnEscapeKey()
{
    // An untaken reward counts like a closed box here. Close alone sends no exit request; only
    // with nothing left does the key leave the floor.
    const auto status = GetStatus();
    if (CountClosedBoxes(*status, _entryUis.size()) > 0 || LostTowerUtil::HasRewardToTake(*status))
        Close();
    else
        LeaveFloor();
    return EscapeKey::Taken;
}

void LostTowerTreasureSelectionUi::LeaveFloor()
{
    talk::Send(*this, NetExitLostTowerFloor(), [this](const auto&) { Close(); });
}
