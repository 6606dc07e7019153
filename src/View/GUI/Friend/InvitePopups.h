/*
 * Declares the popups that lead to invitations outside the game, and two helpers that the invite
 * page uses as well. The list popup gets its people through GFInvitePopUpUiParam; the other two
 * take no parameter and prepare what they need in OnInit.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Friend/GFInvitePopUpUiParam.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/Util/WebPicture.h"

namespace invitePopups {
    // Takes a key for Tr and not a finished text, so callers must not translate it first.
    void TellError(std::string_view textKey);
    void AskForFacebookFriends();
}

class GameFriendsInvitePopUpListEntry : public UIListEntry {
public:
    void UpdateList(const SNSFriendInfo& person);

private:
    Ref<WebPicture> _Portrait;
    Ref<UILabel> _Name;
    FIELDS_ON(GameFriendsInvitePopUpListEntry, UIListEntry, _Portrait, _Name)
};

// People whom the publisher's platform knows.
class GameFriendsInvitePopUpUiCtrl : public UiCtrlT<GFInvitePopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    // The person is an element of _uiParam->friends, so the reference holds only as long as the
    // parameter does.
    void OnClickInviteButton(const SNSFriendInfo& person);

    Ref<UIListView> _FriendsListView;
    FIELDS_ON(GameFriendsInvitePopUpUiCtrl, UiCtrl, _FriendsListView)
};

// Hands an invitation to the device's own messages or mails.
class GameFriendsInviteEtcPopUpUiCtrl : public UiCtrl {
public:
    void OnClickSMS();
    void OnClickEMail();
    void OnInit() override;

private:
    // Set in OnInit and sent unchanged by both clicks.
    std::string title, message;
    FIELDS_ON(GameFriendsInviteEtcPopUpUiCtrl, UiCtrl)
    METHODS(GameFriendsInviteEtcPopUpUiCtrl, OnClickSMS, OnClickEMail)
};

// What inviting people of the social network brings.
class GameFriendsFacebookRewardPopUpUiCtrl : public UiCtrl {
public:
    void OnClickInviteFacebook();
    void OnInit() override;

private:
    Ref<RewardEntryUiCtrl> _firstRewardEntry, _roofRewardEntry;
    FIELDS_ON(GameFriendsFacebookRewardPopUpUiCtrl, UiCtrl, _firstRewardEntry, _roofRewardEntry)
    METHODS(GameFriendsFacebookRewardPopUpUiCtrl, OnClickInviteFacebook)
};
