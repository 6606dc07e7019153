/*
 * Builds the friends screen, whose tabs load and disable their pages. Open asks for the status
 * first and loads the screen only in the handler of that answer; the recommended people follow
 * with a second request, which marks the screen for a refresh. The data passes through
 * IGameFriendsManager and not through the screen.
 */
#include "View/GUI/Friend/GameFriendsMainUiCtrl.h"

#include "DB/I18N.h"
#include "Ports/IGameFriendsManager.h"
#include "Protocol/FriendCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/UiPrefabPath.h"

COMPONENT(GameFriendsMainUiCtrl)

static constexpr struct {
    // An entry's position is the tab's index in the side menu, so the first one is the page that
    // OnInit shows.
    const char *title, *page;
    UiId layout;
} tabs[] = {{"친구목록", "ListPage", UiId::FriendListPageUi}, {"친구초대", "InvitePage", UiId::FriendInvitePageUi},
    {"받은요청", "RequestPage", UiId::FriendRequestPageUi}, {"친구추가", "AdditionPage", UiId::FriendAdditionPageUi}};

// The people whom the server recommends come a little later.
void GameFriendsMainUiCtrl::Open()
{
    NetSend(NetGetGameFriendListStatus(), [](const GetFriendListStatusResult& result) {
        IGameFriendsManager& friends = IGameFriendsManager::Get();
        // Stored before the screen loads, so that the friends are there when its first page
        // refreshes.
        friends.SetStatus(result.status);
        const Ref<UiCtrl> screen = GuiManager::Get().LoadMainUi(UiId::FriendMainUi, {}, UiPush::Push);
        NetSend(NetFindFriend("", friends.GetAdditionFriendsPage()), [screen](const FindFriendResult& found) {
            if (!found.page)
                return;
            IGameFriendsManager::Get().SetAdditionFriends(found.page->cur, found.page->total, found.friends);
            // The screen may be gone by the time this answer comes, so the Ref is tested; the
            // people are stored either way.
            if (screen)
                screen->SetNeedRefresh();
        });
    });
}

void GameFriendsMainUiCtrl::LoadSamples()
{
    IGameFriendsManager& friends = IGameFriendsManager::Get();
    NetSend(NetGetGameFriendListStatus(), [&](const GetFriendListStatusResult& result) { friends.SetStatus(result.status); });
    // The samples count as page 1 of 1, whatever page the answer names.
    NetSend(NetFindFriend("", 0), [&](const FindFriendResult& found) { friends.SetAdditionFriends(1, 1, found.friends); });
}

void GameFriendsMainUiCtrl::OnInit()
{
    _sideMenu->Clear();
    for (int tab = 0; tab < int(std::size(tabs)); tab++)
        _sideMenu->Setup(
            tab, Tr(tabs[tab].title), TabState::Enable, [this](int idx, TabState state) { OnActiveTab(idx, state); });
    _sideMenu->Show(0);
}

void GameFriendsMainUiCtrl::OnActiveTab(int tab, TabState state)
{
    // The refresh after loading makes a page show the manager's present data each time its tab is
    // enabled.
    if (state == TabState::Enable)
        _pages.LoadPanel(tabs[tab].page, ResourcesPath::GetUiPrefabPath(tabs[tab].layout))->Refresh();
    else
        _pages.Disable(tabs[tab].page);
}

std::optional<DashboardModification> GameFriendsMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("친구"), .layout = DashboardLayoutType::Inventory};
}
