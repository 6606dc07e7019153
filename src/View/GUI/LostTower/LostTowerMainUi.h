#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/UserThumbUi.h"

struct LostTowerDef;

// A floor of the tower. The one on which the player stands shows what awaits him, those below are locked.
class LostTowerFloorListEntryUi : public UIListEntry {
public:
    using OnClickAction = std::function<void(int floor)>;

    void Setup(int currFloor, bool isMaxFloor, OnClickAction onClickAction);
    void OnClickActionBt() { _onClickAction(index); }

private:
    void ShowAction(bool isCurrent);
    void ShowPlayer(bool isCurrent);

    Ref<UILabel> _floorNo;
    Ref<UISprite> _actionBattleSp, _actionBuffSp, _actionTreasureSp, _LockSp, _midFloorBlockSp;
    Ref<Object> _actionBgEffectGo, _mostTopDecoSp, _mostBottomDecoSp;
    Ref<UISmartButton> _actionBt;
    std::vector<Ref<UISprite>> _normFloorBlockSp;
    Ref<UserThumbUi> _playerThumbUi;
    OnClickAction _onClickAction;
    FIELDS_ON(LostTowerFloorListEntryUi, UIListEntry, _floorNo, _actionBattleSp, _actionBuffSp, _actionTreasureSp, _LockSp,
        _midFloorBlockSp, _actionBgEffectGo, _mostTopDecoSp, _mostBottomDecoSp, _actionBt, _normFloorBlockSp, _playerThumbUi)
    METHODS(LostTowerFloorListEntryUi, OnClickActionBt)
};

// The lost tower: floor by floor down, each with a battle, a slate or treasure. Every day it begins anew.
class LostTowerMainUi : public UiCtrl {
public:
    void OnClickRankingBt();
    void OnClickShopBt();
    void OnClickRewardBt();
    void OnClickGuideBt();
    void OnClickInitBt();

    void OnTest() override;
    void OnInit() override;
    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    enum class State { None, Moving, SlateSelUi };

    void OnLostTowerStatusModified();
    void CountDownToReset();
    void TryDescend();
    void Descend();
    void Arrive(int floor);
    void StandAt(int floor);

    void OnClickFloorAction(int floor);
    void GoToBattle(const LostTowerDef& floor);
    void PrepareParty(const LostTowerDef& floor, StageDifficultyType difficulty);
    void ChooseSlate();
    void AskForReset(int64_t ticketNo);
    void LeaveAfterReset(std::string_view text);

    Ref<UIListView> _towerListView;
    Ref<UIProgressBar> _floorProgressBar;
    std::vector<Ref<UILabel>> _slateBuffVals;    // attack, defence, health
    Ref<UILabel> _score, _treasureOpenCnt, _resetTime;
    Ref<UISmartButton> _initBt, _shopBt;
    Ref<Object> _background;    // follows the floors more slowly, as if it were far behind them
    float _backgroundSpeed = 0.5f;
    float _upStairMoveTime = 0.5f;    // seconds

    State _state{};
    int _currFloor = 0;    // where the list stands
    int _wantFloor = 0;    // where the player is
    bool _needRefreshListViewEntries = true;
    FIELDS_ON(LostTowerMainUi, UiCtrl, _towerListView, _floorProgressBar, _slateBuffVals, _score, _treasureOpenCnt, _resetTime,
        _initBt, _shopBt, _background, _backgroundSpeed, _upStairMoveTime)
    METHODS(LostTowerMainUi, OnClickRankingBt, OnClickShopBt, OnClickRewardBt, OnClickGuideBt, OnClickInitBt)
};
