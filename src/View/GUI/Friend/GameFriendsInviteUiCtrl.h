/*
 * Declares the page for inviting people and the row for one reward tier. The page fills its rows
 * from the friends' manager at each refresh, while its private handlers take what the
 * INimboFriends events bring.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Ports/INimboFriends.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Enough as a forward declaration, since this header only takes the type by reference.
struct InviteRewardInfo;

// What the player gets for so many people who came.
class GameFriendsInviteListEntry : public UIListEntry {
public:
    void UpdateList(const InviteRewardInfo& tier);

private:
    Ref<UILabel> _InviteCount, _Goal;
    std::vector<Ref<RewardEntryUiCtrl>> _Entry;
    FIELDS_ON(GameFriendsInviteListEntry, UIListEntry, _InviteCount, _Goal, _Entry)
};

// The page for inviting people who don't play yet. Only phones know such people.
class GameFriendsInviteUiCtrl : public UiCtrl {
public:
    void OnClickInviteNimbo();
    void OnClickInviteFacebook();
    void OnClickInviteEtc();

    void OnTest() override { SetNeedRefresh(); }
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    // OnInit ties these three to events, so they run when an answer comes and not within the click
    // that led to it.
    void OnRequestFriendsAtNimbo(const std::vector<SNSFriendInfo>& friends);
    void OnRequestFriendsAtFacebook(const std::vector<SNSFriendInfo>& friends);
    void OnInviteCompletionHandler(const std::vector<std::string>& ids);

    Ref<UILabel> _InviteCount, _InviteLimitPerDay;
    Ref<UIListView> _InvitesListView;
    FIELDS_ON(GameFriendsInviteUiCtrl, UiCtrl, _InviteCount, _InviteLimitPerDay, _InvitesListView)
    METHODS(GameFriendsInviteUiCtrl, OnClickInviteNimbo, OnClickInviteFacebook, OnClickInviteEtc)
};
