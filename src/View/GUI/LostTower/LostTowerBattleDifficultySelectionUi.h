#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/LostTower/LostTowerParams.h"
#include "View/GUI/Slots/UserThumbUi.h"

// One of the parties that wait on a floor, and what a victory over it adds to the next one.
class LostTowerBattleDifficultySelEntryUi : public Component {
public:
    using OnClick = std::function<void(StageDifficultyType)>;

    void Setup(const LostTowerEnemy& enemy, StageDifficultyType difficulty, LostTowerFloorAction next, OnClick onClick);
    void OnClickEnter();
    void OnClickEnemyInfo();
    void OnClickFastVictory();    // for developers

private:
    void ShowReward(LostTowerFloorAction next);

    Ref<UISprite> backFrameSp, _buffRewardSp, _treasureRewardSp;
    Ref<UserThumbUi> _userThumbUi;
    Ref<UILabel> _npcName, _npcPower, _difficulty, _rewardLb;
    Ref<UISmartButton> _fastVictoryBt;
    LostTowerEnemy _enemy;
    int _power = 0;
    StageDifficultyType _difficultyType{};
    OnClick _onClick;
    FIELDS_ON(LostTowerBattleDifficultySelEntryUi, Component, backFrameSp, _buffRewardSp, _treasureRewardSp, _userThumbUi,
        _npcName, _npcPower, _difficulty, _rewardLb, _fastVictoryBt)
    METHODS(LostTowerBattleDifficultySelEntryUi, OnClickEnter, OnClickEnemyInfo, OnClickFastVictory)
};

// A floor of the lost tower is won against an easy, a normal or a hard party: the player chooses.
class LostTowerBattleDifficultySelectionUi : public UiCtrlT<LostTowerBattleDifficultySelectionUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    std::vector<Ref<LostTowerBattleDifficultySelEntryUi>> _selEntryUis;    // by difficulty
    FIELDS_ON(LostTowerBattleDifficultySelectionUi, UiCtrl, _selEntryUis)
};
