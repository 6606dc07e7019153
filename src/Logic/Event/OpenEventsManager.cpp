/*
 * Keeps the state of the opening event: its times, its open categories and its missions with their
 * rewards. OnPlayerStatus takes the player's quest list, making or correcting it first in a game
 * without a server, and UpdateCategory joins it with the event's table into the lists that the
 * getters hand out. OnUnifiedChanged changes the quests in place and rebuilds those lists.
 * OnPlayerStatus has to come first, since the rebuild follows _list without a check; time left and
 * open categories move on only through UpdateTime and RefreshCategoryCnt.
 */
#include "Logic/Event/OpenEventsManager.h"

#include "DB/MiscDB.h"
#include "DB/OpenQuestDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Quest/QuestUtil.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(OpenEventsManager)

// Without a server: for a new player, from now on.
static std::shared_ptr<OpenQuestListStatus> MakeWelcomeEvent()
{
    const MiscDB& misc = MiscDB::Get();
    auto event = std::make_shared<OpenQuestListStatus>();
    event->createTime = ClockManager::serverTime();
    event->validTime = event->createTime + misc.openEvtValidTime() * TimeStampConst::Day;
    // Counted back from the end: if the event lasted 14 days with a final period of 3, lrsTime
    // would be 11 days after the start.
    event->lrsTime = event->validTime - misc.openEvtFinalRewardPeriod() * TimeStampConst::Day;
    for (const OpenEventDef* def : OpenQuestDB::Get().GetAllDefs())
        event->quests.push_back(std::make_shared<Quest>(def->id, QuestState::GOING, def->min, 0));
    return event;
}

// One that was begun while the date was wrong begins now.
static void CorrectTimes(OpenQuestListStatus& event)
{
    // Worked out before the loop, which changes createTime itself.
    const int64_t ahead = event.createTime - ClockManager::serverTime();
    if (ToPast(event.createTime) != event.createTime)
        for (int64_t* time : {&event.createTime, &event.validTime, &event.lrsTime})
            *time -= ahead;
}

void OpenEventsManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // The new event is stored in the player's status, so it is made once. An expired one stays
    // there too and keeps a second from being made.
    if (FrontInfo::_offlineTest() && !status->openQuestListStatus)
        status->openQuestListStatus = MakeWelcomeEvent();
    // Has to come after the line that fills a missing list, which it follows without a check, and
    // before the end is compared with the clock.
    if (FrontInfo::_offlineTest())
        CorrectTimes(*status->openQuestListStatus);
    const bool isOver = FrontInfo::_offlineTest() && status->openQuestListStatus->validTime <= ClockManager::serverTime();
    if (!status->openQuestListStatus || isOver)    // a server no longer sends it
        return;
    _list = status->openQuestListStatus;
    // Needs _list, from which the start is read. The number is not capped here, so it can be
    // higher than the number of categories.
    _categoryCnt = CalcOpenDays();
    UpdateCategory();
}

void OpenEventsManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // _list is the player's own record, so the change is made there. The lists are rebuilt only if
    // a quest was really changed.
    if (_list && changed.openQuests && QuestUtil::ModifyQuestList(_list->quests, *changed.openQuests))
        UpdateCategory();
}

// ---- Times ----

void OpenEventsManager::UpdateTime()
{
    // A time of 0 means no event, and the time left is not touched. After the end it stops at
    // zero.
    if (GetValidTime() != 0)
        _timeLeft = TimeSpan::FromMilliseconds(std::max<int64_t>(0, GetValidTime() - ClockManager::serverTime()));
}

// The day on which the event began is the first.
int OpenEventsManager::CalcOpenDays() const
{
    // Dates are compared, not hours: an event begun at 23:00 is in its second day at 01:00. A
    // clock before the start gives 1.
    const DateTime first = DateUtil::TimestampToServerDateTime(CategoryOpenTime()).GetDate(),
                   today = DateUtil::TimestampToServerDateTime(ClockManager::serverTime()).GetDate();
    return std::max(0, (today - first).GetDays()) + 1;
}

bool OpenEventsManager::RefreshCategoryCnt()
{
    const int categoryCnt = int(_categories.size());
    // Once all categories are open, there is nothing more to count.
    if (_categoryCnt >= categoryCnt)
        return false;
    // Tells the caller whether the number changed. With 7 categories and 2 open, the third day
    // gives 3 and true; a second call on that day gives false.
    const int before = std::exchange(_categoryCnt, std::min(CalcOpenDays(), categoryCnt));
    return _categoryCnt != before;
}

// ---- What the screens show ----

std::shared_ptr<Quest> OpenEventsManager::FindQuest(int id) const
{
    // Suspended quests are treated as if the player did not have them. _list must be set.
    const auto quest = std::ranges::find_if(
        _list->quests, [id](const auto& quest) { return quest->sheetId == id && quest->state != QuestState::SUSPEND; });
    return quest == _list->quests.end() ? nullptr : *quest;
}

template<class T> static T& FindOrAdd(std::vector<T>& list, std::string_view name)
{
    // The reference returned is good until the next entry is added to the same list. New names go
    // to the end, so the order is that of the table.
    const auto found = std::ranges::find(list, name, &T::name);
    return found == list.end() ? list.emplace_back(T{.name = std::string(name)}) : *found;
}

static void SortMissionList(std::vector<OEEvt>& events)
{
    std::ranges::stable_sort(events, {}, [](const OEEvt& event) {
        const auto& quest = event.mission;
        // Quests with a higher sorting order come first, then lower ids. Entries without a quest
        // go last and, as the sort is stable, keep the order of the table.
        return quest ? std::tuple(0, -QuestUtil::QuestState2SortingOrder(quest->state), quest->sheetId) : std::tuple(1, 0, 0);
    });
}

void OpenEventsManager::UpdateCategory()
{
    _categories.clear();
    _treasureBoxes.clear();
    _finalRewards.clear();
    // AddMission counts up from here, so without the reset each rebuild would add to the last one.
    // _gaugePoint is not reset and keeps its value if no box has a quest with goals.
    _missionCnt = _doneCnt = 0;
    _isRedMarkButton = false;
    for (const OpenEventDef* def : OpenQuestDB::Get().GetAllDefs()) {
        const auto quest = FindQuest(def->id);
        // A quest that the player does not have gives state 0; the box or reward is shown all the
        // same.
        const OEGoal goal{def->id, quest ? quest->state : 0, def->min, def->rewards()};
        if (def->type == OEFinalReward::finalRewardType) {
            _finalRewards.push_back({goal});
        } else if (def->type == OETreasureBox::treasureBoxType) {
            _treasureBoxes.push_back({goal});
            // Each box with a goal sets the same gauge, so the last one in the table counts.
            if (quest && !quest->goals.empty())
                _gaugePoint = quest->goals[0].done;
            _isRedMarkButton |= goal.state == QuestState::RESOLVED;
        } else {
            AddMission(*def, quest);
        }
    }
    // Sorted only now, when all missions have been added.
    for (OEEvtCategory& category : _categories)
        for (OEEvtContent& content : category.contents)
            SortMissionList(content.events);
}

void OpenEventsManager::AddMission(const OpenEventDef& def, const std::shared_ptr<Quest>& quest)
{
    OEEvtCategory& category = FindOrAdd(_categories, def.Category());
    OEEvtContent& content = FindOrAdd(category.contents, def.Contents());
    content.events.push_back({def.desc, quest, def.rewards()});
    // Counts the table's missions, also those without a quest, so that the percentage refers to
    // the whole event.
    _missionCnt++;
    if (quest && quest->state == QuestState::RESOLVED)
        category.isRedMark = content.isRedMark = _isRedMarkButton = true;
    if (quest && quest->state == QuestState::DONE)
        _doneCnt++;
}

// Worked out in floats as the server does: 97 of 97 are 99 %.
int OpenEventsManager::GetFinalRewardPercent() const
{
    // Also keeps the division below from a count of zero.
    if (_missionCnt < 1 || _doneCnt < 1)
        return 0;
    const float percentOfOne = 100 / float(_missionCnt);
    return int(percentOfOne * float(_doneCnt));
}

void OpenEventsManager::SetSelectTreasureBoxRewards(int sheetId, const std::vector<Reward>& rewards)
{
    _selectedSheetId = sheetId;
    _selectedRewards = rewards;
}
