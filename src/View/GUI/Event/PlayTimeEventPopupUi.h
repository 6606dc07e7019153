/*
 * Declares the popup of the play-time event and the entry that shows one of its rewards. The popup
 * uses the same entry type for the rows of its list and for the last reward outside of it, and a
 * click on either comes back to the popup with the reward's index.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A reward for minutes played.
class PlayTimeEventEntryUi : public Component {
public:
    void Setup(int entryIdx, std::function<void(int entryIdx)> onClickClaimBt);
    // Works only after Setup, which sets the callback and the index.
    void OnClickClaimBt() { _onClickClaimBt(_entryIdx); }

private:
    // The index among all rewards of the event, which is also what the server is sent.
    int _entryIdx = 0;
    std::function<void(int)> _onClickClaimBt;
    Ref<UILabel> _title, _rewardName;
    Ref<RewardEntryUiCtrl> _rewardUi;
    Ref<UISmartButton> _claimBt;
    Ref<Object> _stateActivate, _stateComplete;
    FIELDS_ON(PlayTimeEventEntryUi, Component, _title, _rewardName, _rewardUi, _claimBt, _stateActivate, _stateComplete)
    METHODS(PlayTimeEventEntryUi, OnClickClaimBt)
};

// The rewards of the play-time event. The last one stands beside the others.
class PlayTimeEventPopupUi : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void ShowTimes();
    void OnClickClaimBt(int entryIdx);

    Ref<UITexture> _headerTex;
    Ref<UILabel> _subTitle, _playTime, _remainTimeDay, _remainTimeHours;
    Ref<UIListView> _listView;
    // Holds the reward with the highest index, so the list has one row fewer than there are
    // rewards. Hidden while the status is unknown.
    Ref<PlayTimeEventEntryUi> _finalEntryUi;
    FIELDS_ON(PlayTimeEventPopupUi, UiCtrl, _headerTex, _subTitle, _playTime, _remainTimeDay, _remainTimeHours, _listView,
        _finalEntryUi)
};
