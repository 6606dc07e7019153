#pragma once
#include "Entity/RewardTables.h"
#include "View/GUI/Attention/AttentionUiParam.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// The next reward for days in all.
class AccAttentionEntryUi : public Component {
public:
    void UpdateWith(const AttentionAccRewardInfo& reward, bool isActive);

private:
    Ref<UILabel> _Day;
    Ref<Object> _Dimmer, _rewardGet, _rewardGetDisable;
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    FIELDS_ON(AccAttentionEntryUi, Component, _Day, _Dimmer, _rewardGet, _rewardGetDisable, Rewards)
};

// A day in a row of days, and the VIP points that it brings.
struct AttentionContinuousInfo {
    int nDay = 0, nVipPoint = 0, nBonus = 0;
    bool bLast = false;    // of the row
};

class ContinuousAttentionEntryUi : public Component {
public:
    void UpdateWith(const AttentionContinuousInfo& day, bool isActive, bool isDone);

private:
    Ref<UILabel> _Day, _VipPoint, _Bonus;
    Ref<Object> _doneReward, _activeReward, _Dimmer;
    FIELDS_ON(ContinuousAttentionEntryUi, Component, _doneReward, _activeReward, _Dimmer)
    MAYBE(ContinuousAttentionEntryUi, _Day, _VipPoint, _Bonus)
};

// The attendance of this month: a reward for each day, and one for the days in all, which the player takes himself.
class AttentionUiCtrl : public UiCtrlT<AttentionUiParam> {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClickCheckAccAttention();
    void OnClickViewInfo();
    void OnClickExplain();

private:
    void OnClickDay(int day);
    const AttentionAccRewardInfo* FindAccReward(int id) const;

    Ref<UIListView> _Daily_AttentionListView;
    Ref<AccAttentionEntryUi> _acc_attentionEntry;
    Ref<UILabel> _AccAttentionCount, _AttentionStatus, _AttentionMonthValue;
    std::vector<AttentionRewardInfo> rewardList;    // both as they were when the board opened
    std::vector<AttentionAccRewardInfo> acc_rewardList;
    FIELDS_ON(AttentionUiCtrl, UiCtrl, _Daily_AttentionListView, _acc_attentionEntry, _AccAttentionCount, _AttentionStatus,
        _AttentionMonthValue)
    METHODS(AttentionUiCtrl, OnClickCheckAccAttention, OnClickViewInfo, OnClickExplain)
};

// Explains the three kinds of rewards.
class AttentionEffectUiCtrl : public UiCtrlT<AttentionEffectUiParam> {
public:
    void OnInit() override;

private:
    Ref<UILabel> _title, _DescLabel;
    std::vector<Ref<UILabel>> _ConditionLevels, _ConditionValues;
    FIELDS_ON(AttentionEffectUiCtrl, UiCtrl, _title, _DescLabel, _ConditionLevels, _ConditionValues)
};
