#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/WorldRaid.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/ProgressBarUi.h"

// How the raid before ended for the player and his guild, and what he gets for it.
class RaidRewardPageUi : public UiCtrl {
public:
    void Setup(std::vector<WorldRaidRewardInfo> rewardInfos);
    void OnClickRewardInfoBt();
    void OnClickRewardBt();
    void OnClickGotoGuildShop();
    void OnRefresh(int flags) override;

private:
    Ref<UILabel> _prevSeasonRanking, _personalContributionRanking;
    std::vector<Ref<ProgressBarUi>> _progressBarUi;    // fights in the raid before, and in this one
    std::vector<WorldRaidRewardInfo> _rewardInfoes;
    FIELDS_ON(RaidRewardPageUi, UiCtrl, _prevSeasonRanking, _personalContributionRanking, _progressBarUi)
    METHODS(RaidRewardPageUi, OnClickRewardInfoBt, OnClickRewardBt, OnClickGotoGuildShop)
};
