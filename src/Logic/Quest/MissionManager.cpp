/*
 * Keeps the list of daily and weekly missions that belongs to the player's record, and keeps their
 * red marks and the popup in step with it. The list comes with the player's status; without a
 * server it is made from samples and filled up with the missions bound to hours. Changes are
 * written into that list first, and only then are marks, listeners and popup served from it. Once
 * a minute the marks are worked out anew, since time alone can change them.
 */
#include "Logic/Quest/MissionManager.h"

#include "DB/DailyMissionDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IScreens.h"
#include "View/GUI/Quest/DailyMissionPopupUiParam.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(MissionManager)

// The missions of a new player without a server.
static std::shared_ptr<QuestListStatus> MakeSampleMissions()
{
    static constexpr struct {
        int id, goal;
    } samples[] = {{201000, 1}, {201010, 2}, {201020, 1}, {202010, 4}, {202020, 5}, {203000, 7}, {203010, 8}, {299801, 10},
        {299802, 20}, {299803, 30}, {299804, 40}, {299805, 50}, {299901, 50}, {299902, 100}, {299903, 150}};
    auto status = std::make_shared<QuestListStatus>();
    for (const auto& [id, goal] : samples)
        status->quests.push_back(std::make_shared<Quest>(id, QuestState::GOING, goal, 0));
    return status;
}

// What waits for its hour asks for nothing else. Older saved games lack some of it, new ones hold it as begun.
static void AddTimedMissions(Quests& quests)
{
    for (const DailyMissionDef* def : DailyMissionDB::Get().GetAllDefs()) {
        // A begin of -1 marks a mission that is not bound to hours.
        if (def->beginTimeOfDay() == -1)
            continue;
        const auto held = std::ranges::find(quests, def->id, &Quest::sheetId);
        if (held == quests.end())
            quests.push_back(std::make_shared<Quest>(def->id, QuestState::RESOLVED, 1, 1));
        else if ((*held)->state == QuestState::GOING)
            *held = std::make_shared<Quest>(def->id, QuestState::RESOLVED, 1, 1);
    }
}

void MissionManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // Has to come before AddTimedMissions, which needs a list to add to.
    if (!status->dailyQuestListStatus && FrontInfo::_offlineTest())
        status->dailyQuestListStatus = MakeSampleMissions();
    if (FrontInfo::_offlineTest())
        AddTimedMissions(status->dailyQuestListStatus->quests);
    // The list held so far stays in use.
    if (!status->dailyQuestListStatus)
        return;
    _status = status->dailyQuestListStatus;
    UpdateRedMarks();
}

void MissionManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.dailyQuests)
        return;
    if (QuestUtil::ModifyQuestList(_status->quests, *changed.dailyQuests)) {
        UpdateRedMarks();
        LogicEvents::onQuestModified();
    }
    // Comes after the list was modified, because the popup looks for the new state there. It is
    // tried even if ModifyQuestList returned false.
    ShowQuestPopup(changed.dailyQuests->changed);
}

// Only the first change may open the popup.
void MissionManager::ShowQuestPopup(const std::vector<QuestChange>& changes) const
{
    if (changes.empty() || IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Quest))
        return;
    // The change itself only names the mission; whether it is resolved is read from the list.
    for (const auto& quest : _status->quests)
        if (quest->sheetId == changes[0].sheetId && quest->state == QuestState::RESOLVED) {
            if (const DailyMissionDef* def = DailyMissionDB::Get().FindDef(quest->sheetId); def && def->type == 1)
                IScreens::Get().LoadStaticUi(DailyMissionPopupUiParam::screen, DailyMissionPopupUiParam{.quest = quest});
            return;
        }
}

void MissionManager::OnEverySeconds()
{
    const int64_t minute = ClockManager::serverTime() / TimeStampConst::Minute;
    // Stores the new minute and compares the old one in a single step, so of the calls within one
    // minute only the first does the work.
    if (std::exchange(_checkedMinute, minute) != minute)
        UpdateRedMarks();
}

void MissionManager::UpdateRedMarks() const
{
    IQuestRedMarkManager::Get().UpdateRedmark(RedMarkIndex::quest_daily, _status->quests, true, 1, 102);
    IQuestRedMarkManager::Get().UpdateRedmark(RedMarkIndex::quest_weekly, _status->quests, true, 2, 103);
}

Quests MissionManager::GetQuests() const { return QuestUtil::FilterOutSuspendQuests(_status->quests); }

bool MissionManager::IsExistRewardable(int missionType) const
{
    return QuestUtil::ContainsResolvedQuests(_status->quests, true, missionType, missionType);
}

std::string MissionManager::GetDailyMissionDesc(const DailyMissionDef& def) const
{
    std::string desc = def.Desc();
    if (def.beginTimeOfDay() == -1)
        return desc;
    // The table's hours are the server's, the text shows the device's. Without a server there is
    // nothing to convert.
    const int64_t toDevice = FrontInfo::_offlineTest() ? 0 : ClockManager::Get().c2sOffsetTimeMsec();
    for (const auto& [place, time] : {std::pair("{a}", def.beginTimeOfDay()), std::pair("{b}", def.endTimeOfDay())}) {
        // The added day keeps the remainder from going negative: 2:00 with an offset of -9 hours
        // gives -7 + 24 = 17. With 20:00 and +9 hours, 53 % 24 gives 5.
        const int64_t local = (time + toDevice + TimeStampConst::Day) % TimeStampConst::Day;    // it may begin the day before
        const std::string hour = std::to_string(TimeSpan::FromMilliseconds(local).GetHours());
        // Replaces every occurrence and goes on behind the inserted hour. The 3 below is the
        // length of a placeholder, so new ones must have that length too.
        for (size_t at = 0; (at = desc.find(place, at)) != std::string::npos; at += hour.size())
            desc.replace(at, 3, hour);
    }
    return desc;
}
