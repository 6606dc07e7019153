#pragma once
#include "Engine/Ui/UILabel.h"
#include "Ports/IGameFriendsManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/UserThumbUi.h"

// A person in one of the friends' lists. What the buttons on it do is up to the page.
class FriendEntryUi : public UIListEntry {
public:
    void Show(const GameFriendInfo& person);
    void Show(const InviteFriendInfo& request);

private:
    void Show(const Reward& portrait, int lv, const std::string& name, const std::string& kingdom, int64_t time);

    Ref<UserThumbUi> _Portrait;
    Ref<UILabel> _Lv, _UserName, _GuildName, _ConnectionTime;
    FIELDS_ON(FriendEntryUi, UIListEntry, _Portrait, _Lv, _UserName, _GuildName, _ConnectionTime)
};
