#pragma once
#include "Logic/Option/GeneralOption.h"
#include "View/GUI/BattleReady/StagePanel.h"
#include "View/GUI/BattleRush/BattleSweepCmdUi.h"

// What the popups of special, boss and weekly dungeons share: a dungeon's levels, one of them in detail, its entries and its price.
// It remembers which level the player fought last.
class DungeonPanel : public UiCtrl {
public:
    struct Dungeon {
        std::vector<const StageDef*> stages;
        int partyType = 0;
        std::optional<std::vector<int>> GeneralOption::*memory = nullptr;    // the places of the last levels, by dungeon
        int memoryCell = -1;
        int wantedLevel = -1;    // -1: the last one
        std::string title;       // none: the stage's own
    };
    void Show(Dungeon dungeon);
    void SetOpenToday(bool isOpen);
    const StageDef* GetStage() const { return _level < _dungeon.stages.size() ? _dungeon.stages[_level] : nullptr; }

    void OnClickBattleStart();
    void OnClickPlusBt();
    void OnClickSweepCmdUiToggleBt();

    void OnInit() override;
    void OnEnableUI() override { _isBattleStreakChecked = false; }
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    int GetRememberedLevel() const;
    void RememberLevel() const;
    size_t FindFirstLevel() const;
    void UpdateEntries();
    void UpdateFee();
    void UpdateStart();
    bool TryStart();
    bool CanSweep() const;

    Ref<UIListView> _stageListView;
    Ref<StagePanel> _stagePanel;
    Ref<Object> _dailyLimitGo, _feeGo, _feeHeldGo;
    Ref<UILabel> _totayClearCntLeft, _dailyClearLimit, _fee, _fee0;
    Ref<UISprite> _feeIcon, _feeIcon0;
    Ref<UISmartButton> _startBt, _plusBt, _sweepCmdUiToggleBt;
    Ref<BattleSweepCmdUi> _sweepCmdUi;

    Dungeon _dungeon;
    size_t _level = 0;
    bool _isOpenToday = true, _isBattleStreakChecked = false;
    FIELDS_ON(DungeonPanel, UiCtrl, _stageListView, _stagePanel, _dailyLimitGo, _feeGo, _feeHeldGo, _totayClearCntLeft,
        _dailyClearLimit, _fee, _fee0, _feeIcon, _feeIcon0, _startBt, _plusBt, _sweepCmdUiToggleBt, _sweepCmdUi)
    METHODS(DungeonPanel, OnClickBattleStart, OnClickPlusBt, OnClickSweepCmdUiToggleBt)
};
