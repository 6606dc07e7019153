/*
 * Stands between the buttons of a page's layout and the BattleResultMainUi above it. Clicks on the
 * ways out go straight to that parent, which also knows the stage; only the button that stops a
 * streak is handled by the page itself. A derived page decides when ShowButtons and
 * StartStreakCountdown are due.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/BattleResult/BattleResultMainUi.h"
#include "View/GUI/Controls/UISmartButton.h"

// What both pages of a result share: the buttons that lead on, and the next battle of a streak, which begins by itself.
class BattleResultPageUi : public UiCtrlT<BattleResultUiParam> {
public:
    void OnClickHomeBt() { GetResultUi().OnClickHomeBt(); }
    void OnClickWorldmapBt() { GetResultUi().OnClickChaptermapBt(); }
    void OnClickRetryBt() { GetResultUi().OnClickRetryBt(); }
    void OnClickPrevStageBt() { GetResultUi().OnClickPrevStageBt(); }
    void OnClickNextStageBt() { GetResultUi().OnClickNextStageBt(); }
    void OnClickOKBt() { GetResultUi().OnClickOKBt(); }
    void OnClickStatisticsBt() { GetResultUi().OnClickStatisticsBt(); }
    void OnClickStreakEnterStopBt();

    // A derived page that overrides this has to call it, or the buttons are in view from the
    // start.
    void OnInit() override;
    // Drives the countdown; an override that does not call it leaves the streak standing.
    void OnUpdate() override;

protected:
    BattleResultMainUi& GetResultUi() const;
    const StageDef& GetStageDef() const { return GetResultUi().GetStageDef(); }
    void ShowCaption(UILabel& number, UILabel& name) const;
    bool CanFightAgain() const;    // against rivals only from their own screens
    void ShowButtons();            // the player may go on
    void SkewCamera(float seconds) const;
    void StartStreakCountdown();
    void ContinueStreak();

    Ref<UISmartButton> _homeBt, _okBt;
    // Root of the buttons, hidden from OnInit until ShowButtons.
    Ref<Object> _bottomButtonsGo;

private:
    static bool HasNewsAtHome();

    Ref<Object> _StreakEnterNoticeRootGo;
    Ref<UILabel> _streakEnterTimeLeftLb, _streakSuccessLb, _streakFailureLb;
    // Seconds until the next battle; 0 while no countdown runs.
    float _battleStreakTimeLeft = 0;
    FIELDS_ON(BattleResultPageUi, UiCtrl, _homeBt, _bottomButtonsGo, _StreakEnterNoticeRootGo, _streakEnterTimeLeftLb,
        _streakSuccessLb, _streakFailureLb)
    MAYBE(BattleResultPageUi, _okBt)
    METHODS(BattleResultPageUi, OnClickHomeBt, OnClickWorldmapBt, OnClickRetryBt, OnClickPrevStageBt, OnClickNextStageBt,
        OnClickOKBt, OnClickStatisticsBt, OnClickStreakEnterStopBt)
};
