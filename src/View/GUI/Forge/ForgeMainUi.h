#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Forge/ForgeMainUiParam.h"

// The forge: one item, and a tab for everything that can be made of it.
class ForgeMainUi : public UiCtrlT<ForgeMainUiParam> {
public:
    // The item has turned into another one: begins anew, at the tab that was opened last for a negative index.
    void ReInit(int tabIdx);
    void SetItem(std::shared_ptr<IItem> item);    // another piece of gear; the page that shows stays
    void ShowTab(int tabIdx) { mainTabCtrl->Show(tabIdx); }
    void SelectJewelToLapidary(std::shared_ptr<IItem> jewel);

    void OnClickHelp();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClose() override { _cm.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    struct Tab;
    static const Tab gearTabs[], jewelTabs[];
    void InitMainTab();
    void OnTab(int idx, TabState state);

    Ref<TabCtrl> mainTabCtrl;
    std::vector<const Tab*> _tabs;
    std::shared_ptr<IItem> _jewel;    // for the page that cuts jewels
    CtrlManager _cm{*this};
    FIELDS_ON(ForgeMainUi, UiCtrl, mainTabCtrl)
    METHODS(ForgeMainUi, OnClickHelp)
};
