/*
 * Runs three pages about people who play: friends, received requests and people to befriend. Each
 * OnRefresh reads the people from IGameFriendsManager and rebuilds the rows through ShowPeople,
 * whose click callback leads to a command for the server. The handler of the answer first stores
 * the new state, in the manager or in _asked, and then calls Refresh, so the rows follow what the
 * server has accepted.
 */
#include "View/GUI/Friend/FriendPages.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IGameFriendsManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/FriendCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Friend/FriendEntryUi.h"
#include "View/GUI/Friend/GameFriendsMainUiCtrl.h"
#include "View/GUI/GameConfig/AccountTools.h"

COMPONENT(GameFriendsListUiCtrl)
COMPONENT(GameFriendsRequestUiCtrl)
COMPONENT(GameFriendsAddUiCtrl)

// The friends screen refreshes its pages; alone they do so themselves.
static void ShowSamples(UiCtrl& page)
{
    GameFriendsMainUiCtrl::LoadSamples();
    page.SetNeedRefresh();
}
void GameFriendsListUiCtrl::OnTest() { ShowSamples(*this); }
void GameFriendsRequestUiCtrl::OnTest() { ShowSamples(*this); }
void GameFriendsAddUiCtrl::OnTest() { ShowSamples(*this); }

// One row for each person. A touch on a button of the row tells the button's id.
template<class Person> static void ShowPeople(
    UIListView& list, const std::vector<Person>& people, std::function<void(const Person&, const std::string& btId)> onClick)
{
    // The click handler holds its own copy of the people, so an index still finds its person after
    // the caller's local vector is gone.
    list.Rows<FriendEntryUi>(
        people, [](FriendEntryUi& row, const Person& person) { row.Show(person); },
        [people, onClick](FriendEntryUi&, int index) {
            // Without a current button there is no id to pass on, so such a touch does nothing.
            if (UISmartButton::current)
                onClick(people[size_t(index)], UISmartButton::current->_btId);
        });
}

// When one of both has too many friends already.
static std::vector<talk::OnError> LimitErrors()
{
    // Pairs an error code with the text for it. Accepting a request and sending one share these,
    // as both would add a friend; rejecting and deleting go without them.
    return {{ErrorCode::AlreadyExcistFriendList, Tr("이미 등록된 친구입니다.")},
        {ErrorCode::FriendListSizeLimitExceeded, Tr("더 이상 친구리스트를 늘릴 수 없습니다.")},
        {ErrorCode::FriendListFull, Tr("친구리스트가 가득 찼습니다.")}};
}

// ---- Friends ----

void GameFriendsListUiCtrl::OnRefresh(int)
{
    const std::vector<GameFriendInfo> friends = IGameFriendsManager::Get().GetFriends();
    const auto& size = IPlayerManager::Get().GetServerStatus().friendListSize;
    const std::string count = std::to_string(friends.size());
    // The limit is shown only when one above zero is known: 3 friends and a limit of 50 give "3 /
    // 50", otherwise just "3".
    _FriendsCount->SetText(size && size->_default > 0 ? Format("{0} / {1}", count, size->_default) : count);
    _emptyMark->SetActive(friends.empty());
    ShowPeople<GameFriendInfo>(
        *_FriendsListView, friends, [this](const GameFriendInfo& person, const std::string&) { OnClickDeleteFriend(person); });
}

void GameFriendsListUiCtrl::OnClickDeleteFriend(const GameFriendInfo& person)
{
    const std::string question = Format("{0} {1}?", PlayerText::ToPlain(person.name), Tr("님을 친구목록에서 삭제하시겠습니까"));
    // The handler can run after this method has returned, so it takes copies of uid and name
    // instead of the reference.
    talk::Ask(*this, question, [this, uid = person.uid, name = person.name] {
        talk::Send(*this, NetTerminateFriend({uid}, {name}), [this](const GetFriendListStatusResult& result) {
            // The manager must have the new status before Refresh, because OnRefresh reads the
            // friends from there again.
            IGameFriendsManager::Get().SetStatus(result.status);
            Refresh();
            talk::Toast(Tr("친구 삭제가 완료되었습니다."));
        });
    });
}

void GameFriendsListUiCtrl::OnClickPublisherWeb() { account::ShowWebPage(""); }

// ---- Requests ----

void GameFriendsRequestUiCtrl::OnRefresh(int)
{
    const std::vector<InviteFriendInfo> requests = IGameFriendsManager::Get().GetInvites();
    _emptyMark->SetActive(requests.empty());
    // Every button id but "Reject" accepts the request, so the id in the layout has to match this
    // text exactly.
    ShowPeople<InviteFriendInfo>(*_RequestsListView, requests,
        [this](const InviteFriendInfo& request, const std::string& btId) { Answer(request.id, btId == "Reject"); });
}

void GameFriendsRequestUiCtrl::Answer(int64_t requestId, bool reject)
{
    const auto onOk = [this, reject](const GetFriendListStatusResult& result) {
        IGameFriendsManager::Get().SetStatus(result.status);
        Refresh();
        talk::Tell(Tr(reject ? "친구요청 수락을 거절하였습니다." : "친구요청 수락을 완료하였습니다."));
    };
    talk::Send(
        *this, NetAcceptGameFriendInvite(reject, {requestId}), onOk, reject ? std::vector<talk::OnError>() : LimitErrors());
}

// ---- More friends ----

void GameFriendsAddUiCtrl::OnRefresh(int)
{
    // Works on a copy: people who were asked already vanish from the rows but stay in the
    // manager's list, so the filter has to run at each refresh.
    std::vector<GameFriendInfo> people = IGameFriendsManager::Get().GetAdditionFriends();
    std::erase_if(people, [this](const GameFriendInfo& person) { return std::ranges::count(_asked, person.uid) > 0; });
    _emptyMark->SetActive(people.empty());
    ShowPeople<GameFriendInfo>(
        *_AdditionsListView, people, [this](const GameFriendInfo& person, const std::string&) { OnClickRequestFriend(person); });
}

void GameFriendsAddUiCtrl::OnClickSearchBtn()
{
    const NetFindFriend search(_SearchInput->GetValue(), IGameFriendsManager::Get().GetAdditionFriendsPage());
    talk::Send(*this, search, [this](const FindFriendResult& found) {
        // No page in the answer means that nobody was found. The manager then keeps the people
        // from before, and the rows stay.
        if (!found.page)
            return talk::Tell(Tr("검색된 친구 리스트가 없습니다."));
        IGameFriendsManager::Get().SetAdditionFriends(found.page->cur, found.page->total, found.friends);
        Refresh();
    });
}

void GameFriendsAddUiCtrl::OnClickRequestFriend(const GameFriendInfo& person)
{
    const std::string& ownName = IPlayerManager::Get().GetPlayerData().name;
    // The player can't befriend himself. He is recognized by his name, so nothing is asked while
    // that name is empty.
    if (ownName.empty() || person.name == ownName)
        return;
    const std::string question = Format("[{0}] {1}?", PlayerText::ToPlain(person.name), Tr("친구신청을 하시겠습니까"));
    talk::Ask(*this, question, [this, uid = person.uid, name = person.name] {
        talk::Send(
            *this, NetInviteGameFriend({uid}, {name}),
            [this, uid](const DefaultResult&) {
                // Remembered before Refresh, because OnRefresh leaves out the uids in _asked.
                // Unlike deleting, this takes no new status from the answer, so the page has to
                // keep track itself.
                _asked.push_back(uid);
                Refresh();
                talk::Tell(Tr("친구신청이 완료되었습니다."));
            },
            LimitErrors());
    });
}
