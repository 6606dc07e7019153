#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// Shows one page of widgets after the other.
class TestMainUi2 : public UiCtrl {
public:
    std::optional<DashboardModification> OnModifyDashboard() override;
    void OnInit() override;

private:
    Ref<TabCtrl> _tab;
    CtrlManager _pages{*this};
    FIELDS_ON(TestMainUi2, UiCtrl, _tab)
};
