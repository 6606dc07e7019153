/*
 * Builds the options window with one tab for each page name, and opens it from a button. The tabs
 * all use the same page class and differ only in the name passed as its parameter.
 */
#include "View/GUI/DevOption/DevOptionMainUiCtrl.h"

#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/DevOption/DevOptionPage.h"

COMPONENT(DevOptionMainUiCtrl)
COMPONENT(DevOptionOpenBt)

static const std::string pageNames[] = {"Misc", "PerfTest", "Panels", "Bundles", "Battle"};

// Tabs are made in the order of pageNames, so one index fits both: 2 is Panels.
const std::string& DevOptionMainUiCtrl::GetTabName() const { return pageNames[GetMainTabIdx()]; }

void DevOptionMainUiCtrl::OnInit_TabGroup() { SetUiParam(TabBaseUiParam{.mainTabIdx = _currTab}); }

std::vector<TabBaseUiCtrl::Tab> DevOptionMainUiCtrl::OnSetup()
{
    std::vector<Tab> tabs;
    for (const std::string& name : pageNames) {
        DevOptionPageParam param;
        param.pageName = name;
        tabs.push_back({.def = name, .pages = {{.uiId = UiId::DevOptionCommonPageUi, .param = param}}});
    }
    return tabs;
}

void DevOptionOpenBt::OnClickDevOptionOpen()
{
    // A window that is already open is left as it is.
    if (!GuiManager::Get().FindCurrPopupUi(UiId::DevOptionMainUi))
        GuiManager::Get().ShowPopup(UiId::DevOptionMainUi);
}
