#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// The missions of the player: a tab for each kind, and a page for each tab.
class QuestMainUi : public UiCtrl {
public:
    Ref<TabCtrl> tabCtrl;

    void DailyMissionTabHandler(TabState state) { ShowPage(0, state); }
    void WeeklyMissionTabHandler(TabState state) { ShowPage(1, state); }
    void AchievementTabHandler(TabState state) { ShowPage(2, state); }
    void CharAchievementTabHandler(TabState state) { ShowPage(3, state); }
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
