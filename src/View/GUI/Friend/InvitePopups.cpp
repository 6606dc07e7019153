/*
 * Serves the popups for inviting people from outside the game: a list of people from the platform,
 * messages and mails, and the rewards of the social network. The list takes its people from the
 * parameter it was opened with. The rewards popup only starts a login or a request for friends;
 * the answers reach GameFriendsInviteUiCtrl as events.
 */
#include "View/GUI/Friend/InvitePopups.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"

COMPONENT(GameFriendsInvitePopUpListEntry)
COMPONENT(GameFriendsInvitePopUpUiCtrl)
COMPONENT(GameFriendsInviteEtcPopUpUiCtrl)
COMPONENT(GameFriendsFacebookRewardPopUpUiCtrl)

void invitePopups::TellError(std::string_view textKey) { talk::Tell(Tr(textKey), Tr("에러")); }

void invitePopups::AskForFacebookFriends()
{
    constexpr int count = 20;
    // A false result is reported at once; the friends themselves come later through
    // onFacebookFriends.
    if (!INimboFriends::Get().RequestFriendsAtFacebook(count))
        TellError("친구리스트를 불러올 수 없습니다.");
}

// ---- The platform ----

void GameFriendsInvitePopUpListEntry::UpdateList(const SNSFriendInfo& person)
{
    _Portrait->Load(person.profileImageUrl);
    _Name->SetText(PlayerText::ToPlain(person.nickName));
}

void GameFriendsInvitePopUpUiCtrl::OnTest()
{
    GFInvitePopUpUiParam param;
    for (const char* name : {"Robin", "Juniper", "Wren", "Ash"})
        param.friends.push_back({.nickName = name});
    SetUiParam(param);
}

void GameFriendsInvitePopUpUiCtrl::OnInit()
{
    // Rows and clicks both use _uiParam->friends, the clicks by index, so that list must not
    // change while the popup shows it.
    _FriendsListView->Rows<GameFriendsInvitePopUpListEntry>(
        _uiParam->friends, [](GameFriendsInvitePopUpListEntry& row, const SNSFriendInfo& person) { row.UpdateList(person); },
        [this](GameFriendsInvitePopUpListEntry&, int index) { OnClickInviteButton(_uiParam->friends[size_t(index)]); });
}

void GameFriendsInvitePopUpUiCtrl::OnClickInviteButton(const SNSFriendInfo& person)
{
    if (!QvApplication::IsMobileAndroid())
        return;
    // A person who blocks messages is never invited, whatever the type. Of the types only Nimbo
    // invites here; for the others a click does nothing.
    if (person.messageBlocked)
        talk::Tell(Tr("상대방이 메시지 수신거부 상태입니다."));
    else if (_uiParam->type == GFInvitePopUpUiParam::Nimbo)
        INimboFriends::Get().InviteFriend();
}

// ---- Messages and mails ----

void GameFriendsInviteEtcPopUpUiCtrl::OnInit()
{
    title = Tr("엠버베일");
    // Needs the title set above. For a player called Robin the text starts with the title and then
    // Robin, each in square brackets.
    message = Format("[{0}][{1}]{2}.", title, IPlayerManager::Get().GetPlayerData().name, Tr("님이 당신을 초대합니다"));
}

void GameFriendsInviteEtcPopUpUiCtrl::OnClickSMS()
{
    if (QvApplication::IsMobileAndroid())
        INimboFriends::Get().SendSMS(title, message);
}

void GameFriendsInviteEtcPopUpUiCtrl::OnClickEMail()
{
    if (QvApplication::IsMobileAndroid())
        INimboFriends::Get().SendEmail(title, message);
}

// ---- The social network ----

void GameFriendsFacebookRewardPopUpUiCtrl::OnInit()
{
    missionRewards::ShowIn({_firstRewardEntry, _roofRewardEntry}, MiscDB::Get().facebookInviteRewards());
}

void GameFriendsFacebookRewardPopUpUiCtrl::OnClickInviteFacebook()
{
    if (!QvApplication::IsMobileAndroid())
        return invitePopups::TellError("스마트폰에서 사용가능한 기능입니다.");
    // An id shows that the player is logged in already, so the friends are asked for at once. A
    // missing record or an empty id leads to the login first, whose event then makes the same
    // request.
    const MyFacebookInfo* own = INimboFriends::Get().GetMyFacebookInfo();
    if (own && !own->appScopeId.empty())
        invitePopups::AskForFacebookFriends();
    else if (!INimboFriends::Get().LoginAtFacebook())
        QvDebug::Log("Failure Facebook login");
}
