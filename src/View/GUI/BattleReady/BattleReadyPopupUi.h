/*
 * Declares a popup that works on one stage at a time, through a StagePanel for its detail and a
 * BattleSweepCmdUi beside it. The start button's handler goes straight to DoBattleStart, while
 * both fast victory handlers end in WinAtOnce and differ only in the clear point they pass, 4 or
 * 2. The refresh, update and lazy update hooks are all overridden.
 */
#pragma once
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/GUI/BattleReady/StagePanel.h"
#include "View/GUI/BattleRush/BattleSweepCmdUi.h"

// Before a battle of the campaign: what it costs and gives. From here on to the party.
class BattleReadyPopupUi : public UiCtrlT<BattleReadyPopupUiParam> {
public:
    void OnClickBattleStart() { DoBattleStart(); }
    void OnClickPlusBt();
    void OnClickFastVictory() { WinAtOnce(4); }
    void OnClickFastVictory_1star() { WinAtOnce(2); }

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void UpdateEntries();
    void UpdateFee();
    void UpdateLock();
    std::string FindLockReason() const;
    void DoBattleStart();
    void OfferStamina();
    void GoToParty();
    void WinAtOnce(int clearPoint);

    Ref<StagePanel> _stagePanel;
    Ref<Object> _currFeeUi, _dailyLimitGo;
    Ref<UISprite> _currFeeIcon, _feeIcon, _battleReadyBtLockImg;
    Ref<UILabel> _currFeeLb, _feeLb, _totayClearCntLeft, _dailyClearLimit;
    Ref<UISmartButton> _battleReadyBt, _plusBt, _fastVictoryBt;
    Ref<BattleSweepCmdUi> _sweepCmdUi;

    // Null until a stage is set. It is a plain pointer, so the popup holds no share in the
    // definition.
    const StageDef* _stageDef = nullptr;
    bool _isBattleStreakChecked = false;
    // _fastVictoryBt is left out here because MAYBE lists it on its own below.
    FIELDS_ON(BattleReadyPopupUi, UiCtrl, _stagePanel, _currFeeUi, _dailyLimitGo, _currFeeIcon, _feeIcon, _battleReadyBtLockImg,
        _currFeeLb, _feeLb, _totayClearCntLeft, _dailyClearLimit, _battleReadyBt, _plusBt, _sweepCmdUi)
    MAYBE(BattleReadyPopupUi, _fastVictoryBt)
    METHODS(BattleReadyPopupUi, OnClickBattleStart, OnClickPlusBt, OnClickFastVictory, OnClickFastVictory_1star)
};
