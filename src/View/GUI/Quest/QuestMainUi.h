#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// The missions of the player: a tab for each kind, and a page for each tab.
class QuestMainUi : public UiCtrl {
public:
    Ref<TabCtrl> tabCtrl;

    void OnClickHelp();

    void OnInit() override;
    void OnEnableUI() override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void ShowPage(int tabIdx, TabState state);

    CtrlManager cm{*this};
    Ref<UISmartButton> _helpBt;
    FIELDS_ON(QuestMainUi, UiCtrl, tabCtrl)
    MAYBE(QuestMainUi, _helpBt)
};
