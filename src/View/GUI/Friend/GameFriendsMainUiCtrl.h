#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// Friends: those that the player has, people to invite, requests, and the search for more.
class GameFriendsMainUiCtrl : public UiCtrl {
public:
    static void Open();    // asks the server for the friends first
    static void LoadSamples();

    void OnTest() override { LoadSamples(); }
    void OnInit() override;
    void OnClose() override { _pages.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void OnActiveTab(int tab, TabState state);

    CtrlManager _pages{*this};
    Ref<TabCtrl> _sideMenu;
    FIELDS_ON(GameFriendsMainUiCtrl, UiCtrl, _sideMenu)
};
