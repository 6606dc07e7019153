#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Quest.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct LostTowerAchievementDef;

class LostTowerAchievementEntryUi : public UIListEntry {
public:
    using OnClickReward = std::function<void(int index)>;

    void Setup(const LostTowerAchievementDef& achDef, const Quest& quest, OnClickReward onClickRewardGetBt);
    void OnClickRewardGetBt() { _onClickRewardGetBt(index); }

private:
    Ref<UILabel> _title;
    std::vector<Ref<RewardEntryUiCtrl>> _rewardUis;
    Ref<Object> _rewardGetBtGo, _rewardCompleteGo, _notReachedGo;
    OnClickReward _onClickRewardGetBt;
    FIELDS_ON(LostTowerAchievementEntryUi, UIListEntry, _title, _rewardUis, _rewardGetBtGo, _rewardCompleteGo, _notReachedGo)
    METHODS(LostTowerAchievementEntryUi, OnClickRewardGetBt)
};

// What the points of the lost tower earn, all days together.
class LostTowerAchievementMainUi : public UiCtrl {
public:
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

    // All achievements in the order of the list. The server only tells of those that are under way.
    static Quests BuildList(const Quests& reported);

private:
    void Claim(int index);

    Ref<UILabel> _myScore;
    Ref<UIListView> _rewardsListView;
    Quests _sortedQuests;
    FIELDS_ON(LostTowerAchievementMainUi, UiCtrl, _myScore, _rewardsListView)
};
