/*
 * Declares a list row that shows one stage and is redrawn as a whole on each call, keeping no
 * stage itself.
 */
#pragma once
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct StageDef;

// A stage in the list of a dungeon's levels.
class SDStageThumbUi : public Component {
public:
    void UpdateThumbUi(const StageDef& stage, bool isSelected);
    static bool IsUnlocked(const StageDef& stage);

private:
    Ref<Object> _starUi, _rockSp, _selectedSp;
    // Entry i is lit from a clear grade of i + 1 on.
    std::vector<Ref<Object>> _starSpArray;
    Ref<UILabel> _titleLb, _levelLb;
    Ref<RewardEntryUiCtrl> _rewardEntryUi;
    FIELDS_ON(SDStageThumbUi, Component, _starUi, _rockSp, _selectedSp, _starSpArray, _titleLb, _levelLb, _rewardEntryUi)
};
