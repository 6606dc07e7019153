#pragma once
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/GUI/BattleReady/DungeonPanel.h"

// Before a battle in a special dungeon: a lobby with several levels.
class SDBattleReadyPopupUi : public UiCtrlT<SDBattleReadyPopupUiParam> {
public:
    void UpdateStageInfo();    // after the parameter was replaced
    void OnClickRankingButton();
    void OnClickHelpButton();

    void OnTest() override;
    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    bool IsBoss() const { return _uiParam->stageType == StageType::Boss; }
    int GetPartyType() const;

    Ref<DungeonPanel> _dungeonPanel;
    Ref<UISmartButton> _rankingBtn, _helpBtn;
    FIELDS_ON(SDBattleReadyPopupUi, UiCtrl, _dungeonPanel)
    MAYBE(SDBattleReadyPopupUi, _rankingBtn, _helpBtn)
    METHODS(SDBattleReadyPopupUi, OnClickRankingButton, OnClickHelpButton)
};

// The same against a boss, for tickets.
class BossBattleReadyPopupUi : public SDBattleReadyPopupUi {
public:
    void OnTest() override;

private:
    FIELDS_ON(BossBattleReadyPopupUi, SDBattleReadyPopupUi)
};
