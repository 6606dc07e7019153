#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// The mailbox: a side for reading, with three filters, and one for writing to the own guild.
class MailMainUi : public UiCtrl {
public:
    static void ShowHelp();

    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void ShowReadTab(TabState state);
    void ShowFilter(int filter, TabState state);
    void ShowWriteTab(TabState state);

    Ref<TabCtrl> tabCtrl;
    CtrlManager cm{*this};
    FIELDS_ON(MailMainUi, UiCtrl, tabCtrl)
};
