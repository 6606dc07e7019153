#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Event/EventPageUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A goal of an event, and what it gives.
class ChargingEventsListEntryType1 : public Component {
public:
    void UpdateData(const Quest& quest, const QuestInfo& info, bool isBought, std::function<void()> onClaim);
    void OnClickRewardBt() { _onClaim(); }

private:
    Ref<UILabel> _eventDesc, _count;
    Ref<UIProgressBar> _progress;
    Ref<Object> _dimmer, _complete, _getRewardBt, _disabledRewardBt;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    std::function<void()> _onClaim;
    FIELDS_ON(ChargingEventsListEntryType1, Component, _eventDesc, _count, _progress, _dimmer, _complete, _getRewardBt,
        _disabledRewardBt, _entries)
    METHODS(ChargingEventsListEntryType1, OnClickRewardBt)
};

// A page with goals in a list.
class EventQuestPageUi : public EventPageUi {
protected:
    void ShowContent(bool keepScrollPos) override;
    virtual bool IsBought() const { return true; }    // else nothing can be taken yet
    virtual void Claim(const QuestInfo& info) = 0;

private:
    Ref<UIListView> _eventListView;
    FIELDS_ON(EventQuestPageUi, EventPageUi, _eventListView)
};

// Using crystals, getting items, clearing stages: whoever does it gets something.
class ChargingEventsDepletionPageUiCtrl : public EventQuestPageUi {
private:
    void Claim(const QuestInfo& info) override;
};

// Rewards for levels. The player buys them once, and takes them as he grows.
class ChargingEventsListPageUiCtrl : public EventQuestPageUi {
public:
    void OnClickBuyBt();

private:
    void ShowContent(bool keepScrollPos) override;
    bool IsBought() const override;
    void Claim(const QuestInfo& info) override;
    void Buy();

    Ref<UISmartButton> _buyBt;
    FIELDS_ON(ChargingEventsListPageUiCtrl, EventQuestPageUi, _buyBt)
    METHODS(ChargingEventsListPageUiCtrl, OnClickBuyBt)
};
