#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/DropDownUi.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Quest/ClaimAll.h"
#include "View/GUI/Quest/HeroMissionEntryUiCtrl.h"

// The missions about single heroes, and how many heroes the player has.
class HeroMissionPanelUi : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnChangedQuests();
    void UpdateMissionListView(int gradeidx);    // 0: heroes of all birth grades
    void OnClick_GetAllRewards();
    void OnClickEntryRewardButton(const std::shared_ptr<Quest>& quest);

private:
    void SetupHeroInfos();

    Ref<UILabel> _heroCount, _resolvedCnt;
    std::vector<Ref<UILabel>> _starts;    // how many heroes have that many stars
    Ref<DropDownUi> _gradeFilter;
    Ref<UIListView> _missionListView;
    Ref<UISmartButton> _allRewardsBt;

    std::vector<HeroMission> _heroMissionList;
    ClaimAll::Ids _resolvedQuestIds;    // of all grades
    ClaimAll _claimAll;
    int gradeindex = 0;
    FIELDS_ON(HeroMissionPanelUi, UiCtrl, _heroCount, _starts, _gradeFilter, _missionListView, _allRewardsBt)
    MAYBE(HeroMissionPanelUi, _resolvedCnt)
    METHODS(HeroMissionPanelUi, OnClick_GetAllRewards)
};
