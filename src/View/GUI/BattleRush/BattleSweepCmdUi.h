#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/StageResult.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/BattleRush/SweepParams.h"
#include "View/GUI/Controls/UISmartButton.h"

struct StageDef;

// A row in the popups before a battle: it wins a stage once or many times without a fight, for tickets. It only shows for stages
// with three stars.
class BattleSweepCmdUi : public UiCtrl {
public:
    using OnSweepResult = std::function<void(const SweepStageResult&)>;

    // Without a handler the result opens a popup of its own.
    void DoInit(bool isResweeping, OnSweepResult customSweepResultHandler = {});
    void DoUpdate(const StageDef& stage, int partyType);
    void SetMenuEnabled(bool enabled);

    void OnClickSweep() { TrySweep(1); }
    void OnClickSweep10() { TrySweep(_multiSweepCnt); }

private:
    struct Counts {
        int possible = 0, most = 0;
    };
    Counts CountSweeps() const;
    std::string GetCaption(int count) const;
    void TrySweep(int count);
    bool TryPay(int count, int cost) const;    // false: something is not enough, and the player was told
    void Sweep(int count);
    void ShowResult(const SweepStageResult& result);

    Ref<UISprite> _sweepItemIcon;
    Ref<UILabel> _sweepItemCnt;
    Ref<UISmartButton> _sweepBt, _sweep10Bt;

    bool _isResweeping = false;
    const StageDef* _stageDef = nullptr;
    int _multiSweepCnt = 1, _partyType = 0;
    OnSweepResult _customSweepResultHandler;
    FIELDS_ON(BattleSweepCmdUi, UiCtrl, _sweepItemIcon, _sweepItemCnt, _sweepBt, _sweep10Bt)
    METHODS(BattleSweepCmdUi, OnClickSweep, OnClickSweep10)
};
