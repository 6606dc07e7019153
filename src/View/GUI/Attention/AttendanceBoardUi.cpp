/*
 * Shows the days of an attendance event as a list, counts down to its end and lets the player take
 * the days he has reached. _isComeback picks the book, the reward list and the command throughout,
 * so the two kinds of board share all other code. OnInit loads _days and draws; after that
 * OnUpdate polls the book and calls ShowDays when the day, the passable flag or the end of the
 * event has changed. A click goes through OnClickDay to Claim, whose reply opens the reward popup
 * and draws the list again.
 */
#include "View/GUI/Attention/AttendanceBoardUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Item/RewardUtil.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/EventTitle.h"

#include <utility>

COMPONENT(AttendanceBoardEntryUi)
COMPONENT(AttendanceBoardUi)

static IAttentionDataManager& Books() { return IAttentionDataManager::Get(); }

// The three marks exclude each other, one for each state; a claimed day is dimmed as well. All are
// set each time, so an entry can be filled again for another day.
void AttendanceBoardEntryUi::UpdateWith(const AttentionRewardBaseInfo& day, State state, Color back)
{
    _back->SetColor(back);
    _rewardLimitDay->SetText(std::to_string(day._id));
    missionRewards::ShowIn(_rewardEntryUiCtrl, day.rewards);
    _rewardGet->SetActive(state == State::Claimable);
    _rewardGetDisable->SetActive(state == State::NotReached);
    _rewardComplete->SetActive(state == State::Claimed);
    _backDimmer->SetActive(state == State::Claimed);
}

// ---- What it shows ----

const AttentionInfo* AttendanceBoardUi::FindInfo() const
{
    return _isComeback ? Books().GetComebackUsrAttentionInfo() : Books().GetNewUsrAttentionInfo();
}

// The sample player was never away: there is only the newcomers' board.
void AttendanceBoardUi::OnTest() { _isComeback = false; }

void AttendanceBoardUi::OnInit()
{
    LoadEventTitle(*_title);
    _days = _isComeback ? Books().GetComebackUsrAttentionRewardList() : Books().GetNewUsrAttentionRewardList();
    // No time has been shown yet. The fields are reset before OnUpdate, which compares against
    // them.
    _shownSeconds = -1;
    _isOver = false;
    ShowHero();
    ShowDays();
    OnUpdate();
}

// The hero whom the seventh day brings.
void AttendanceBoardUi::ShowHero()
{
    const auto day = std::ranges::find(_days, 7, &AttentionRewardBaseInfo::_id);
    if (day == _days.end())
        return;
    // The first reward whose sheetId is a character gives the picture. If there is none, the
    // texture stays as it is.
    for (const Reward& reward : day->rewards)
        if (const CharacterDef* hero = CharacterDB::Get().FindDef(reward.sheetId)) {
            TextureLoader::Load(*_npcText, "Images/Illust/CharacterBig/" + hero->portrait);
            return;
        }
}

// Days count from 1, while the ticks count from 0: day 3 is looked up in ticks[2]. A reached day
// without an entry there is still claimable. Without info no day counts as reached.
AttendanceBoardUi::DayState AttendanceBoardUi::GetState(int day) const
{
    const AttentionInfo* info = FindInfo();
    if (!info || day > info->_curAttentionDay)
        return DayState::NotReached;
    const auto& ticks = info->_attentionCheck;
    return day >= 1 && size_t(day) <= ticks.size() && ticks[size_t(day) - 1] >= 1 ? DayState::Claimed : DayState::Claimable;
}

void AttendanceBoardUi::ShowDays()
{
    const AttentionInfo* info = FindInfo();
    // Both values are remembered as drawn, so that OnUpdate can tell when the list is out of date.
    _isPassable = info && info->_attentionPassable;
    _shownDay = info ? info->_curAttentionDay : 0;
    // Sorts by state in enum order, then by day. On day 3 with day 1 taken, the list runs 2, 3, 4,
    // 5 and so on, with 1 at the end. Row indexes refer to this order, so Init has to follow the
    // sort.
    std::ranges::sort(_days, {}, [this](const AttentionRewardBaseInfo& day) { return std::pair(GetState(day._id), day._id); });
    const ListSettings::UiAttrib& look = ListSettings::Get().uiAttrib;
    const auto fill = [this, &look](Object& entry, int index) {
        const AttentionRewardBaseInfo& day = _days.at(size_t(index));
        layouts::FindPart<AttendanceBoardEntryUi>(entry)->UpdateWith(
            day, GetState(day._id), index % 2 == 0 ? look.listRowColorA : look.listRowColorB);
    };
    // Once the event is over the list has no rows, so there is nothing left to click.
    _attentionRewardListView->Init(_isOver ? 0 : int(_days.size()), fill, {}, [this](Object&, int index) { OnClickDay(index); });
}

void AttendanceBoardUi::OnUpdate()
{
    _isComeback ? Books().UpdateComebackUsrAttentionList() : Books().UpdateNewUsrAttentionList();
    const AttentionInfo* info = FindInfo();
    if (!info)
        return;
    const int64_t left = info->_evtValidTime - ClockManager::serverTime();
    const bool isOver = left <= 0;
    // Skips the work unless the second or one of the drawn values has changed. The exchange stands
    // first so that && can't skip storing the new second.
    if (std::exchange(_shownSeconds, left / TimeStampConst::Second) == left / TimeStampConst::Second
        && _isPassable == info->_attentionPassable && _shownDay == info->_curAttentionDay && isOver == _isOver)
        return;
    _totalAttentionDay->SetText(std::to_string(info->_maxAttentionDay));
    _attentionDay->SetText(std::to_string(info->_curAttentionDay));
    if (left > 0)
        ShowTimeLeft(left);
    // _isOver has to be stored before ShowDays, which takes the number of rows from it.
    const bool wasOver = std::exchange(_isOver, isOver);
    if (wasOver != _isOver || _isPassable != info->_attentionPassable || _shownDay != info->_curAttentionDay)
        ShowDays();
}

// Whole days go into their own label, so the hours wrap at 24: 93784 seconds show as 1 day and
// 02:03:04.
void AttendanceBoardUi::ShowTimeLeft(int64_t left)
{
    const int64_t seconds = left / TimeStampConst::Second;
    _eventEndDay->SetText(std::to_string(left / TimeStampConst::Day));
    _eventEndTime->SetText(Format("{0:00}:{1:00}:{2:00}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60));
}

// ---- Taking a day ----

void AttendanceBoardUi::OnClickDay(int index)
{
    // A copy, because ShowDays sorts _days anew while the request may still be under way.
    const AttentionRewardBaseInfo day = _days.at(size_t(index));
    if (GetState(day._id) != DayState::Claimable || IsWaiting())
        return;
    _isComeback ? Claim<NetCheckComebackAttention>(day) : Claim<NetCheckNewAttention>(day);
}

// The command counts days from 0, so the id goes out less one: day 1 is sent as 0. The day is
// captured by value for the reply, which needs its rewards to work out what was given.
template<class Command> void AttendanceBoardUi::Claim(const AttentionRewardBaseInfo& day)
{
    const auto tellTooEarly = [] { talk::Tell(Tr("출석_가능_시간이_아닙니다."), Tr("출석보상")); };
    talk::Send(*this, Command(day._id - 1),
        [this, day](const DefaultResult& reply) {
            Open(RewardPopupUiParam{.rewardArray = RewardUtil::ReadGiven(day.rewards, reply)});
            ShowDays();
        },
        {{ErrorCode::ERROR_ALREADY_CHECKED_DAY, std::function<void()>(tellTooEarly)}});
}
