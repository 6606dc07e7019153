/*
 * Runs the page for inviting people from outside the game and lists the reward tiers. A click asks
 * INimboFriends or opens a popup, and results come back as the events that OnInit listens to. For
 * the social network the path is login, list of friends, invitation, and at last
 * NetInviteSNSFriend with the ids, whose answer sets the invite count.
 */
#include "View/GUI/Friend/GameFriendsInviteUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Ports/IGameFriendsManager.h"
#include "Protocol/FriendCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Friend/GFInvitePopUpUiParam.h"
#include "View/GUI/Friend/InvitePopups.h"
#include "View/GUI/Quest/MissionRewards.h"

COMPONENT(GameFriendsInviteListEntry)
COMPONENT(GameFriendsInviteUiCtrl)

void GameFriendsInviteListEntry::UpdateList(const InviteRewardInfo& tier)
{
    _InviteCount->SetText(tier.inviteDesc);
    // The format holds a backslash followed by an n, not a line break character.
    _Goal->SetText(tier.clear ? Format("{0}\\n({1})", Tr("달성"), Tr("보상우편지급")) : Tr("미달성"));
    missionRewards::ShowIn(_Entry, tier.rewards);
}

void GameFriendsInviteUiCtrl::OnInit()
{
    Listen(INimboFriends::onNimboFriends, [this](const auto& friends) { OnRequestFriendsAtNimbo(friends); });
    Listen(INimboFriends::onFacebookFriends, [this](const auto& friends) { OnRequestFriendsAtFacebook(friends); });
    Listen(INimboFriends::onFacebookInvited, [this](const auto& ids) { OnInviteCompletionHandler(ids); });
    // A login goes straight on to the request for friends, so the player need not click again.
    Listen(INimboFriends::onFacebookLogin, [] { invitePopups::AskForFacebookFriends(); });
}

void GameFriendsInviteUiCtrl::OnRefresh(int)
{
    const IGameFriendsManager& friends = IGameFriendsManager::Get();
    _InviteCount->SetText(Tr("{0} 명", friends.GetInviteQuestCount()));
    _InviteLimitPerDay->SetText(Format("{0} / {1}", friends.GetInviteCount(), NimboFriendsConst::InvitesLimit));
    _InvitesListView->Rows<GameFriendsInviteListEntry>(
        friends.GetInviteRewards(), [](GameFriendsInviteListEntry& row, const InviteRewardInfo& tier) { row.UpdateList(tier); });
}

// ---- Friends of the publisher's platform ----

void GameFriendsInviteUiCtrl::OnClickInviteNimbo()
{
    // The limit is checked before the device, so a player who has used it up is told so
    // everywhere.
    if (IGameFriendsManager::Get().GetInviteCount() >= NimboFriendsConst::InvitesLimit)
        return talk::Tell(Tr("일일초대 횟수(20명)를 초과하였습니다."));
    if (!QvApplication::IsMobileAndroid())
        return invitePopups::TellError("스마트폰에서 사용가능한 기능입니다.");
    const std::string login = INimboFriends::Get().GetLoginType();
    // The request goes out only for these two logins, as && stops before it for others. The
    // friends arrive later in OnRequestFriendsAtNimbo.
    if ((login == "platform" || login == "guest") && !INimboFriends::Get().RequestFriendsAtNimbo())
        invitePopups::TellError("친구리스트를 불러올 수 없습니다.");
}

void GameFriendsInviteUiCtrl::OnRequestFriendsAtNimbo(const std::vector<SNSFriendInfo>& friends)
{
    // The popup's type stays at its default, Nimbo, which its click handler requires before it
    // invites.
    if (friends.empty())
        talk::Tell(Tr("초대_가능한_님보_친구가_없습니다"));
    else
        Open(GFInvitePopUpUiParam{.friends = friends});
}

// ---- Friends of the social network ----

void GameFriendsInviteUiCtrl::OnClickInviteFacebook() { Open(UiId::FacebookInvitePopUpUi); }

void GameFriendsInviteUiCtrl::OnRequestFriendsAtFacebook(const std::vector<SNSFriendInfo>& friends)
{
    // The list only decides whether there is someone to invite; InviteFacebookFriend takes no
    // argument.
    if (friends.empty())
        talk::Tell(Tr("초대_가능한_페이스북_친구가_없습니다"));
    else
        INimboFriends::Get().InviteFacebookFriend();
}

void GameFriendsInviteUiCtrl::OnInviteCompletionHandler(const std::vector<std::string>& ids)
{
    // No ids means that nobody was invited, and ids[0] below needs at least one.
    if (ids.empty())
        return;
    talk::Send(*this, NetInviteSNSFriend(InviteType::Facebook, ids), [this, first = ids[0]](const InviteGameResult& result) {
        // The server's count replaces the old one before Refresh shows it against the limit.
        IGameFriendsManager::Get().SetInviteCount(result.inviteCnt);
        Refresh();
        talk::Tell(Tr("님에게 친구요청이 완료되었습니다.", first));
    });
}

void GameFriendsInviteUiCtrl::OnClickInviteEtc() { Open(UiId::ETCInvitePopUpUi); }
