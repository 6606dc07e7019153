/*
 * Shows a list of daily rewards and a row of boxes for whole weeks, and sends the tick for today.
 * Both parts are drawn from the count that the attendance manager holds, read anew at each
 * refresh, while the reward list is copied once in OnInit. Refreshes are asked for by the
 * manager's change event and by OnUpdate when IsNextDay no longer agrees with what was drawn.
 */
#include "View/GUI/Attention/DailyAttentionBookUi.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/IAttentionDataManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Attention/AttentionUiParam.h"
#include "View/GUI/Attention/DailyAttentionEntryUi.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpDescUiParam.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/EventTitle.h"

COMPONENT(DailyAttentionBookUi)

static constexpr int daysPerBox = 7;

static const IAttentionDataManager& Book() { return IAttentionDataManager::Get(); }
// Days count from 0 and the count says how many are ticked: with 3 ticked, day 3, the fourth, is
// the one that can follow, and only while IsNextDay holds.
static bool CanBeTicked(int day) { return day == Book().GetAttentionCount() && Book().IsNextDay(); }

void DailyAttentionBookUi::OnInit()
{
    LoadEventTitle(*_title);
    rewardsList = Book().GetDailyAttentionRewardList();
    Listen(LogicEvents::onAttentionDataModified, [this] { SetNeedRefresh(); });
    OnRefresh(-1);
}

void DailyAttentionBookUi::OnRefresh(int)
{
    _isNextDay = Book().IsNextDay();
    ShowDays();
    UpdateAccRewards();
}

// A day may begin while the book lies open.
void DailyAttentionBookUi::OnUpdate()
{
    if (_isNextDay != Book().IsNextDay())
        SetNeedRefresh();
}

// For a day from now on the book doesn't open by itself.
void DailyAttentionBookUi::OnClose()
{
    GeneralOption& option = GeneralOption::Get();
    // With the flag already set, the stored time stays as it is and nothing is saved again.
    if (option.dailyAttentionNoThanksFlag)
        return;
    option.dailyAttentionNoThanksFlag = true;
    option.dailyAttentionNoThanksTime = ClockManager::serverTime();
    option.Save();
}

// ---- What it shows ----

void DailyAttentionBookUi::ShowDays()
{
    const int ticked = Book().GetAttentionCount();
    const auto fill = [this, ticked](Object& entry, int day) {
        if (const Ref<DailyAttentionEntryUi> row = layouts::FindPart<DailyAttentionEntryUi>(entry))
            row->UpdateWith(rewardsList.at(size_t(day)), CanBeTicked(day), day < ticked);
    };
    _listView->Init(int(rewardsList.size()), ticked, fill, {}, [this](Object& entry, int day) { OnClickDay(entry, day); });
}

void DailyAttentionBookUi::UpdateAccRewards()
{
    const int ticked = Book().GetAttentionCount();
    _accDay->SetText(Tr("누적_일", ticked));
    for (size_t i = 0; i < _accRewards.size(); i++) {
        // Box 0 stands for 7 days, box 1 for 14. With 7 ticked, box 0 is reached, and it also gets
        // the second flag while IsNextDay holds; with 8 ticked it is reached only.
        const int threshold = daysPerBox * int(i + 1);
        _accRewards[i]->UpdateWith(ticked >= threshold, ticked == threshold && Book().IsNextDay(), Tr("누적_일", threshold),
            [this, i](const auto&) { OnClickAccRewardInfoBt(i); });
    }
    _sumsBt->ShowRedMark(Book().IsAccActive());
    // With four boxes, 14 ticked days give 14 / 7 / 4 = 0.5. The cast to float comes first, or
    // whole weeks alone would move the slider.
    _accSlider->SetValue(ticked < 1 ? 0 : float(ticked) / daysPerBox / float(_accRewards.size()));
}

// ---- Touches ----

void DailyAttentionBookUi::OnClickDay(Object& entry, int day)
{
    if (!CanBeTicked(day))
        return layouts::FindPart<DailyAttentionEntryUi>(entry)->ShowToolTip();
    // While an answer is awaited, a further touch sends nothing.
    if (!IsWaiting())
        talk::Send(*this, NetAttentionCheck(),
            [this](const checkAttentionResult& result) { Open(RewardPopupUiParam{.rewardArray = result.basicRewards}); });
}

void DailyAttentionBookUi::OnClickAccRewardInfoBt(size_t box)
{
    // Boxes and rewards are matched by their index, so a box beyond the end of the list opens
    // nothing.
    if (const auto& rewards = Book().GetAccmulateAttentionRewardList(); box < rewards.size())
        Open(CommonRewardPopupUiParam{.rewardArray = rewards[box].rewards});
}

void DailyAttentionBookUi::OnClickAttendanceBt() { Open(AttentionUiParam()); }
void DailyAttentionBookUi::OnClickHelpBt() { Open(HelpDescUiParam{.type = HelpLocType::Attention}); }
