#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Quest.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

class FacebookFriendsInviteQuestsListEntry : public UIListEntry {
public:
    void UpdateQuest(const Quest& quest, const QuestInfo& info);

private:
    Ref<Object> _dimmer, _resolve;
    Ref<UISmartButton> _bt;
    Ref<UILabel> _questName, _questDesc, _questOption, _questCount;
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;
    FIELDS_ON(FacebookFriendsInviteQuestsListEntry, UIListEntry, _dimmer, _resolve, _bt, _questName, _questDesc, _questOption,
        _questCount, _rewards)
};

// The event of inviting friends from the social network: how many came, what that brings, and how long it goes on.
class FacebookFriendsInvitePopUpUiCtrl : public UiCtrl {
public:
    static void Open();    // on phones; asks for the quests first

    void OnClickInviteButton();
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnRefresh(int flags) override;

private:
    void OnClickRewardBt(int questId);

    Ref<UIListView> _questList;
    Ref<UILabel> _title, _invitedCount, _remainingDay, _remainingTime;
    int64_t _shownSeconds = -1;
    FIELDS_ON(FacebookFriendsInvitePopUpUiCtrl, UiCtrl, _questList, _title, _invitedCount, _remainingDay, _remainingTime)
    METHODS(FacebookFriendsInvitePopUpUiCtrl, OnClickInviteButton)
};
