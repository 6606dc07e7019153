/*
 * Shows the rewards for time played in an event and lets the player take them. Times, rewards and
 * what is taken all live in the event manager; the popup keeps no copy and reads them again on
 * each refresh. OnInit asks the server for the status only if the manager has none, and until then
 * the list is empty. Every second the times and rows are renewed, so a reward opens up while the
 * player watches.
 */
#include "View/GUI/Event/PlayTimeEventPopupUi.h"

#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/RewardNames.h"
#include "Ports/IPlayTimeEventManager.h"
#include "Protocol/EventCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/EventTitle.h"

#include <algorithm>

COMPONENT(PlayTimeEventEntryUi)
COMPONENT(PlayTimeEventPopupUi)

static constexpr int notTaken = -1;
static IPlayTimeEventManager& Event_() { return IPlayTimeEventManager::Get(); }

// Needs a status and a valid index: a null status would be dereferenced, and at() throws beyond
// the end. OnRefresh sets up entries only after checking both.
static bool IsTaken(int idx) { return Event_().GetStatus()->rewardCheck.at(size_t(idx)) != notTaken; }
static bool CanTake(int idx)
{
    // The reward's time is in minutes and is scaled to the unit of the play time. One for 30 opens
    // at exactly 30 * Minute.
    return !IsTaken(idx) && Event_().GetPlayTime() >= Event_().GetRewardInfos().at(size_t(idx)).playTime * TimeStampConst::Minute;
}

// ---- A reward ----

void PlayTimeEventEntryUi::Setup(int entryIdx, std::function<void(int)> onClickClaimBt)
{
    const EventPlayTimeRewardInfo info = Event_().GetRewardInfos().at(size_t(entryIdx));
    _entryIdx = entryIdx;
    _onClickClaimBt = std::move(onClickClaimBt);
    // From 60 minutes on the title counts in whole hours: 30 reads as 30 minutes, 120 as 2 hours.
    _title->SetText(info.playTime >= 60 ? Tr("{0}시간_접속", info.playTime / 60) : Tr("{0}분_접속", info.playTime));
    _rewardUi->SetActive(!info.rewards.empty());
    _rewardName->SetText(info.rewards.empty() ? "" : GameViewUtil::GetRewardName(info.rewards[0]));
    if (!info.rewards.empty())
        _rewardUi->Setup(info.rewards[0]);
    _stateComplete->SetActive(IsTaken(entryIdx));
    _stateActivate->SetActive(CanTake(entryIdx));
    _claimBt->SetActive(!IsTaken(entryIdx));
    // The button is visible until the reward is taken, but works only once the time is reached.
    _claimBt->SetButtonEnabled(CanTake(entryIdx));
}

// ---- All of them ----

void PlayTimeEventPopupUi::OnInit()
{
    const auto event = Event_().GetEvent();
    LoadEventTitle(*_headerTex);
    _subTitle->SetText(event ? event->subTitle : "");
    Refresh();
    if (event && !Event_().GetStatus())
        talk::Send(*this, NetGetPlayTimeStatus(), [this](const PlayTimeStatusResult&) { SetNeedRefresh(); });
}

void PlayTimeEventPopupUi::OnRefresh(int)
{
    ShowTimes();
    const int count = int(Event_().GetRewardInfos().size());
    const auto status = Event_().GetStatus();
    // One index serves both lists, so their lengths must agree before an entry is set up.
    const bool isKnown = count > 0 && status && status->rewardCheck.size() == size_t(count);
    _finalEntryUi->SetActive(isKnown);
    const auto setup = [this](PlayTimeEventEntryUi& entry, int idx) { entry.Setup(idx, [this](int i) { OnClickClaimBt(i); }); };
    const auto fill = [setup](Object& entry, int idx) { setup(*layouts::FindPart<PlayTimeEventEntryUi>(entry), idx); };
    if (!isKnown)
        return _listView->Init(0, fill);
    setup(*_finalEntryUi, count - 1);
    // Gives the first index that fits, or count if there is none.
    const auto first = [count](bool (*isWanted)(int)) {
        int idx = 0;
        while (idx < count && !isWanted(idx))
            idx++;
        return idx;
    };
    // Scrolls to the first reward that can be taken, or else to the first not yet taken. If all
    // five are taken, 5 % 5 leads back to the top. The last reward is not in the list, so a focus
    // of 4 becomes 3, and with a single reward the max keeps it at 0.
    int focus = first(&CanTake);
    if (focus == count)
        focus = first([](int idx) { return !IsTaken(idx); }) % count;
    _listView->Init(count - 1, std::max(0, std::min(focus, count - 2)), fill);
}

void PlayTimeEventPopupUi::ShowTimes()
{
    const auto event = Event_().GetEvent();
    _playTime->SetText(DateUtil::FormatTimeAccum_HMMSS(Event_().GetPlayTime(), true));
    ShowTimeLeft(*_remainTimeDay, *_remainTimeHours, event ? event->endTime : 1);
}

void PlayTimeEventPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    // Must come before the list is refreshed, because its rows read the status. Refresh then
    // empties the list.
    if (!Event_().GetStatus())    // a new login, and the event is over
        return Refresh();
    ShowTimes();
    _listView->Refresh();
}

void PlayTimeEventPopupUi::OnClickClaimBt(int entryIdx)
{
    if (IsWaiting())
        return;
    talk::Send(*this, NetGetPlayTimeRewards(entryIdx, Event_().GetPlayTime()), [this](const PlayTimeGetRewardResult& result) {
        const auto status = Event_().GetStatus();
        // The status is fetched anew and checked, as it may have gone or changed its length while
        // the request was under way.
        if (status && result.rewardCheck && size_t(result.rewardCheck->idx) < status->rewardCheck.size())
            status->rewardCheck[size_t(result.rewardCheck->idx)] = result.rewardCheck->now;
        Open(RewardPopupUiParam{.rewardArray = result.basicRewards, .heroIntoMail = !FrontInfo::_offlineTest()},
            [this](const UiResult&) { Refresh(); });
    });
}
