#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Quest.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// What somebody on the war's map asks the player for, with exactly two rewards.
class GwarNpcMissionEntryUi : public UIListEntry {
public:
    void UpdateWith(const std::shared_ptr<Quest>& quest);

private:
    Ref<UILabel> _point, _questName, _questDesc, _currPerformCount;
    std::vector<Ref<RewardEntryUiCtrl>> _entryRewards;
    FIELDS_ON(GwarNpcMissionEntryUi, UIListEntry, _point, _questName, _questDesc, _currPerformCount, _entryRewards)
};
