/*
 * Runs the daily attendance board with its extra reward for days in all, and the popup that
 * explains them. AttentionUiCtrl reads its two reward lists in OnInit and takes the counters from
 * the book on each OnRefresh. The two claim methods send a command and open a popup with the
 * rewards; the board itself is redrawn through onAttentionDataModified. The entry classes just
 * display what they are given.
 */
#include "View/GUI/Attention/AttentionUi.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IAttentionDataManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Attention/DailyAttentionEntryUi.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpDescUiParam.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(AccAttentionEntryUi)
COMPONENT(ContinuousAttentionEntryUi)
COMPONENT(AttentionUiCtrl)
COMPONENT(AttentionEffectUiCtrl)

static const IAttentionDataManager& Book() { return IAttentionDataManager::Get(); }
// Days count from 0, so the number of ticks is also the index of the next day. With 5 ticked, days
// 0 to 4 are done and just day 5 can be taken, provided that IsNextDay agrees.
static bool CanBeTicked(int day) { return day == Book().GetAttentionCount() && Book().IsNextDay(); }

// ---- The reward for days in all ----

void AccAttentionEntryUi::UpdateWith(const AttentionAccRewardInfo& reward, bool isActive)
{
    missionRewards::ShowIn(Rewards, reward.rewards);
    _rewardGet->SetActive(isActive);
    _rewardGetDisable->SetActive(!isActive);
    _Dimmer->SetActive(!isActive);
    _Day->SetText(Tr("출석부_일_보상", reward.cnt));
}

void ContinuousAttentionEntryUi::UpdateWith(const AttentionContinuousInfo& day, bool isActive, bool isDone)
{
    // A layout may leave out any of these three labels; those missing are passed over.
    for (const auto& [label, text] : {std::pair(_Day, std::to_string(day.nDay)),
             std::pair(_VipPoint, std::to_string(day.nVipPoint)), std::pair(_Bonus, Format("( +{0} )", day.nBonus))})
        if (label)
            label->SetText(text);
    _activeReward->SetActive(isActive);
    _doneReward->SetActive(isDone);
    _Dimmer->SetActive(isDone);
}

// Null if no reward has this id. The pointer leads into acc_rewardList, so it must not be kept
// across a change of that list.
const AttentionAccRewardInfo* AttentionUiCtrl::FindAccReward(int id) const
{
    const auto found = std::ranges::find(acc_rewardList, id, &AttentionAccRewardInfo::_id);
    return found == acc_rewardList.end() ? nullptr : &*found;
}

void AttentionUiCtrl::OnClickCheckAccAttention()
{
    if (IsWaiting())
        return;
    const int id = Book().GetAccAttentionDoneId();    // the reply moves it on
    // The reward is found by the id from before the request, since asking the book again here
    // would give the next one. An id that isn't in the list opens no popup.
    talk::Send(*this, NetAttentionCheckAcc(id), [this, id](const DefaultResult&) {
        if (const AttentionAccRewardInfo* taken = FindAccReward(id))
            Open(RewardPopupUiParam{.rewardArray = taken->rewards});
    });
}

// ---- The board ----

void AttentionUiCtrl::OnInit()
{
    rewardList = Book().GetDailyAttentionRewardList();
    acc_rewardList = Book().GetAccmulateAttentionRewardList();
    // The click methods don't touch the board themselves; this event brings the new counters in.
    Listen(LogicEvents::onAttentionDataModified, [this] { SetNeedRefresh(); });
    SetNeedRefresh();
}

void AttentionUiCtrl::OnRefresh(int)
{
    const int ticked = Book().GetAttentionCount();
    _AccAttentionCount->SetText(Tr("일째", Book().GetAccAttentionCount()));
    _AttentionStatus->SetText(Format("{0}/{1}", ticked, rewardList.size()));
    _AttentionMonthValue->SetText(std::to_string(DateUtil::TimestampToServerDateTime(ClockManager::serverTime()).GetMonth()));

    const auto fill = [this, ticked](Object& entry, int day) {
        // The same CanBeTicked decides here what is marked and in OnClickDay what is accepted, so
        // the two agree.
        if (const Ref<DailyAttentionEntryUi> row = layouts::FindPart<DailyAttentionEntryUi>(entry))
            row->UpdateWith(rewardList.at(size_t(day)), CanBeTicked(day), day < ticked);
    };
    _Daily_AttentionListView->Init(int(rewardList.size()), ticked, fill, {}, [this](Object&, int day) { OnClickDay(day); });

    // If the book's id isn't in the list, the first reward is shown instead. An empty list hides
    // the entry, and acc_rewardList[0] isn't reached.
    const AttentionAccRewardInfo* next = FindAccReward(Book().GetAccAttentionDoneId());
    _acc_attentionEntry->SetActive(!acc_rewardList.empty());
    if (!acc_rewardList.empty())
        _acc_attentionEntry->UpdateWith(next ? *next : acc_rewardList[0], Book().IsAccActive());
}

void AttentionUiCtrl::OnClickDay(int day)
{
    // Clicks on other days, or while a request is running, are ignored.
    if (!CanBeTicked(day) || IsWaiting())
        return;
    talk::Send(*this, NetAttentionCheck(), [this, day](const checkAttentionResult& result) {
        // Rewards named by the server come first. If it sends none, those listed for the day are
        // shown.
        Open(RewardPopupUiParam{
            .rewardArray = result.basicRewards.empty() ? rewardList.at(size_t(day)).rewards : result.basicRewards});
    });
}

void AttentionUiCtrl::OnClickViewInfo() { Open(HelpDescUiParam{.type = HelpLocType::Attention}); }

void AttentionUiCtrl::OnClickExplain() { Open(AttentionEffectUiParam()); }

// ---- The explanation ----

void AttentionEffectUiCtrl::OnInit()
{
    // Each pair is a heading and its text, both as keys for Tr.
    static constexpr const char* kinds[][2] = {
        {"연속출석", "출석부_설명_1"}, {"누적출석", "출석부_설명_2"}, {"일일출석", "출석부_설명_3"}};
    _title->SetText(Tr("출석보상"));
    // The layout must supply at least three labels in both lists, as at() throws otherwise.
    for (size_t i = 0; i < std::size(kinds); i++) {
        _ConditionLevels.at(i)->SetText(Tr(kinds[i][0]));
        _ConditionValues.at(i)->SetText(Tr(kinds[i][1]));
    }
    _DescLabel->SetText(Tr("출석부_설명_4"));
}
