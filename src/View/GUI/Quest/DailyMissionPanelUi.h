#pragma once
#include "View/GUI/Quest/MissionPanelUi.h"

// The missions of the day, or of the week: the layout says which.
class DailyMissionPanelUi : public MissionPanelUi {
private:
    Quests GetMissions() const override;
    void UpdateClearPointRewardBar() override;
    std::optional<Record> FindRecord(const Quest& quest) const override;
    void FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back) override;
    void Send(const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError) override;
    void BeforeClaim(std::function<void()> claim) override;

    static Quests GetList(int type);    // that can be done at this time of day

    int _missionType = 1, _pointType = 102;    // of DailyMissionDB
    FIELDS_ON(DailyMissionPanelUi, MissionPanelUi, _missionType, _pointType)
};
