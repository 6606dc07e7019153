#pragma once
#include "View/GUI/Quest/MissionPanelUi.h"

// The achievements. Their points fill one box after the other, so the bar shows the present one's range.
class AchievementPanelUi : public MissionPanelUi {
private:
    Quests GetMissions() const override;
    void UpdateClearPointRewardBar() override;
    std::optional<Record> FindRecord(const Quest& quest) const override;
    void FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back) override;
    void Send(const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError) override;
    std::vector<Reward> GetGiven(const CompleteQuestResult& result, const Quest& quest) const override;

    static Quests GetList(int type);

    std::vector<Ref<UILabel>> _points;    // the scale, from the beginning of the range to its end
    FIELDS_ON(AchievementPanelUi, MissionPanelUi, _points)
};
