#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Event/RubyBoosterEventPopupUiParam.h"

struct CrystalBoosterActionResult;

// Who won how much lately.
class ChargingEventsCrystalBoosterUserListEntry : public Component {
public:
    void UpdateData(const std::string& userName, int count);

private:
    Ref<UILabel> _userName, _crystalCount;
    FIELDS_ON(ChargingEventsCrystalBoosterUserListEntry, Component, _userName, _crystalCount)
};

// The crystal booster: crystals for a pull, and more of them back. Its reels come to rest on the digits of the win.
class RubyBoosterEventPopupUi : public UiCtrlT<RubyBoosterEventPopupUiParam> {
public:
    void OnClickHandle();

    void OnCreate() override { _restHeight = _handle->GetLocalPosition().y; }
    void OnInit() override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    enum class State { Idle, Start, Run, Stop };
    static constexpr size_t reelCount = 5;

    int GetUses() const;
    int GetPrice() const;
    int GetMostToWin() const;
    int64_t GetEndTime() const;
    void ShowCounts();
    void ShowTime();
    void Begin(const CrystalBoosterActionResult& result);
    void Step();
    void TurnReel(size_t reel);
    bool IsTurning(size_t reel) const;
    void Rewind();
    void ShowMachine();
    void OnWinShown();

    Ref<UILabel> _title, _desc1, _day, _remainingTime, _maxLimitCrystal, _curStepCrystal, _curHaveCrystal, _count;
    std::vector<Ref<UITexture>> _numbers;          // the reels, from the last digit to the first: strips with all digits
    std::vector<Ref<Object>> _levers, _latches;    // up and down, left and right
    Ref<Object> _handle, _downArrow, _chatObj, _privateBg;
    Ref<UIListView> _acquirementListView;

    State _machineState = State::Idle;
    int _won = 0;
    float _time = 0, _handleHeight = 0, _restHeight = 0;
    float _heights[reelCount] = {};    // how far each reel has turned; a tenth is a digit
    float _latchAngles[2] = {};
    int _seen[reelCount] = {};    // how often it showed its digit
    FIELDS_ON(RubyBoosterEventPopupUi, UiCtrl, _title, _desc1, _day, _remainingTime, _maxLimitCrystal, _curStepCrystal,
        _curHaveCrystal, _count, _numbers, _levers, _latches, _handle, _downArrow, _chatObj, _privateBg, _acquirementListView)
    METHODS(RubyBoosterEventPopupUi, OnClickHandle)
};
