#pragma once
#include "Engine/Ui/UIInput.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"

struct GameFriendInfo;

// The pages of the friends screen about people who play already.

class GameFriendsListUiCtrl : public UiCtrl {
public:
    void OnClickPublisherWeb();
    void OnTest() override;
    void OnRefresh(int flags) override;

private:
    void OnClickDeleteFriend(const GameFriendInfo& person);

    Ref<UIListView> _FriendsListView;
    Ref<UILabel> _FriendsCount;
    Ref<Object> _emptyMark;
    FIELDS_ON(GameFriendsListUiCtrl, UiCtrl, _FriendsListView, _FriendsCount, _emptyMark)
    METHODS(GameFriendsListUiCtrl, OnClickPublisherWeb)
};

// People who would like to be the player's friends.
class GameFriendsRequestUiCtrl : public UiCtrl {
public:
    void OnTest() override;
    void OnRefresh(int flags) override;

private:
    void Answer(int64_t requestId, bool reject);

    Ref<UIListView> _RequestsListView;
    Ref<Object> _emptyMark;
    FIELDS_ON(GameFriendsRequestUiCtrl, UiCtrl, _RequestsListView, _emptyMark)
};

// Looks for people by name. Without a name it shows whom the server recommends.
class GameFriendsAddUiCtrl : public UiCtrl {
public:
    void OnClickSearchBtn();
    void OnTest() override;
    void OnInit() override { _SearchInput->SetValue(""); }
    void OnRefresh(int flags) override;

private:
    void OnClickRequestFriend(const GameFriendInfo& person);

    std::vector<int64_t> _asked;    // need no second request
    Ref<UIListView> _AdditionsListView;
    Ref<UIInput> _SearchInput;
    Ref<Object> _emptyMark;
    FIELDS_ON(GameFriendsAddUiCtrl, UiCtrl, _AdditionsListView, _SearchInput, _emptyMark)
    METHODS(GameFriendsAddUiCtrl, OnClickSearchBtn)
};
