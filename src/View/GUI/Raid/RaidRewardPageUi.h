#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Net/Entity/WorldRaid.h"
#include "View/GUI/Base/UiCtrl.h"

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
    std::vector<Ref<UIProgressBar>> _progressBarUi;    // fights in the raid before, and in this one
    std::vector<Ref<UILabel>> _battleCnts;
    std::vector<WorldRaidRewardInfo> _rewardInfoes;
    FIELDS_ON(RaidRewardPageUi, UiCtrl, _prevSeasonRanking, _personalContributionRanking, _progressBarUi, _battleCnts)
    METHODS(RaidRewardPageUi, OnClickRewardInfoBt, OnClickRewardBt, OnClickGotoGuildShop)
};
