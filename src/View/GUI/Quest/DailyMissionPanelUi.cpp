/*
 * Supplies the mission panel with the missions of one period, chosen by _missionType and
 * _pointType. GetList picks the quests of a type that are valid at this time; one type becomes the
 * sorted rows, the other the point boxes. Claims pass through BeforeClaim, which drops them if the
 * missions have been reset meanwhile.
 */
#include "View/GUI/Quest/DailyMissionPanelUi.h"

#include "DB/DailyMissionDB.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IMissionManager.h"
#include "Protocol/QuestCommands.h"

COMPONENT(DailyMissionPanelUi)

Quests DailyMissionPanelUi::GetList(int type)
{
    Quests found;
    for (const QuestPtr& quest : IMissionManager::Get().GetQuests()) {
        const DailyMissionDef* def = DailyMissionDB::Get().FindDef(quest->sheetId);
        if (!def)
            continue;
        // Written into the shared quest itself, so other holders see it as well. It is set before
        // the filter, hence also for quests that are left out here.
        quest->sortingOrder = def->seq;
        if (def->type == type && QuestUtil::IsValidTimeRange(*quest))
            found.push_back(quest);
    }
    return found;
}

Quests DailyMissionPanelUi::GetMissions() const
{
    Quests missions = GetList(_missionType);
    QuestUtil::SortBy_MissionDone_And_SeqNo(missions);
    return missions;
}

static int GetThreshold(const std::shared_ptr<Quest>& pointQuest)
{
    return pointQuest->goals.empty() ? 0 : pointQuest->goals[0].cnt;
}

void DailyMissionPanelUi::UpdateClearPointRewardBar()
{
    Quests pointQuests = GetList(_pointType);
    // The boxes stand in rising order of their goals: 60, 20 and 100 become 20, 60 and 100. Equal
    // goals keep the manager's order.
    std::ranges::stable_sort(pointQuests, {}, GetThreshold);
    // Boxes without a quest are given null. Quests beyond the last box get none, but still count
    // for the end of the bar.
    for (size_t i = 0; i < _clearPointRewardBt.size(); i++)
        ShowBox(i, i < pointQuests.size() ? pointQuests[i] : nullptr);
    const auto last = std::ranges::max_element(pointQuests, {}, GetThreshold);
    // The bar runs from 0 to the highest goal, so one bar spans all the boxes.
    ShowPoints(last == pointQuests.end() ? nullptr : last->get(), 0);
}

std::optional<MissionPanelUi::Record> DailyMissionPanelUi::FindRecord(const Quest& quest) const
{
    const DailyMissionDef* def = DailyMissionDB::Get().FindDef(quest.sheetId);
    return def ? std::optional(Record{def->reward, def->shortCut}) : std::nullopt;
}

void DailyMissionPanelUi::FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back)
{
    row.UpdateWithDailyMission(
        quest, [this](const QuestPtr& clicked) { ClaimOrPreview(clicked, Claim::Row); },
        [this](const QuestPtr& clicked) { OnClickEntryGotoButton(clicked); }, back);
}

void DailyMissionPanelUi::Send(const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError)
{
    // Only claiming everything sets the last flag; a single row and a box are sent alike.
    NetSend(NetMissionReward(ids, true, claim == Claim::All), std::move(onResult), std::move(onError));
}

// Yesterday's missions give nothing any more.
void DailyMissionPanelUi::BeforeClaim(std::function<void()> claim)
{
    // The claim is moved into the callback, so it stays alive even if the check answers after this
    // method has returned.
    ContentResetUtil::CheckDailyMissionResetWithResetMsg(IfOpen([claim = std::move(claim)](bool hasReset) {
        if (!hasReset)
            claim();
    }));
}
