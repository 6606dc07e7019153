#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/BattleResult/BattleResultUiParam.h"
#include "View/SceneManagers/HomeEventBroker.h"

struct StageDef;

// What came of a battle: a page for the victory or the defeat, and all ways that lead on from there. The battle ends with it.
class BattleResultMainUi : public UiCtrlT<BattleResultUiParam>, public IBusyScreen {
public:
    // ---- For its pages ----

    const StageDef& GetStageDef() const { return *_stageDef; }
    bool HasChapterEndingDialog() const;
    int GetFailureCondition() const;    // a PopupConditionType: which offers a defeat brings; -1: none
    bool _allowEscapeKey = false;       // not before the page shows its buttons

    void OnClickHomeBt();
    void OnClickChaptermapBt();
    void OnClickRetryBt();
    void OnClickPrevStageBt();
    void OnClickNextStageBt();
    void OnClickOKBt();
    void OnClickStatisticsBt();

    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;
    bool IsBusy() const override { return !_allowEscapeKey; }

private:
    void OnClickArena();
    void CountFailure() const;
    bool TryToPlayChapterEndingDialog();
    void GoToReadyPopup(StageId stageId) const;
    void GoToNeighbour(int stageId);

    int _stageIdForUiTest = 10101;
    bool _isVictoryForUiTest = true;

    const StageDef* _stageDef = nullptr;
    CtrlManager _cm{*this};
    FIELDS_ON(BattleResultMainUi, UiCtrl, _stageIdForUiTest, _isVictoryForUiTest)
};
