#pragma once
#include "Engine/Ui/UISprite.h"
#include "Ports/IOpenEventsManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A mission of the open event in a list. Its buttons carry the ids "GoTo" and "Get".
class OEEventListViewItem : public UIListEntry {
public:
    void UpdateWith(const OEEvt& event, Color back);

private:
    void UpdateStatus(const Quest* mission);

    Ref<UISprite> _back;
    Ref<UILabel> _evtDesc, _count;
    Ref<Object> _gotoMission, _get, _complete;
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    FIELDS_ON(OEEventListViewItem, UIListEntry, _back, _evtDesc, _count, _gotoMission, _get, _complete, Rewards)
};
