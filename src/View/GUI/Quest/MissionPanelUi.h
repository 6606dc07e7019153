#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Quest/ClaimAll.h"
#include "View/GUI/Quest/MissionEntryUiCtrl.h"
#include "View/GUI/Quest/MissionRewardButtonUiCtrl.h"

// A page of the mission screen: quests in a list, and the points that they bring with the boxes that wait for them. Rewards are
// taken one by one or all at once.
class MissionPanelUi : public UiCtrl {
public:
    void OnInit() override;
    void OnQuestChanged();
    void OnClick_GetAllRewards();

protected:
    using QuestPtr = std::shared_ptr<Quest>;
    enum class Claim { Row, Box, All };
    struct Record {    // of a quest, in the table of its kind
        std::string_view reward;
        int shortCut;
    };

    virtual Quests GetMissions() const = 0;    // in the order of the list
    virtual void UpdateClearPointRewardBar() = 0;
    virtual std::optional<Record> FindRecord(const Quest& quest) const = 0;
    virtual void FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back) = 0;
    virtual void Send(const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError) = 0;
    virtual void BeforeClaim(std::function<void()> claim) { claim(); }
    virtual std::vector<Reward> GetGiven(const CompleteQuestResult& result, const Quest& /*quest*/) const
    {
        return result.basicRewards;
    }

    void ShowBox(size_t place, const QuestPtr& pointQuest);                           // none: the box hides
    void ShowPoints(const Quest* pointQuest, int from);                               // null: the bar is empty
    void ShowPoints(const Quest& pointQuest, const std::vector<int>& clearPoints);    // the bar has as long a piece for each
    void ClaimOrPreview(const QuestPtr& quest, Claim claim);
    void OnClickEntryGotoButton(const QuestPtr& quest);

    std::vector<Ref<MissionRewardButtonUiCtrl>> _clearPointRewardBt;    // by their thresholds

private:
    void UpdateMissionListView();
    void NoteIfResolved(const Quest& quest);

    Ref<UIListView> _itemListView;
    Ref<UIProgressBar> _achieveSlider;
    Ref<UILabel> _score, _maxScore, _resolvedCnt;
    Ref<UISmartButton> getRewardsButton;

    Quests _questList;
    ClaimAll::Ids _resolvedQuestIDs;    // whose rewards wait: boxes first
    ClaimAll _claimAll;
    FIELDS_ON(MissionPanelUi, UiCtrl, _itemListView, _achieveSlider, _clearPointRewardBt, _score, getRewardsButton)
    MAYBE(MissionPanelUi, _maxScore, _resolvedCnt)
    METHODS(MissionPanelUi, OnClick_GetAllRewards)
};
