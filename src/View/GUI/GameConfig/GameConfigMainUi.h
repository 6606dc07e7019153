/*
 * The settings screen, which loads its pages as panels by tab and destroys them all when it
 * closes.
 */
#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// The settings: a tab for each page.
class GameConfigMainUi : public UiCtrl {
public:
    void OnInit() override;
    void OnClose() override { _ctrlManager.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    CtrlManager _ctrlManager{*this};
    Ref<TabCtrl> _subTanCtrl;
    FIELDS_ON(GameConfigMainUi, UiCtrl, _subTanCtrl)
};
