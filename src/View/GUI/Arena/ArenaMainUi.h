#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

class ShopProductPageUiCtrl;

// The arena: opponents, ranking, past fights, rewards and its shop, a page for each tab.
class ArenaMainUi : public UiCtrl {
public:
    void RefreshAllPageUis() { cm.RefreshAll(); }
    void OnClickHelp();

    void OnTest() override;
    void OnInit() override;
    void OnEnableUI() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override { cm.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void RequestTab(int tab);
    void ShowPage(int tab, TabState state);
    void ShowHelpOnce();
    void BeginDay();    // with the opponents of a new season
    void CheckDayBeforeClick(const std::function<void(bool isHandled)>& answer);

    CtrlManager cm{*this};
    Ref<TabCtrl> tabCtrl;
    Ref<Object> _rewardTabs, _shopFrame;
    Ref<ShopProductPageUiCtrl> _shop;
    Ref<UISmartButton> _helpBt;
    bool _tryResetServer = true;    // the server hears of a new day once
    FIELDS_ON(ArenaMainUi, UiCtrl, tabCtrl, _rewardTabs, _shopFrame, _shop)
    MAYBE(ArenaMainUi, _helpBt)
};
