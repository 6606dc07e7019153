#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/CompleteQuest.h"
#include "Entity/Quest.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A reward of the arena and what it takes: points for taking part, or a place in the ranking.
class ArenaRewardEntryUi : public Component {
public:
    void ShowCondition(std::string_view points);
    void ShowCondition(int bestRank1b);    // that the player must have reached
    void ShowReward(const std::vector<Reward>& rewards, int questState, Color frame, std::function<void()> onClaim);
    void ShowHeader(std::string_view text, Color frame);    // no reward: says something about those that follow
    void OnClickClaim();

private:
    Ref<UILabel> _condition, _rewardDesc;
    Ref<UISprite> _BackFrame, _tierSp, _tierGradeSp;
    Ref<Object> _content, _activeReward, _completeReward, _BackDimmer, _NotComplete;
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    std::function<void()> _onClaim;
    FIELDS_ON(ArenaRewardEntryUi, Component, _condition, _rewardDesc, _BackFrame, _content, _activeReward, _completeReward,
        _BackDimmer, _NotComplete, Rewards)
    MAYBE(ArenaRewardEntryUi, _tierSp, _tierGradeSp)
    METHODS(ArenaRewardEntryUi, OnClickClaim)
};

// Quests of the arena whose rewards the player takes one by one or all at once.
class ArenaQuestPageUi : public UiCtrl {
public:
    void OnClick_GetAllRewards();

    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;

protected:
    using OnClaimed = std::function<void(CompleteQuestResult&)>;

    virtual Quests GetQuests() const = 0;    // in the order of the list
    virtual void ShowHeader() = 0;
    virtual std::string GetHeaderRow() const { return {}; }                                 // above the quests; empty: none
    virtual std::vector<Reward> FillRow(ArenaRewardEntryUi& row, int sheetId) const = 0;    // the reward
    virtual void Claim(std::vector<int> sheetIds, OnClaimed onClaimed) = 0;

    static void TellOfNewDay();    // the quests that the player saw are over

private:
    void ClaimOne(int sheetId, const std::vector<Reward>& rewards);

    Ref<UIListView> _rewardListView;
    Ref<UISmartButton> getRewardsButton;
    std::vector<int> _resolvedQuestIDs;    // whose rewards wait
    FIELDS_ON(ArenaQuestPageUi, UiCtrl, _rewardListView, getRewardsButton)
    METHODS(ArenaQuestPageUi, OnClick_GetAllRewards)
};

// For taking part today.
class ArenaJoinRewardPageUi : public ArenaQuestPageUi {
    Quests GetQuests() const override;
    void ShowHeader() override;
    std::string GetHeaderRow() const override;
    std::vector<Reward> FillRow(ArenaRewardEntryUi& row, int sheetId) const override;
    void Claim(std::vector<int> sheetIds, OnClaimed onClaimed) override;

    Ref<UILabel> _MyJointPointValue;
    FIELDS_ON(ArenaJoinRewardPageUi, ArenaQuestPageUi, _MyJointPointValue)
};

// For the best place that the player ever had.
class ArenaMissionRewardPageUi : public ArenaQuestPageUi {
    Quests GetQuests() const override;
    void ShowHeader() override;
    std::vector<Reward> FillRow(ArenaRewardEntryUi& row, int sheetId) const override;
    void Claim(std::vector<int> sheetIds, OnClaimed onClaimed) override;

    Ref<UILabel> _myGradeTopRankLb;
    Ref<UISprite> _myGradeTopRankTierSp, _myGradeTopRankTierGradeSp;
    FIELDS_ON(ArenaMissionRewardPageUi, ArenaQuestPageUi, _myGradeTopRankLb, _myGradeTopRankTierSp, _myGradeTopRankTierGradeSp)
};
