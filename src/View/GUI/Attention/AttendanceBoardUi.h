#pragma once
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Ports/IAttentionDataManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A day on an attendance board, with all its rewards.
class AttendanceBoardEntryUi : public Component {
public:
    enum class State { Claimable, NotReached, Claimed };    // in the order of the list
    void UpdateWith(const AttentionRewardBaseInfo& day, State state, Color back);

private:
    Ref<UISprite> _back;
    Ref<UILabel> _rewardLimitDay;
    Ref<Object> _backDimmer, _rewardGet, _rewardGetDisable, _rewardComplete;
    std::vector<Ref<RewardEntryUiCtrl>> _rewardEntryUiCtrl;
    FIELDS_ON(AttendanceBoardEntryUi, Component, _back, _rewardLimitDay, _backDimmer, _rewardGet, _rewardGetDisable,
        _rewardComplete, _rewardEntryUiCtrl)
};

// The attendance board of a new player, or of one who came back: the layout says which. Days that were reached can be taken until
// the event ends.
class AttendanceBoardUi : public UiCtrl {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    using DayState = AttendanceBoardEntryUi::State;

    const AttentionInfo* FindInfo() const;
    DayState GetState(int day) const;
    void ShowDays();
    void ShowHero();
    void ShowTimeLeft(int64_t left);
    void OnClickDay(int index);
    template<class Command> void Claim(const AttentionRewardBaseInfo& day);

    bool _isComeback = false;
    Ref<UILabel> _totalAttentionDay, _attentionDay, _eventEndDay, _eventEndTime;
    Ref<UIListView> _attentionRewardListView;
    Ref<UITexture> _npcText, _title;

    std::vector<AttentionRewardBaseInfo> _days;    // in the order of the list
    int64_t _shownSeconds = -1;
    int _shownDay = 0;
    bool _isPassable = false, _isOver = false;
    FIELDS_ON(AttendanceBoardUi, UiCtrl, _isComeback, _totalAttentionDay, _attentionDay, _eventEndDay, _eventEndTime,
        _attentionRewardListView, _npcText, _title)
};
