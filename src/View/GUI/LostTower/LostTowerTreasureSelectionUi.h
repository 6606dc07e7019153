/*
 * Declares the treasure floor screen and the two parts it repeats, the box and the milestone
 * button. Neither part reads the tower status: the screen works out what they show and gives each
 * a callback, so that a click comes back to OpenBox or TakeReward with the right index.
 */
#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/LostTower/LostTowerParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A treasure box: free, or for gems.
class LostTowerTreasureSelEntryUi : public Component {
public:
    // What a box shows, worked out anew by the screen at each refresh. The box itself keeps only
    // the callback.
    struct Look {
        int gemCnt = 0;    // 0: free
        bool isTenthFloor = false, purchased = false;
    };
    void Setup(const Look& look, std::function<void()> onClick);
    // Calls without a test, so Setup must have run before with a real function; an empty
    // std::function throws.
    void OnClickTreasure() { _onClick(); }

private:
    Ref<Object> _freeRootGo, _paidRootGo, _closedBoxGo, _openedBoxGo;
    Ref<UILabel> _gemCnt;
    Ref<UISmartButton> _buyBt;
    Ref<UISprite> _closeBoxSp, _openBoxSp;
    std::function<void()> _onClick;
    FIELDS_ON(LostTowerTreasureSelEntryUi, Component, _freeRootGo, _paidRootGo, _closedBoxGo, _openedBoxGo, _gemCnt, _buyBt,
        _closeBoxSp, _openBoxSp)
    METHODS(LostTowerTreasureSelEntryUi, OnClickTreasure)
};

// The reward for a number of boxes, all floors together.
class LostTowerRewardButtonUiCtrl : public Component {
public:
    void UpdateWith(int state, int point, std::function<void()> clickComplete);    // a QuestState
    // Works in each state; TakeReward decides whether the click claims, previews or does nothing.
    void OnClickBt() { _clickComplete(); }

private:
    Ref<Object> _back, _openedBox, _closedBox;
    Ref<UILabel> _point;
    std::function<void()> _clickComplete;
    FIELDS_ON(LostTowerRewardButtonUiCtrl, Component, _back, _openedBox, _closedBox, _point)
    METHODS(LostTowerRewardButtonUiCtrl, OnClickBt)
};

// The treasure floor of the lost tower. The player opens as many boxes as he likes; then he goes on to the next floor.
class LostTowerTreasureSelectionUi : public UiCtrlT<LostTowerTreasureSelectionUiParam> {
public:
    void OnClickCloseBt();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.layout = DashboardLayoutType::TitleOnly};
    }

private:
    void ShowTexts(const LostTowerStatus& status);
    void ShowRewards(const LostTowerStatus& status);
    void OpenBox(int box);
    void TakeReward(int index);
    void LeaveFloor();

    // The index is the box number sent with the purchase, and the size is the number of boxes that
    // closing the floor reckons with.
    std::vector<Ref<LostTowerTreasureSelEntryUi>> _entryUis;
    // Index i is the same milestone here, in _finalRewardUis and in the MiscDB tables, so those
    // must be at least as long as this list.
    std::vector<Ref<LostTowerRewardButtonUiCtrl>> _clearPointRewardBt;
    std::vector<Ref<RewardEntryUiCtrl>> _finalRewardUis;
    Ref<UIProgressBar> _achieveSlider;
    Ref<UILabel> _upperGuideText, _accumCntGuideText, _accBoxCount;
    Ref<UISmartButton> _closeBt;
    // The floor at OnInit; it stays the same when the status moves on.
    int _currFloor = 0;
    FIELDS_ON(LostTowerTreasureSelectionUi, UiCtrl, _entryUis, _clearPointRewardBt, _finalRewardUis, _achieveSlider,
        _upperGuideText, _accumCntGuideText, _accBoxCount, _closeBt)
    METHODS(LostTowerTreasureSelectionUi, OnClickCloseBt)
};
